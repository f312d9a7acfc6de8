#pragma once

#include <atomic>
#include <list>
#include <mutex>

#include "PublicFrame/NetworkFramework/Socket/TCPSocket.h"
#include "server/Connection.h"
#include "server/Fields.h"
#include "server/World.h"

namespace server {

/// A connection and who plays on it.
struct Session : Connection {
  using Connection::Connection;

  /// Sends a command with these fields; false when they are too many.
  template <class... Fields>
  bool tell(u16 group, u16 action, const Fields&... fields) {
    CommandMessage message(group);
    message.PutAction(action);
    (write(message, fields), ...);
    return send(message);
  }

  int player = 0;   ///< nobody until the login is checked
  int offered = 0;  ///< the player that the last login answer named, and its key
  int key = 0;
  std::optional<Account> newcomer;  ///< gets the offered player at the check
  int newPlayers = 0;               ///< made by this connection
  bool isGreeted = false;
};

/// Serves all clients on one thread; what it can do stands in `Commands.cpp`.
class GameServer {
 public:
  /// Listens at once, on a free port for 0. Throws what the system refuses.
  GameServer(World& world, const std::string& address, int port) : world_(world), listener_(address, port) {}

  int port() const { return listener_.LocalPortNumber(); }
  /// Until `stop`, which any thread may call.
  void run();
  void stop();

  /// Lets another thread look at the world and change it.
  template <class Use>
  auto use(Use use) {
    const auto lock = takeWorld();
    return use(world_);
  }
  void misbehave(const Misbehaviour& misbehaviour) {
    const auto lock = takeWorld();
    misbehaviour_ = misbehaviour;
  }

  // While the world is used:

  World& world() { return world_; }
  /// Sends a command that was not asked for, if the player is there.
  template <class... Fields>
  void push(int player, u16 group, u16 action, const Fields&... fields) {
    if (Session* session = find(player)) session->tell(group, action, fields...);
  }
  /// Who is there and keeps up with what he is told: for what may be missed, such as chat. So a flood of it
  /// ends nobody's connection.
  std::vector<Session*> listeners();
  /// Null when the player isn't there.
  Session* find(int player);
  /// Of a player to come, which was offered to nobody else.
  int freeID() const;

 private:
  struct Listener : TCPServerSocket {
    Listener(const std::string& address, int port);
    int descriptor() const { return descriptor_; }
  };

  /// As of now. Who waits for it comes next, however busy the clients keep the server.
  std::unique_lock<std::mutex> takeWorld() {
    const std::lock_guard next(next_);
    std::unique_lock lock(mutex_);
    world_.letHappen(*this);
    return lock;
  }
  /// Whether a client can come in, if need be in the place of one that isn't logged in.
  bool hasRoom() const;
  /// False when the system has none left.
  bool acceptClient();
  void watchSilence(Session& session);

  World& world_;
  Listener listener_;
  std::mutex next_, mutex_;
  Misbehaviour misbehaviour_;
  std::list<Session> sessions_;
  std::atomic<bool> running_ = true;
};

}  // namespace server
