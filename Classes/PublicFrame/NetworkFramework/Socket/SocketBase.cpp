#include "PublicFrame/NetworkFramework/Socket/SocketBase.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <mutex>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

using Error = SocketException;

[[noreturn]] static void fail(int errorNumber, int code) {
  throw SocketException(static_cast<Error::ErrorCodes>(code), errorNumber);
}

static const auto kReceiveErrors = {SocketBase::Mapping{EINTR, Error::kInterrupted},
                                    {EBADF, Error::kBadDescriptor},
                                    {ENOTSOCK, Error::kBadDescriptor},
                                    {EAGAIN, Error::kWouldBlock},
                                    {EFAULT, Error::kBadPointer},
                                    {EINVAL, Error::kBadArgument},
                                    {ENOTCONN, Error::kNotConnected},
                                    {ECONNREFUSED, Error::kNotConnected}};
static const auto kSendErrors = {SocketBase::Mapping{EINTR, Error::kInterrupted},
                                 {EBADF, Error::kBadDescriptor},
                                 {ENOTSOCK, Error::kBadDescriptor},
                                 {EAGAIN, Error::kWouldBlock},
                                 {ENOMEM, Error::kKernelMemory},
                                 {ENOBUFS, Error::kKernelMemory},
                                 {EFAULT, Error::kBadPointer},
                                 {EINVAL, Error::kBadArgument},
                                 {EPIPE, Error::kNotConnected},
                                 {ECONNREFUSED, Error::kNotConnected},
                                 {EMSGSIZE, Error::kTooBig},
                                 {EHOSTUNREACH, Error::kHostUnreachable}};
static const auto kOptionErrors = {SocketBase::Mapping{EBADF, Error::kBadDescriptor},
                                   {ENOTSOCK, Error::kBadDescriptor},
                                   {EFAULT, Error::kBadPointer},
                                   {ENOPROTOOPT, Error::kNoOption}};

template <class Function>
int SocketBase::call(std::initializer_list<Mapping> table, Function function) {
  std::shared_lock lock(inUse_);
  const int result = static_cast<int>(function());
  const int error = errno;
  lock.unlock();
  if (result >= 0) return result;
  for (const Mapping& mapping : table) {
    if (mapping.errorNumber == error) fail(error, mapping.code);
  }
  fail(error, Error::kUnknown);
}

// The constructors build on the empty one, so that the destructor closes what they have opened when they
// throw.

SocketBase::SocketBase(bool ipv6, int type) : SocketBase() {
  ipv6_ = ipv6;
  descriptor_ = call({{ENOMEM, Error::kMemory},
                      {EACCES, Error::kNoPermission},
                      {EINVAL, Error::kProtocol},
                      {ENFILE, Error::kKernelMemory},
                      {EMFILE, Error::kNoDescriptors},
                      {EPROTONOSUPPORT, Error::kProtocolType},
                      {EPFNOSUPPORT, Error::kProtocolType},
                      {EAFNOSUPPORT, Error::kProtocolType}},
                     [&] { return socket(ipv6 ? AF_INET6 : AF_INET, type | SOCK_CLOEXEC, 0); });
  openWake();
}

SocketBase::SocketBase(int descriptor) : SocketBase() {
  if (descriptor < 0) throw SocketException(Error::kBadDescriptor);
  descriptor_ = descriptor;
  IPAddress address;
  int port;
  GetSockName(address, port);
  ipv6_ = address.GetAddressFamily() == AF_INET6;
  openWake();
}

void SocketBase::openWake() {
  wake_ = call({{ENFILE, Error::kKernelMemory}, {EMFILE, Error::kNoDescriptors}, {ENOMEM, Error::kMemory}},
               [] { return eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC); });
}

SocketBase::~SocketBase() {
  Shutdown(kShutdownBoth);
  Wake();
  std::unique_lock lock(inUse_);
  Close();
  if (wake_ >= 0) close(wake_);
}

