#include "PublicFrame/NetworkFramework/Socket/UDPSocket.h"

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

UDPServerSocket::UDPServerSocket(const IPAddress& address, int port)
    : UDPSocket(address.GetAddressFamily() == AF_INET6) {
  Bind(address, port);
  GetSockName(localAddress_, localPort_);
}

UDPServerSocket::UDPServerSocket(int port, bool ipv6) : UDPSocket(ipv6) {
  Bind(port);
  GetSockName(localAddress_, localPort_);
}

UDPConnectedSocket::UDPConnectedSocket(const IPAddress& address, int port, bool ipv6)
    : UDPConnectedSocket(ipv6) {
  Connect(address, port);
}

void UDPConnectedSocket::Connect(const IPAddress& address, int port) {
  SocketBase::Connect(address, port);
  connected_ = true;
}

void UDPConnectedSocket::needConnected() const {
  if (!connected_) throw SocketException(SocketException::kNotConnected);
}

int UDPConnectedSocket::SendDatagram(const void* data, int size, unsigned flags) {
  needConnected();
  return Send(data, size, flags);
}

int UDPConnectedSocket::ReceiveDatagram(void* data, int size, unsigned flags) {
  needConnected();
  return Recv(data, size, flags);
}
