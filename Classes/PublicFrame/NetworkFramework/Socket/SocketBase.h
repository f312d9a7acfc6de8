#pragma once

#include <memory>
#include <shared_mutex>

#include "PublicFrame/NetworkFramework/Socket/IPAddress.h"

/// A descriptor and the system calls on it; each that fails throws a `SocketException`. A process never dies
/// of a closed peer. Destroying a socket ends the sends, receives and attempts to connect that other threads
/// still make on it, but no thread may be waiting for its readiness.
class SocketBase {
 public:
  /// What an error number means to one call.
  struct Mapping {
    int errorNumber;
    int code;
  };

  enum CShutdownMode { kShutdownReceive = 0, kShutdownSend = 1, kShutdownBoth = 2 };

  SocketBase(bool ipv6, int type);
  /// Takes over an accepted descriptor.
  explicit SocketBase(int descriptor);
  SocketBase(const SocketBase&) = delete;
  SocketBase& operator=(const SocketBase&) = delete;
  virtual ~SocketBase();

  /// Gives up after the connect time-out if the socket is non-blocking.
  void Connect(const IPAddress& address, int port);
  void Bind(const IPAddress& address, int port);
  void Bind(int port);
  void Listen(int backlog);
  int protAccept(IPAddress& address, int& port);
  template <class T>
  std::unique_ptr<T> Accept() {
    IPAddress address;
    int port;
    return std::make_unique<T>(protAccept(address, port));
  }

  /// The bytes received, at least one: the peer's close throws `kNotConnected`.
  int Recv(void* data, int size, unsigned flags = 0);
  int RecvFrom(void* data, int size, unsigned flags, IPAddress& address, int& port);
  /// The bytes sent, maybe fewer than asked.
  int Send(const void* data, int size, unsigned flags = 0);
  int SendTo(const void* data, int size, unsigned flags, const IPAddress& address, int port);

  void GetSockName(IPAddress& address, int& port);
  void GetPeerName(IPAddress& address, int& port);
  void GetSockOpt(int level, int option, void* value, int& length);
  void SetSockOpt(int level, int option, const void* value, int length);
  int FCntl(int command, long argument);

  /// Ends the present, or else the next, wait of another thread: for a connection or for readiness.
  void Wake();
  bool Shutdown(CShutdownMode mode);
  /// False when it is closed already.
  bool Close();

 protected:
  /// Waits for one of the events and leaves in `events` those that came: none after a `Wake`. False after the
  /// time-out (negative: none).
  bool wait(short& events, int milliseconds);
  int pendingError();

  int descriptor_ = -1;
  int connectSeconds_ = 0;

 private:
  SocketBase() = default;
  void openWake();
  /// Makes a system call and throws what the table says of its error number.
  template <class Function>
  int call(std::initializer_list<Mapping> table, Function function);
  void bind(SocketAddress& address, int port);
  void name(int (*which)(int, sockaddr*, socklen_t*), IPAddress& address, int& port);

  // Shared by the calls, so that a send never waits for a receive; taken alone by the destructor.
  std::shared_mutex inUse_;
  bool ipv6_ = false;
  int wake_ = -1;
};
