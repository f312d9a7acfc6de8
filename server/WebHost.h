#pragma once

#include <httplib.h>

#include <functional>
#include <map>
#include <thread>

#include "server/GameServer.h"
#include "server/Rankings.h"

namespace server {

/// The web host beside the game server; it answers on threads of its own.
class WebHost {
 public:
  struct Options {
    std::string address = "127.0.0.1";
    int port = 0;  ///< 0: a free one
    /// Holds `update_package/Update1.1.zip` … and `vrel_avatar/GAvatar<player>.png`.
    std::string folder;
    bool tests = false;  ///< whether it takes the orders of tests
    /// Keeps the world as it is now, so that what a store has sold outlives this process. From any thread.
    std::function<bool(GameServer&)> save = [](GameServer&) { return true; };
  };

  /// Listens at once. Throws what the system refuses.
  WebHost(GameServer& game, Options options);
  ~WebHost();

  int port() const { return port_; }

 private:
  using Request = httplib::Request;
  using Response = httplib::Response;
  using Page = std::function<void(const Request&, Response&)>;

  void addPages();
  void addStore();
  void addTestOrders();
  void answer(const Request& request, Response& response);
  /// With the address at which the client has reached this host: it may listen at all of the machine's.
  std::string serverList(const std::string& address) const;
  /// The last of the packages without a gap.
  std::string announcements() const;
  std::string resourceVersion() const;

  GameServer& game_;
  const Options options_;
  std::map<std::string, Page> pages_;
  Rankings rankings_;  // used while the world is
  httplib::Server web_;
  int port_ = 0;
  std::thread thread_;
};

}  // namespace server
