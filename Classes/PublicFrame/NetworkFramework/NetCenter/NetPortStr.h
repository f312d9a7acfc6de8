#pragma once

#include <atomic>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"
#include "PublicFrame/NetworkFramework/NetCenter/SocketWrapper.h"
#include "PublicFrame/NetworkFramework/Thread/MutualExclusion.h"

enum NetPortState {
  kNetNone = 0,
  kNetDisconnected = 1,
  kNetConnecting = 2,
  kNetConnected = 3,
  kNetDisconnecting = 4,
};

/// A received command on its way to the main thread, with the type of the connection it came from.
struct NetCmdStr {
  int type;
  std::unique_ptr<CommandMessage> message;
};

/// One connection of `NetCenter` and what waits on it in both directions. While the connection lasts, no
/// command is lost or overtakes another; what is unsent when it ends is dropped.
class NetPortStr : public SocketListener {
 public:
  explicit NetPortStr(int type) : type_(type) {}

  int type() const { return type_; }
  int state() const { return state_; }
  /// Why the last connection, or attempt, ended: a code of `SocketException`.
  int endReason() const { return endReason_; }

  /// A TX port has a 2-byte big-endian total size in its packets.
  void connect(std::unique_ptr<SocketWrapper> socket, bool useTX, const char* host, int port);
  void close();
  /// False when there is no connection, or the message has an error or fits into no packet.
  bool send(CommandMessage& message, bool checksum);
  /// Sends what waits, as far as the socket takes it.
  void flush();
  std::vector<NetCmdStr> takeReceived();
  /// More has come than any server has to say; the rest is lost.
  bool isFlooded() const { return flooded_; }

  /// Seconds since the last packet came, and since the last command went.
  int64_t receiveSilence() const;
  int64_t sendSilence() const;

 private:
  void socketConnected() override;
  void socketDisconnected(int reason) override;
  void receivedBuf(char* data, int length) override;

  const int type_;
  bool useTX_ = false;
  std::atomic<int> state_ = kNetNone;
  std::atomic<int> endReason_ = 0;
  std::atomic<int64_t> lastReceiveTime_ = 0, lastSendTime_ = 0;
  std::deque<CommandPackage> outgoing_;
  CommandPackage incoming_;  // the socket's thread only

  MutualExclusion lock_;
  std::vector<NetCmdStr> received_;  // under the lock
  size_t receivedBytes_ = 0;         // under the lock
  std::atomic<bool> flooded_ = false;

  std::unique_ptr<SocketWrapper> socket_;  // the last member: it ends before all that it tells of
};