void SocketBase::Connect(const IPAddress& address, int port) {
  const auto table = {Mapping{EBADF, Error::kBadDescriptor},
                      {ENOTSOCK, Error::kBadDescriptor},
                      {EACCES, Error::kNoBroadcast},
                      {EFAULT, Error::kBadPointer},
                      {EAFNOSUPPORT, Error::kAddressFamily},
                      {EADDRINUSE, Error::kAddressInUse},
                      {ENETUNREACH, Error::kNetworkUnreachable},
                      {EISCONN, Error::kAlreadyConnected},
                      {ETIMEDOUT, Error::kConnectTimeout},
                      {ECONNREFUSED, Error::kRefused},
                      {EHOSTUNREACH, Error::kHostUnreachable},
                      {EALREADY, Error::kStillInProgress},
                      {EINTR, Error::kInterrupted}};
  SocketAddress peer;
  peer.SetIPAddress(address);
  peer.SetPortNumber(port);
  call(table, [&] {
    if (connect(descriptor_, peer, peer.SizeOf()) == 0) return 0;
    if (errno != EINPROGRESS && errno != EINTR) return -1;
    const int timeout = connectSeconds_ > 0 ? connectSeconds_ * 1000 : -1;
    short events = POLLOUT;
    if (wait(events, timeout)) {
      errno = events ? pendingError() : EINTR;
    } else {
      std::printf("connect failed, timeout %d seconds\n", connectSeconds_);
      errno = ETIMEDOUT;
    }
    return errno ? -1 : 0;
  });
}

void SocketBase::bind(SocketAddress& address, int port) {
  address.SetPortNumber(port);
  call({{EBADF, Error::kBadDescriptor},
        {ENOTSOCK, Error::kBadDescriptor},
        {EACCES, Error::kPortDenied},
        {EINVAL, Error::kAlreadyBound},
        {EADDRINUSE, Error::kAddressInUse}},
       [&] { return ::bind(descriptor_, address, address.SizeOf()); });
}

void SocketBase::Bind(const IPAddress& address, int port) {
  SocketAddress local;
  local.SetIPAddress(address);
  bind(local, port);
}

void SocketBase::Bind(int port) {
  SocketAddress local;
  local.SetIPAddressWildCard(ipv6_);
  bind(local, port);
}

void SocketBase::Listen(int backlog) {
  call({{EBADF, Error::kBadDescriptor}, {ENOTSOCK, Error::kBadDescriptor}, {EOPNOTSUPP, Error::kNoListen}},
       [&] { return listen(descriptor_, backlog); });
}

int SocketBase::protAccept(IPAddress& address, int& port) {
  SocketAddress peer;
  socklen_t length = sizeof(peer);
  const int accepted = call({{EPERM, Error::kFirewall},
                             {EBADF, Error::kBadDescriptor},
                             {ENOTSOCK, Error::kBadDescriptor},
                             {EAGAIN, Error::kNoPending},
                             {ENOMEM, Error::kMemory},
                             {EFAULT, Error::kBadPointer},
                             {EAFNOSUPPORT, Error::kNoAccept}},
                            [&] { return accept4(descriptor_, peer, &length, SOCK_CLOEXEC); });
  peer.GetIPAddress(address);
  peer.GetPortNumber(port);
  return accepted;
}

int SocketBase::Recv(void* data, int size, unsigned flags) {
  const int count =
      call(kReceiveErrors, [&] { return recv(descriptor_, data, size, static_cast<int>(flags)); });
  if (count == 0) throw SocketException(Error::kNotConnected);
  return count;
}

int SocketBase::RecvFrom(void* data, int size, unsigned flags, IPAddress& address, int& port) {
  SocketAddress peer;
  socklen_t length = sizeof(peer);
  const int count = call(kReceiveErrors, [&] {
    return recvfrom(descriptor_, data, size, static_cast<int>(flags), peer, &length);
  });
  if (count == 0) throw SocketException(Error::kNotConnected);
  peer.GetIPAddress(address);
  peer.GetPortNumber(port);
  return count;
}

