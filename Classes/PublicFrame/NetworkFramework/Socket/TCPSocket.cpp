#include "PublicFrame/NetworkFramework/Socket/TCPSocket.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/time.h>

#include <cstring>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

TCPSocket::TCPSocket(int descriptor) : SocketBase(descriptor) {
  SetLocal();
}

void TCPSocket::SetLocal() {
  GetSockName(localAddress_, localPort_);
  localKnown_ = true;
}

void TCPSocket::SetConnected() {
  GetPeerName(remoteAddress_, remotePort_);
  connected_ = true;
}

static void need(bool known, SocketException::ErrorCodes code) {
  if (!known) throw SocketException(code);
}

int TCPSocket::SendData(const void* data, int size, unsigned flags) {
  need(connected_, SocketException::kNotConnected);
  return Send(data, size, flags);
}

int TCPSocket::RecvData(void* data, int size, unsigned flags) {
  need(connected_, SocketException::kNotConnected);
  return Recv(data, size, flags);
}

void TCPSocket::sendAll(const void* data, int size, unsigned flags) {
  need(SendData(data, size, flags) == size, SocketException::kUnknown);
}

void TCPSocket::recvAll(void* data, int size, unsigned flags) {
  for (int got = 0; got < size;) got += RecvData(static_cast<char*>(data) + got, size - got, flags);
}

void TCPSocket::SendBinary16Bits(int value, unsigned flags) {
  const uint16_t sent = htons(static_cast<uint16_t>(value));
  sendAll(&sent, sizeof(sent), flags);
}

void TCPSocket::SendBinary32Bits(long value, unsigned flags) {
  const uint32_t sent = htonl(static_cast<uint32_t>(value));
  sendAll(&sent, sizeof(sent), flags);
}

int TCPSocket::RecvBinary16Bits(unsigned flags) {
  uint16_t value;
  recvAll(&value, sizeof(value), flags);
  return ntohs(value);
}

long TCPSocket::RecvBinary32Bits(unsigned flags) {
  uint32_t value;
  recvAll(&value, sizeof(value), flags);
  return ntohl(value);
}

void TCPSocket::SendASCII(const char* text, char terminator, unsigned flags) {
  const char* end = std::strchr(text, terminator);
  if (!end) end = text + std::strlen(text);
  sendAll(text, static_cast<int>(end + 1 - text), flags);
}

std::string TCPSocket::RecvASCII(char terminator, unsigned flags) {
  std::string text;
  for (char next; text.size() < 65536;) {
    RecvData(&next, 1, flags);
    if (next != terminator || next != '\0') text += next;
    if (next == terminator) return text;
  }
  throw SocketException(SocketException::kTooBig);
}

const IPAddress& TCPSocket::LocalIPAddress() const {
  need(localKnown_, SocketException::kNotBound);
  return localAddress_;
}

int TCPSocket::LocalPortNumber() const {
  need(localKnown_, SocketException::kNotBound);
  return localPort_;
}

const IPAddress& TCPSocket::RemoteIPAddress() const {
  need(connected_, SocketException::kNotConnected);
  return remoteAddress_;
}

int TCPSocket::RemotePortNumber() const {
  need(connected_, SocketException::kNotConnected);
  return remotePort_;
}

bool TCPSocket::setBlocking(bool blocking) {
  const int flags = fcntl(descriptor_, F_GETFL);
  return flags != -1 &&
         fcntl(descriptor_, F_SETFL, blocking ? flags & ~O_NONBLOCK : flags | O_NONBLOCK) != -1;
}

void TCPSocket::SetConnectTimeout(int seconds, int) {
  connectSeconds_ = seconds;
}

bool TCPSocket::setTimeout(int option, int seconds, int microseconds) {
  const timeval time{seconds, microseconds};
  return setsockopt(descriptor_, SOL_SOCKET, option, &time, sizeof(time)) == 0;
}

bool TCPSocket::SetReceiveTimeout(int seconds, int microseconds) {
  return setTimeout(SO_RCVTIMEO, seconds, microseconds);
}

bool TCPSocket::SetSendTimeout(int seconds, int microseconds) {
  return setTimeout(SO_SNDTIMEO, seconds, microseconds);
}

static int milliseconds(int seconds, int microseconds) {
  return seconds > 0 || microseconds > 0 ? seconds * 1000 + (microseconds + 999) / 1000 : -1;
}

bool TCPSocket::SelectRead(bool& readable, int seconds, int microseconds) {
  short events = POLLIN;
  readable = wait(events, milliseconds(seconds, microseconds)) && events != 0;
  return !readable || pendingError() == 0;
}

bool TCPSocket::SelectReadWrite(bool& writable, bool& readable, int seconds, int microseconds) {
  short events = POLLIN | POLLOUT;
  if (!wait(events, milliseconds(seconds, microseconds))) events = 0;
  readable = events & ~POLLOUT;
  writable = events & ~POLLIN;
  return events == 0 || pendingError() == 0;
}

int TCPSocket::Select(SELECT_TYPE type, int seconds, int microseconds) {
  short events = type == kSelectWrite ? POLLOUT : POLLIN;
  if (wait(events, milliseconds(seconds, microseconds))) return events ? type : 0;
  throw SocketException(type == kSelectWrite ? SocketException::kWriteTimeout
                                             : SocketException::kReadTimeout);
}

TCPClientSocket::TCPClientSocket(const IPAddress& address, int port)
    : TCPSocket(address.GetAddressFamily() == AF_INET6) {
  Connect(address, port);
  SetLocal();
  SetConnected();
}

TCPServerSocket::TCPServerSocket(const IPAddress& address, int port, int backlog)
    : TCPSocket(address.GetAddressFamily() == AF_INET6) {
  allowReuse();
  Bind(address, port);
  listenNow(backlog);
}

TCPServerSocket::TCPServerSocket(int port, int backlog, bool ipv6) : TCPSocket(ipv6) {
  allowReuse();
  Bind(port);
  listenNow(backlog);
}

void TCPServerSocket::allowReuse() {
  const int on = 1;
  SetSockOpt(SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
}

void TCPServerSocket::listenNow(int backlog) {
  SetLocal();
  Listen(backlog);
}

std::unique_ptr<TCPSocket> TCPServerSocket::AcceptClient() {
  auto client = Accept<TCPSocket>();
  client->SetConnected();
  return client;
}
