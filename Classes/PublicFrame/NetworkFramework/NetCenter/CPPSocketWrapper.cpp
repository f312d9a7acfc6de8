/*
 * Runs each connection attempt on a fresh CPPSocketThread and passes packets on to the current
 * one.
 */
#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketWrapper.h"

#include <stdexcept>

#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketThread.h"
#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "engine/base/Log.h"

void CPPSocketWrapper::connectSocket(const char* host, int port, PacketFraming framing) {
  resetSocketCntr();
  try {
    mcppSocketThread_ = std::make_shared<CPPSocketThread>(&listener_, host, port, framing);
    mcppSocketThread_->startThread();
  } catch (const std::runtime_error& error) {
    eng::log("The connection could not be started: %s", error.what());
    mcppSocketThread_.reset();
    // No thread is running that could report the failure, so the listener hears of it here, before
    // the call returns.
    listener_.socketDisconnected(SocketException::kUnknown);
  }
}

bool CPPSocketWrapper::sendSocketBuf(const char* data, int length) {
  return mcppSocketThread_ && mcppSocketThread_->sendBuf(data, length);
}

void CPPSocketWrapper::resetSocketCntr() {
  // Releasing the pointer doesn't end a running thread, which holds itself; it has to be told to
  // stop first.
  if (mcppSocketThread_) mcppSocketThread_->stopAndDestory();
  mcppSocketThread_.reset();
}
