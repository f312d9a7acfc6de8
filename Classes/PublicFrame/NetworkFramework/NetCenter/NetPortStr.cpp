#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"

#include <mutex>
#include <utility>

#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/base/Log.h"

/// That may wait for the main thread. Small commands take a dozen times as much memory.
static constexpr size_t kMostReceived = 8 << 20;

void NetPortStr::connect(std::unique_ptr<SocketWrapper> socket, bool useTX, const char* host, int port) {
  socket_ = std::move(socket);  // the last one tells nothing any more
  takeReceived();
  flooded_ = false;
  useTX_ = useTX;
  outgoing_.clear();
  state_ = kNetConnecting;
  socket_->connectSocket(host, port, useTX_ ? PacketFraming{2, 1} : PacketFraming{4, 0});
}

void NetPortStr::close() {
  if (state_ != kNetConnecting && state_ != kNetConnected) return;
  socket_->resetSocketCntr();
  state_ = kNetDisconnected;
}

bool NetPortStr::send(CommandMessage& message, bool checksum) {
  if (state_ != kNetConnected) return false;
  const uint32_t size = message.CmdSize();
  if (message.CheckError() || CommandPackage::kHeaderSize + size > SocketWrapper::kMaxPacket) {
    eng::log("command %x,%x is not sent: %u bytes, error %d", message.Cmd(), message.Action(), size,
             message.CheckError());
    return false;
  }
  if (checksum) {
    message.AddCheckSum();
  } else {
    message.PutExtension(0).PutExtension_1(0);
  }
  if (outgoing_.empty() || outgoing_.back().DataSize() + size > SocketWrapper::kMaxPacket)
    outgoing_.emplace_back();
  outgoing_.back().Push(message);
  lastSendTime_ = netSeconds();
  flush();
  return true;
}

/// The first two bytes of a TX packet tell its size the other way round.
static void swapSize(char* packet) {
  std::swap(packet[0], packet[1]);
}

void NetPortStr::flush() {
  while (state_ == kNetConnected && !outgoing_.empty()) {
    CommandPackage& packet = outgoing_.front();
    char* bytes = packet.DataBytes();
    if (useTX_) swapSize(bytes);
    if (!socket_->sendSocketBuf(bytes, static_cast<int>(packet.DataSize()))) return;
    outgoing_.pop_front();
  }
}

std::vector<NetCmdStr> NetPortStr::takeReceived() {
  const std::lock_guard guard(lock_);
  receivedBytes_ = 0;
  return std::exchange(received_, {});
}

int64_t NetPortStr::receiveSilence() const {
  return netSeconds() - lastReceiveTime_;
}
int64_t NetPortStr::sendSilence() const {
  return netSeconds() - lastSendTime_;
}

void NetPortStr::socketConnected() {
  lastReceiveTime_ = lastSendTime_ = netSeconds();
  state_ = kNetConnected;
}

void NetPortStr::socketDisconnected(int reason) {
  endReason_ = reason;
  state_ = kNetDisconnected;
}

void NetPortStr::receivedBuf(char* data, int length) {
  lastReceiveTime_ = netSeconds();  // a bad packet is a sign of life, too
  if (useTX_) swapSize(data);
  if (!incoming_.Duplicate(data, static_cast<uint32_t>(length)) || !incoming_.CheckIntegrity()) {
    eng::log("receive bad pkg of %d bytes", length);
    return;
  }
  const std::lock_guard guard(lock_);
  receivedBytes_ += length;
  if (receivedBytes_ > kMostReceived) flooded_ = true;
  if (flooded_) return;
  for (auto message = std::make_unique<CommandMessage>(); incoming_.PopNext(*message);) {
    if (message->Cmd() == 0 && message->Action() == 0) continue;  // a heartbeat
    received_.push_back({type_, std::move(message)});
    message = std::make_unique<CommandMessage>();
  }
}
