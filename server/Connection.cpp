#include "server/Connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "PublicFrame/NetworkFramework/NetCenter/SocketWrapper.h"
#include "engine/base/Log.h"

namespace server {

namespace {

constexpr uint32_t kMaxPacket = SocketWrapper::kMaxPacket;

// A client that doesn't read its answers isn't listened to, and in the end isn't kept.
constexpr size_t kManyUnsent = 256 * 1024;
constexpr size_t kTooManyUnsent = 4 * 1024 * 1024;

bool wouldBlock() {
  return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

}  // namespace

Connection::Connection(int descriptor, Misbehaviour& misbehaviour)
    : descriptor_(descriptor),
      misbehaviour_(misbehaviour),
      lastReceived_(netSeconds()),
      lastSent_(lastReceived_) {
  const int on = 1;
  setsockopt(descriptor_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
  if (misbehaviour_.close) {
    lost_ = true;
    countMisbehaviour();
  }
}

Connection::~Connection() {
  ::close(descriptor_);
}

void Connection::countMisbehaviour() {
  if (misbehaviour_.times > 0 && --misbehaviour_.times == 0) misbehaviour_ = {};
}

bool Connection::isBehind() const {
  return out_.size() >= kManyUnsent;
}

short Connection::events() const {
  const bool listens = !ending() && !isBehind() && Clock::now() >= lookAgain_;
  return static_cast<short>((listens ? POLLIN : 0) | (out_.empty() ? 0 : POLLOUT));
}

void Connection::handle(short events, const CommandHandler& command) {
  if (events & POLLOUT) flush();
  if (events & POLLIN) {
    if (misbehaviour_.late > 0 && lookAgain_ == Clock::time_point()) {
      lookAgain_ = Clock::now() + std::chrono::milliseconds(misbehaviour_.late);
      return;
    }
    lookAgain_ = {};
    receive();
    takePackets(command);
  } else if (events & (POLLERR | POLLHUP | POLLNVAL)) {
    lost_ = true;
  }
}

void Connection::receive() {
  char buffer[kMaxPacket];  // no more at a time, so that everybody has a turn
  const ssize_t size = recv(descriptor_, buffer, sizeof(buffer), MSG_DONTWAIT);
  if (size > 0) {
    in_.append(buffer, size);
    lastReceived_ = netSeconds();
  } else if (size == 0 || !wouldBlock()) {
    lost_ = true;
  }
}

void Connection::takePackets(const CommandHandler& command) {
  size_t begin = 0;
  CommandMessage message;
  while (!ending() && in_.size() - begin >= sizeof(uint32_t)) {
    uint32_t size;
    std::memcpy(&size, &in_[begin], sizeof(size));
    if (size <= kMaxPacket && in_.size() - begin < size) break;
    CommandPackage packet(&in_[begin], kMaxPacket, std::min(size, kMaxPacket));
    if (!packet.CheckIntegrity()) {
      eng::log("A client sent what is no packet; its connection ends");
      lost_ = true;
      break;
    }
    while (!ending() && packet.PopNext(message)) command(message);
    begin += size;
  }
  in_.erase(0, begin);
}

bool Connection::send(CommandMessage& command) {
  char buffer[kMaxPacket];
  CommandPackage packet(buffer, sizeof(buffer), CommandPackage::kHeaderSize);
  packet.Reset();
  if (command.CheckError() != 0 || packet.Push(command) != 0) return false;
  lastSent_ = netSeconds();
  if (misbehaviour_.silent || ending()) return true;

  std::string bytes(packet.DataBytes(), packet.DataSize());
  auto [cut, length] = std::pair(misbehaviour_.cut, misbehaviour_.length);
  if (misbehaviour_.after > 0) {
    --misbehaviour_.after;
    cut = length = std::nullopt;
  }
  if (cut || length) countMisbehaviour();
  if (length) std::memcpy(bytes.data(), &*length, sizeof(*length));
  if (cut) {
    bytes.resize(std::clamp<size_t>(*cut, 0, bytes.size()));
    close();
  }
  out_ += bytes;
  flush();
  if (out_.size() > kTooManyUnsent) lost_ = true;
  return true;
}

void Connection::flush() {
  const size_t most = misbehaviour_.pieces > 0 ? misbehaviour_.pieces : out_.size();
  const ssize_t sent =
      ::send(descriptor_, out_.data(), std::min(most, out_.size()), MSG_NOSIGNAL | MSG_DONTWAIT);
  if (sent >= 0) {
    out_.erase(0, sent);
  } else if (!wouldBlock()) {
    lost_ = true;
  }
}

}  // namespace server
