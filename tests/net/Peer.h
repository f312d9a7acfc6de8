#pragma once

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "PublicFrame/NetworkFramework/Socket/TCPSocket.h"

/// One end of a connection that talks in bytes and waits for what it expects, a minute at most.
class Wire {
 public:
  void close() { socket_.reset(); }
  /// What comes next is acknowledged some 40 ms later, as over a long way.
  void acknowledgeLate() {
    const int off = 0;
    socket_->SetSockOpt(IPPROTO_TCP, TCP_QUICKACK, &off, sizeof(off));
  }

  void send(const std::string& bytes) {
    for (size_t sent = 0; sent < bytes.size();) {
      sent += socket_->SendData(bytes.data() + sent, static_cast<int>(bytes.size() - sent));
    }
  }
  std::string receive(size_t size) {
    std::string bytes(size, '\0');
    for (size_t got = 0; got < size;) got += socket_->RecvData(&bytes[got], static_cast<int>(size - got));
    return bytes;
  }
  /// The next packet of the game server's framing.
  std::string receivePacket() {
    std::string packet = receive(4);
    return packet + receive(*reinterpret_cast<const uint32_t*>(packet.data()) - 4);
  }
  /// The other side has closed.
  bool closed() {
    try {
      receive(1);
    } catch (const SocketException& error) {
      return error.code() != SocketException::kWouldBlock;
    }
    return false;
  }

 protected:
  void connected(std::unique_ptr<TCPSocket> socket) {
    socket_ = std::move(socket);
    socket_->SetReceiveTimeout(60, 0);
  }

 private:
  std::unique_ptr<TCPSocket> socket_;
};

/// The other end of a client's connection: a server on a free port.
class Peer : public Wire {
 public:
  int port() const { return server_.LocalPortNumber(); }
  void accept() { connected(server_.AcceptClient()); }

 private:
  TCPServerSocket server_{IPAddress(), 0, 16};
};

/// A port of this machine that refuses every connection, and that nobody else can get meanwhile.
class DeadPort {
 public:
  DeadPort() {
    socket_.Bind(IPAddress(), 0);
    socket_.SetLocal();
  }
  operator int() const { return socket_.LocalPortNumber(); }

 private:
  TCPSocket socket_;
};

/// Of "/proc/self/fd" or "/proc/self/task": the descriptors or threads that this process has.
inline size_t entries(const char* folder) {
  return std::distance(std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator());
}

/// Calls `step` until `holds`, a minute at most: a busy machine is slow.
template <class Holds, class Step>
bool waitFor(Holds holds, Step step) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  while (!holds()) {
    if (std::chrono::steady_clock::now() > end) return false;
    step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}
