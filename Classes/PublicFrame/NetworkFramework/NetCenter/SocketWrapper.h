#pragma once

#include <cstdint>

/// Hears of one connection, on whatever thread carries it; it must not call the socket back from there.
class SocketListener {
 public:
  virtual ~SocketListener() = default;
  virtual void socketConnected() = 0;
  /// The connection, or the attempt, has ended. The reason is one of the codes of `SocketException`.
  virtual void socketDisconnected(int reason) = 0;
  /// One whole packet with its length prefix. The bytes may be changed.
  virtual void receivedBuf(char* data, int length) = 0;
};

/// How the length prefix of a packet is written; it counts the whole packet.
struct PacketFraming {
  int size;       ///< 2 or 4 bytes
  int byteOrder;  ///< 0 little-endian, 1 big-endian
};

/// Carries one connection at a time for a `SocketListener`, which outlives it. Used on the main thread.
class SocketWrapper {
 public:
  /// No packet may be larger, in either direction.
  static constexpr uint32_t kMaxPacket = 8192;

  virtual ~SocketWrapper() = default;
  /// Ends the last connection. What comes of the attempt is told to the listener.
  virtual void connectSocket(const char* host, int port, PacketFraming framing) = 0;
  /// Takes one packet. False when it can't yet: nothing was taken then.
  virtual bool sendSocketBuf(const char* data, int length) = 0;
  /// Ends the connection. Once this has returned the listener hears nothing more.
  virtual void resetSocketCntr() = 0;
};