int SocketBase::Send(const void* data, int size, unsigned flags) {
  return call(kSendErrors,
              [&] { return send(descriptor_, data, size, static_cast<int>(flags) | MSG_NOSIGNAL); });
}

int SocketBase::SendTo(const void* data, int size, unsigned flags, const IPAddress& address, int port) {
  SocketAddress peer;
  peer.SetIPAddress(address);
  peer.SetPortNumber(port);
  return call(kSendErrors, [&] {
    return sendto(descriptor_, data, size, static_cast<int>(flags) | MSG_NOSIGNAL, peer, peer.SizeOf());
  });
}

void SocketBase::name(int (*which)(int, sockaddr*, socklen_t*), IPAddress& address, int& port) {
  SocketAddress found;
  socklen_t length = sizeof(found);
  call({{EBADF, Error::kBadDescriptor},
        {ENOTSOCK, Error::kBadDescriptor},
        {EFAULT, Error::kBadPointer},
        {ENOBUFS, Error::kKernelMemory}},
       [&] { return which(descriptor_, found, &length); });
  found.GetIPAddress(address);
  found.GetPortNumber(port);
}

void SocketBase::GetSockName(IPAddress& address, int& port) {
  name(&getsockname, address, port);
}
void SocketBase::GetPeerName(IPAddress& address, int& port) {
  name(&getpeername, address, port);
}

void SocketBase::GetSockOpt(int level, int option, void* value, int& length) {
  auto size = static_cast<socklen_t>(length);
  call(kOptionErrors, [&] { return getsockopt(descriptor_, level, option, value, &size); });
  length = static_cast<int>(size);
}

void SocketBase::SetSockOpt(int level, int option, const void* value, int length) {
  call(kOptionErrors, [&] { return setsockopt(descriptor_, level, option, value, length); });
}

int SocketBase::FCntl(int command, long argument) {
  return call({{EPERM, Error::kBadArgument},
               {EFAULT, Error::kBadArgument},
               {EINVAL, Error::kBadArgument},
               {EINTR, Error::kInterrupted},
               {EBADF, Error::kBadDescriptor},
               {EAGAIN, Error::kNoPermission},
               {EACCES, Error::kNoPermission},
               {EMFILE, Error::kNoDescriptors},
               {ENOLCK, Error::kNoDescriptors},
               {EDEADLK, Error::kWouldBlock}},
              [&] { return fcntl(descriptor_, command, argument); });
}

void SocketBase::Wake() {
  eventfd_write(wake_, 1);
}

bool SocketBase::wait(short& events, int milliseconds) {
  using std::chrono::steady_clock;
  const auto end = steady_clock::now() + std::chrono::milliseconds(milliseconds);
  for (;;) {
    pollfd waited[] = {{descriptor_, events, 0}, {wake_, POLLIN, 0}};
    const int ready = poll(waited, 2, milliseconds);
    if (ready > 0) {
      eventfd_t calls;
      if (waited[1].revents) eventfd_read(wake_, &calls);
      events = waited[0].revents;
      return true;
    }
    if (ready == 0 || errno != EINTR) return false;
    if (milliseconds < 0) continue;
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - steady_clock::now()).count();
    milliseconds = static_cast<int>(std::max<int64_t>(left, 0));
  }
}

int SocketBase::pendingError() {
  int error = 0;
  socklen_t length = sizeof(error);
  return getsockopt(descriptor_, SOL_SOCKET, SO_ERROR, &error, &length) == 0 ? error : 0;
}

bool SocketBase::Shutdown(CShutdownMode mode) {
  return shutdown(descriptor_, mode) == 0;
}

bool SocketBase::Close() {
  if (descriptor_ < 0 || close(descriptor_) != 0) return false;
  descriptor_ = -1;
  return true;
}
