#pragma once

#include "PublicFrame/NetworkFramework/NetCenter/SocketWrapper.h"
#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

/// The connection carried by the Java host's socket. It has only one, so one such connection exists at a
/// time.
class JAVASocketWrapper : public SocketWrapper {
 public:
  explicit JAVASocketWrapper(SocketListener& listener) : listener_(listener) {}
  ~JAVASocketWrapper() override { JAVASocketWrapper::resetSocketCntr(); }

  void connectSocket(const char* host, int port, PacketFraming framing) override;
  bool sendSocketBuf(const char* data, int length) override;
  void resetSocketCntr() override;

  // From the host, on its socket's thread.
  void socketConnected() { listener_.socketConnected(); }
  void socketDisconnected() { listener_.socketDisconnected(SocketException::kUnknown); }
  void receivedBuf(char* data, int length) { listener_.receivedBuf(data, length); }

 private:
  SocketListener& listener_;
};
