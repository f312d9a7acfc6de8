#include "server/GameServer.h"

#include <poll.h>

#include <algorithm>

#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "engine/base/Log.h"
#include "server/Commands.h"

namespace server {

namespace {

constexpr int kHeartbeatSeconds = 20;
constexpr int kSilenceSeconds = 70;
constexpr size_t kMostClients = 500;

IPAddress numeric(const std::string& address) {
  IPAddress result;
  result = address.c_str();
  return result;
}

}  // namespace

GameServer::Listener::Listener(const std::string& address, int port) try
    : TCPServerSocket(numeric(address), port, 64) {
  SetNonblocking();
} catch (const SocketException& error) {
  throw std::runtime_error("The game server can't listen on " + address + ":" + std::to_string(port) + ": " +
                           error.what());
}

void GameServer::stop() {
  running_ = false;
  listener_.Shutdown(SocketBase::kShutdownBoth);  // ends the wait
}

void GameServer::run() {
  std::vector<pollfd> polled;
  auto lock = takeWorld();
  for (bool accepts = true; running_;) {
    polled.clear();
    for (const Session& session : sessions_) polled.push_back({session.descriptor(), session.events(), 0});
    const bool listens = accepts && hasRoom();
    polled.push_back({listener_.descriptor(), static_cast<short>(listens ? POLLIN : 0), 0});
    // Now and then it looks at the clock, which tests turn.
    const int wait = misbehaviour_.late > 0 ? 5 : 250;
    lock.unlock();
    poll(polled.data(), polled.size(), wait);
    lock = takeWorld();

    auto ready = polled.begin();
    for (Session& session : sessions_) {
      session.handle((ready++)->revents, [&](CommandMessage& command) {
        handleCommand({*this, world_, session, command});
      });
      watchSilence(session);
    }
    sessions_.remove_if([](const Session& session) { return session.closed(); });
    accepts = !ready->revents || acceptClient();
  }
  sessions_.clear();
}

static bool isStranger(const Session& session) {
  return session.player == 0;
}

bool GameServer::hasRoom() const {
  return sessions_.size() < kMostClients || std::ranges::any_of(sessions_, isStranger);
}

bool GameServer::acceptClient() {
  if (sessions_.size() >= kMostClients) {
    const auto oldest = std::ranges::find_if(sessions_, isStranger);
    if (oldest == sessions_.end()) return true;
    sessions_.erase(oldest);
  }
  try {
    IPAddress address;
    int port;
    sessions_.emplace_back(listener_.protAccept(address, port), misbehaviour_);
  } catch (const SocketException& error) {
    if (running_) eng::log("No client can come in: %s", error.what());
    return false;
  }
  return true;
}

void GameServer::watchSilence(Session& session) {
  const int64_t now = netSeconds();
  if (now - session.lastReceived() > kSilenceSeconds) {
    session.end();
  } else if (now - session.lastSent() >= kHeartbeatSeconds) {
    session.tell(0, 0);
  }
}

Session* GameServer::find(int player) {
  for (Session& session : sessions_)
    if (session.player == player && !session.ending()) return &session;
  return nullptr;
}

std::vector<Session*> GameServer::listeners() {
  std::vector<Session*> listeners;
  for (Session& session : sessions_)
    if (session.player != 0 && !session.ending() && !session.isBehind()) listeners.push_back(&session);
  return listeners;
}

int GameServer::freeID() const {
  int id = world_.nextID();
  while (std::ranges::any_of(sessions_, [&](const Session& session) { return session.offered == id; })) ++id;
  return id;
}

}  // namespace server
