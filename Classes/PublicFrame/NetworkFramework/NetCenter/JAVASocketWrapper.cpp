/*
 * Forwards connecting, sending and resetting to the Java host's socket.
 */
#include "PublicFrame/NetworkFramework/NetCenter/JAVASocketWrapper.h"

#include "JavaBridge.h"

void JAVASocketWrapper::connectSocket(const char* host, int port, PacketFraming framing) {
  resetSocketCntr();
  // Wrapper and framing are set before connecting, because the host reports on another thread.
  JavaSocket_setSocketWrapper(this);
  JavaSocket_setPacketLengthSizeAndByteOrder(framing.size, framing.byteOrder);
  JavaSocket_Connect(host, port);
}

bool JAVASocketWrapper::sendSocketBuf(const char* data, int length) {
  JavaSocket_sendMsg(data, length);
  // Says only that the packet was handed over.
  return true;
}

void JAVASocketWrapper::resetSocketCntr() {
  JavaSocket_resetSocketWrapper();
  JavaSocket_resetSocketCenter();
}
