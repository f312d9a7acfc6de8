#pragma once

#include <memory>

#include "PublicFrame/NetworkFramework/NetCenter/SocketWrapper.h"

class CPPSocketThread;

/// The connection carried by a thread of our own: a new one for each attempt.
class CPPSocketWrapper : public SocketWrapper {
 public:
  explicit CPPSocketWrapper(SocketListener& listener) : listener_(listener) {}
  ~CPPSocketWrapper() override { CPPSocketWrapper::resetSocketCntr(); }

  void connectSocket(const char* host, int port, PacketFraming framing) override;
  bool sendSocketBuf(const char* data, int length) override;
  void resetSocketCntr() override;

 private:
  SocketListener& listener_;
  std::shared_ptr<CPPSocketThread> mcppSocketThread_;
};
