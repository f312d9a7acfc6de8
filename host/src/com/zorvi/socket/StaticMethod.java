package com.zorvi.socket;

/** The way in for the game, from its main thread; it has one connection at a time. */
final class StaticMethod {
  private static int prefixSize = 4;
  private static boolean bigEndian = false;

  static void setPacketLengthSizeAndByteOrder(int size, int order) {
    prefixSize = size;
    bigEndian = order == 1;
  }

  static void connect(String host, int port) {
    SocketCenter.replace(new SocketCenter(prefixSize, bigEndian), host, port);
  }

  static void sendByteMsg(byte[] bytes) {
    SocketCenter.send(bytes);
  }

  /** Packets are delivered as they come; none waits here. */
  static String getReceiveMsg() {
    return "";
  }

  static void resetSocketCenter() {
    SocketCenter.replace(null, null, 0);
  }

  private StaticMethod() {}
}
