#pragma once

#include "PublicFrame/NetworkFramework/Socket/SocketBase.h"

/// Datagrams to and from anybody.
class UDPSocket : protected SocketBase {
 public:
  explicit UDPSocket(bool ipv6) : SocketBase(ipv6, SOCK_DGRAM) {}

  int SendDatagram(const void* data, int size, const IPAddress& address, int port, unsigned flags = 0) {
    return SendTo(data, size, flags, address, port);
  }
  int ReceiveDatagram(void* data, int size, IPAddress& address, int& port, unsigned flags = 0) {
    return RecvFrom(data, size, flags, address, port);
  }
  using SocketBase::FCntl;
  using SocketBase::GetSockOpt;
  using SocketBase::SetSockOpt;
};

class UDPServerSocket : public UDPSocket {
 public:
  UDPServerSocket(const IPAddress& address, int port);
  UDPServerSocket(int port, bool ipv6);
  const IPAddress& LocalIPAddress() const { return localAddress_; }
  int LocalPortNumber() const { return localPort_; }

 private:
  IPAddress localAddress_;
  int localPort_ = 0;
};

/// Datagrams to and from one peer.
class UDPConnectedSocket : protected SocketBase {
 public:
  explicit UDPConnectedSocket(bool ipv6) : SocketBase(ipv6, SOCK_DGRAM) {}
  UDPConnectedSocket(const IPAddress& address, int port, bool ipv6);

  void Connect(const IPAddress& address, int port);
  void DisConnect() { connected_ = false; }
  int SendDatagram(const void* data, int size, unsigned flags = 0);
  int ReceiveDatagram(void* data, int size, unsigned flags = 0);
  using SocketBase::FCntl;
  using SocketBase::GetSockOpt;
  using SocketBase::SetSockOpt;

 private:
  void needConnected() const;

  bool connected_ = false;
};
