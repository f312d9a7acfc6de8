#pragma once

#include <chrono>
#include <functional>
#include <string>

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "server/Misbehaviour.h"

namespace server {

/// One client's socket: cuts what comes in into packets and keeps what can't go out yet. It never waits.
class Connection {
 public:
  using CommandHandler = std::function<void(CommandMessage&)>;

  /// Takes over the descriptor.
  Connection(int descriptor, Misbehaviour& misbehaviour);
  ~Connection();
  Connection(const Connection&) = delete;

  int descriptor() const { return descriptor_; }
  /// The events to poll for.
  short events() const;
  /// Does what the events allow and hands on each command that came.
  void handle(short events, const CommandHandler& command);

  /// False when it is too large for a packet.
  bool send(CommandMessage& command);
  /// Whether much of what was sent still waits for the client to read.
  bool isBehind() const;
  /// Ends it once everything is sent.
  void close() { closing_ = true; }
  /// Ends it now.
  void end() { lost_ = true; }
  bool closed() const { return lost_ || (closing_ && out_.empty()); }
  /// Nothing more is taken or sent.
  bool ending() const { return lost_ || closing_; }

  /// In `netSeconds`.
  int64_t lastReceived() const { return lastReceived_; }
  int64_t lastSent() const { return lastSent_; }

 private:
  using Clock = std::chrono::steady_clock;

  void receive();
  void takePackets(const CommandHandler& command);
  void flush();
  void countMisbehaviour();

  const int descriptor_;
  Misbehaviour& misbehaviour_;
  std::string in_, out_;
  int64_t lastReceived_, lastSent_;
  Clock::time_point lookAgain_;
  bool closing_ = false, lost_ = false;
};

}  // namespace server
