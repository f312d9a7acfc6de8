#pragma once

#include <chrono>
#include <string>
#include <thread>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "PublicFrame/NetworkFramework/Socket/TCPSocket.h"

/// The other end of a connection: a server on a free port that talks in bytes.
class Peer {
 public:
  int port() const { return server_.LocalPortNumber(); }
  void accept() {
    client_ = server_.AcceptClient();
    client_->SetReceiveTimeout(10, 0);
  }
  void close() { client_.reset(); }

  void send(const std::string& bytes) {
    for (size_t sent = 0; sent < bytes.size();) {
      sent += client_->SendData(bytes.data() + sent, static_cast<int>(bytes.size() - sent));
    }
  }
  std::string receive(size_t size) {
    std::string bytes(size, '\0');
    for (size_t got = 0; got < size;) got += client_->RecvData(&bytes[got], static_cast<int>(size - got));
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

 private:
  TCPServerSocket server_{IPAddress(), 0, 16};
  std::unique_ptr<TCPSocket> client_;
};

/// Calls `step` until `holds`, some seconds at most.
template <class Holds, class Step>
bool waitFor(Holds holds, Step step) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!holds()) {
    if (std::chrono::steady_clock::now() > end) return false;
    step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}
