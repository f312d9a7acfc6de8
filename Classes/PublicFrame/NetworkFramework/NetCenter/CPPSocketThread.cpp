#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketThread.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <cstring>
#include <mutex>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "engine/base/Log.h"

static constexpr int kTimeoutSeconds = 10;
static constexpr int kWaitSeconds = 5;
static constexpr uint32_t kSmallestPacket = 32, kMaxPacket = SocketWrapper::kMaxPacket;

CPPSocketThread::CPPSocketThread(SocketListener* listener, std::string host, int port, PacketFraming framing)
    : host_(std::move(host)), port_(port), framing_(framing), listener_(listener) {}

void CPPSocketThread::startThread() {
  self_ = shared_from_this();
  try {
    LaunchThread();
  } catch (...) {
    self_.reset();
    throw;
  }
}

void CPPSocketThread::stopAndDestory() {
  {
    const std::lock_guard guard(lock_);
    listener_ = nullptr;
  }
  socket_.Wake();
}

bool CPPSocketThread::sendBuf(const char* data, int length) {
  {
    const std::lock_guard guard(lock_);
    if (!isRunning_ || !pending_.empty()) return false;
    pending_.assign(data, data + length);
  }
  socket_.Wake();
  return true;
}

template <class Notice>
void CPPSocketThread::notify(Notice notice) {
  const std::lock_guard guard(lock_);
  if (listener_) notice(*listener_);
}

int CPPSocketThread::Initialise() {
  try {
    IPAddress address;
    address.SetHostName(host_.c_str(), false);
    socket_.SetConnectTimeout(kTimeoutSeconds, 0);
    socket_.SetNonblocking();
    const int on = 1;  // a request doesn't wait until the last one is acknowledged
    socket_.SetSockOpt(IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    socket_.Connect(address, port_);
    socket_.SetConnected();
  } catch (const SocketException& error) {
    eng::log("Socket connect Exception : %s", error.what());
    endReason_ = error.code();
    return 1;
  }
  endReason_ = SocketException::kNotConnected;
  received_.resize(kMaxPacket);
  notify([this](SocketListener& listener) {
    isRunning_ = true;
    listener.socketConnected();
  });
  return 0;
}

int CPPSocketThread::Execute() {
  try {
    transfer();
  } catch (const std::exception& error) {
    eng::log("Socket Exception : %s", error.what());
  }
  return 0;
}

void CPPSocketThread::transfer() {
  for (;;) {
    {
      const std::lock_guard guard(lock_);
      if (!listener_) return;
      if (sending_.empty()) sending_.swap(pending_);
    }
    bool readable = false, writable = false;
    const bool healthy = sending_.empty() ? socket_.SelectRead(readable, kWaitSeconds, 0)
                                          : socket_.SelectReadWrite(writable, readable, kWaitSeconds, 0);
    if (!healthy) eng::log("some socket error occured");  // a lasting one ends the next read
    if (writable) write();
    if (readable && !read()) return;
  }
}

/// What `call` moved; nothing if the socket wasn't ready after all.
template <class Call>
static size_t bytesOf(Call call) {
  try {
    return static_cast<size_t>(call());
  } catch (const SocketException& error) {
    if (error.code() != SocketException::kWouldBlock && error.code() != SocketException::kInterrupted) throw;
    return 0;
  }
}

void CPPSocketThread::write() {
  try {
    sent_ += bytesOf([this] {
      return socket_.SendData(sending_.data() + sent_, static_cast<int>(sending_.size() - sent_));
    });
  } catch (const SocketException& error) {
    eng::log("Socket  SendData Exception : %s", error.what());
    // What the peer sent before it went is still read; the end of that ends the connection.
    socket_.Shutdown(SocketBase::kShutdownBoth);
    sent_ = sending_.size();
  }
  if (sent_ < sending_.size()) return;
  sending_.clear();
  sent_ = 0;
}

uint32_t CPPSocketThread::packetLength(const char* prefix) const {
  uint32_t length = 0;
  for (int i = 0; i < framing_.size; ++i) {
    const int place = framing_.byteOrder ? framing_.size - 1 - i : i;
    length |= uint32_t{static_cast<unsigned char>(prefix[i])} << 8 * place;
  }
  return length;
}

bool CPPSocketThread::read() {
  receivedSize_ += bytesOf([this] {
    return socket_.RecvData(received_.data() + receivedSize_, static_cast<int>(kMaxPacket - receivedSize_));
  });
  char* packet = received_.data();
  char* const end = packet + receivedSize_;
  while (end - packet >= framing_.size) {
    const uint32_t length = packetLength(packet);
    if (length < kSmallestPacket || length > kMaxPacket) {
      eng::log("Socket  packet size %u is too %s, close socket", length,
               length > kMaxPacket ? "large" : "small");
      return false;
    }
    if (end - packet < static_cast<ptrdiff_t>(length)) break;
    notify([&](SocketListener& listener) { listener.receivedBuf(packet, static_cast<int>(length)); });
    packet += length;
  }
  receivedSize_ = end - packet;
  std::memmove(received_.data(), packet, receivedSize_);
  return true;
}

void CPPSocketThread::CleanUp() {
  socket_.Shutdown(SocketBase::kShutdownBoth);
  socket_.Close();
  notify([this](SocketListener& listener) {
    isRunning_ = false;
    listener.socketDisconnected(endReason_);
  });
  self_.reset();
}
