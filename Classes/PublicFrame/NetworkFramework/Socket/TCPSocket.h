#pragma once

#include <string>

#include "PublicFrame/NetworkFramework/Socket/SocketBase.h"

/// A stream. Sending and receiving need `SetConnected` first.
class TCPSocket : public SocketBase {
 public:
  enum SELECT_TYPE { kSelectRead = 22, kSelectWrite = 33 };

  explicit TCPSocket(bool ipv6 = false) : SocketBase(ipv6, SOCK_STREAM) {}
  explicit TCPSocket(int descriptor);

  void SetLocal();
  void SetConnected();
  bool GetIsConnected() const { return connected_; }

  int SendData(const void* data, int size, unsigned flags = 0);
  int RecvData(void* data, int size, unsigned flags = 0);

  /// Whole numbers in network order.
  void SendBinary16Bits(int value, unsigned flags = 0);
  void SendBinary32Bits(long value, unsigned flags = 0);
  int RecvBinary16Bits(unsigned flags = 0);
  long RecvBinary32Bits(unsigned flags = 0);

  /// The text up to its first terminator, or with its closing NUL where there is none.
  void SendASCII(const char* text, char terminator, unsigned flags = 0);
  /// Up to and with the terminator, except a NUL. `kTooBig` after 64 KiB without one.
  std::string RecvASCII(char terminator, unsigned flags = 0);

  const IPAddress& LocalIPAddress() const;
  int LocalPortNumber() const;
  const IPAddress& RemoteIPAddress() const;
  int RemotePortNumber() const;

  // False when the system refused.
  bool SetBlocking() { return setBlocking(true); }
  bool SetNonblocking() { return setBlocking(false); }
  void SetConnectTimeout(int seconds, int microseconds);
  bool SetReceiveTimeout(int seconds, int microseconds);
  bool SetSendTimeout(int seconds, int microseconds);

  /// Waits (without limit if both times are 0) and returns false when the socket has an error pending.
  bool SelectRead(bool& readable, int seconds, int microseconds);
  bool SelectReadWrite(bool& writable, bool& readable, int seconds, int microseconds);
  /// The type if the socket is ready for it, else 0. Throws after the time-out.
  int Select(SELECT_TYPE type, int seconds, int microseconds);

 private:
  bool setBlocking(bool blocking);
  bool setTimeout(int option, int seconds, int microseconds);
  void sendAll(const void* data, int size, unsigned flags);
  void recvAll(void* data, int size, unsigned flags);

  bool localKnown_ = false;
  bool connected_ = false;
  IPAddress localAddress_, remoteAddress_;
  int localPort_ = 0, remotePort_ = 0;
};

/// Connected once it is made.
class TCPClientSocket : public TCPSocket {
 public:
  TCPClientSocket(const IPAddress& address, int port);
};

class TCPServerSocket : public TCPSocket {
 public:
  TCPServerSocket(const IPAddress& address, int port, int backlog);
  TCPServerSocket(int port, int backlog, bool ipv6);
  std::unique_ptr<TCPSocket> AcceptClient();

 private:
  void allowReuse();
  void listenNow(int backlog);
};
