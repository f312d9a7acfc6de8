#pragma once

#include <memory>
#include <string>
#include <vector>

#include "PublicFrame/NetworkFramework/NetCenter/SocketWrapper.h"
#include "PublicFrame/NetworkFramework/Socket/TCPSocket.h"
#include "PublicFrame/NetworkFramework/Thread/ThreadBase.h"

/// One connection with its thread: connects, writes what it is handed, and cuts what comes in into packets.
/// The thread keeps the object until it has ended.
class CPPSocketThread : public ThreadBase, public std::enable_shared_from_this<CPPSocketThread> {
 public:
  /// Throws when the system has no descriptor left.
  CPPSocketThread(SocketListener* listener, std::string host, int port, PacketFraming framing);

  /// Throws when the system has no thread left.
  void startThread();
  /// The listener hears nothing more; the thread ends by itself.
  void stopAndDestory();
  /// Hands over one packet. False while the last one waits, or when there is no connection.
  bool sendBuf(const char* data, int length);

 private:
  int Initialise() override;
  int Execute() override;
  void CleanUp() override;
  void transfer();
  void write();
  /// False when the peer doesn't keep to the framing.
  bool read();
  uint32_t packetLength(const char* prefix) const;

  template <class Notice>
  void notify(Notice notice);

  const std::string host_;
  const int port_;
  const PacketFraming framing_;
  TCPSocket socket_;

  // Shared by the thread and its owner.
  MutualExclusion lock_;
  SocketListener* listener_;  // none once it was told to stop
  bool isRunning_ = false;    // connected
  std::vector<char> pending_;

  // The thread's own.
  std::shared_ptr<CPPSocketThread> self_;
  int endReason_;
  std::vector<char> sending_;
  size_t sent_ = 0;
  std::vector<char> received_;
  size_t receivedSize_ = 0;
};
