#include "server/WebHost.h"

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "GameConfig.h"
#include "GameFunction.h"

namespace server {

namespace {

constexpr int kThreads = 32;  // one for each client at a time, slow ones too

constexpr const char* kPlayersPage = R"(<!doctype html>
<html lang="zh"><meta charset="utf-8"><title>城堡</title>
<body style="max-width: 40em; margin: 2em auto; font-family: sans-serif; line-height: 1.6">
<h1 id="help">帮助</h1>
<p>建造房屋，训练士兵，装备君主，加入联盟，然后在世界地图上征战。城中的任务会一步一步教您。</p>
<h1 id="feedback">反馈</h1>
<p>这是本机上的服务器：请把您的意见告诉架设它的人。</p>
<h1 id="account">账号</h1>
<p>您的账号和城池保存在本机服务器的世界文件中。</p>
</body></html>)";

/// Clients write more slashes than needed.
std::string singleSlashes(std::string path) {
  path.erase(std::unique(path.begin(), path.end(), [](char a, char b) { return a == '/' && b == '/'; }),
             path.end());
  return path;
}

/// Where a page or file lies below the hidden folder.
std::string hidden(const std::string& name) {
  return GameConfig::shared().url(name, "host").substr(std::string_view("http://host").size());
}

std::string packageName(int step) {
  return "Update" + std::to_string(step / 10) + "." + std::to_string(step % 10) + ".zip";
}

/// Neither hidden nor in another folder.
bool isPublic(const std::string& fileName) {
  return !fileName.starts_with('.') && std::ranges::all_of(fileName, [](unsigned char letter) {
    return std::isalnum(letter) || letter == '.';
  });
}

std::optional<int> number(const httplib::Request& request, const char* name) {
  if (!request.has_param(name)) return std::nullopt;
  return StringToInteger(request.get_param_value(name));
}

}  // namespace

WebHost::WebHost(GameServer& game, Options options) : game_(game), options_(std::move(options)) {
  addPages();
  addStore();
  if (options_.tests) addTestOrders();

  web_.new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
  web_.set_keep_alive_max_count(1);
  web_.set_read_timeout(1);  // who sends half a request holds a thread for so long
  web_.set_payload_max_length(1 << 20);
  const auto handler = [this](const Request& request, Response& response) { answer(request, response); };
  web_.Get(".*", handler).Post(".*", handler);

  web_.set_socket_options([](socket_t socket) {  // the library's own would share a taken port
    const int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
  });
  port_ = options_.port;
  if (port_ == 0) {
    port_ = web_.bind_to_any_port(options_.address);
  } else if (!web_.bind_to_port(options_.address, port_)) {
    port_ = -1;
  }
  if (port_ < 0) {
    throw std::runtime_error("The web host can't listen on " + options_.address + ":" +
                             std::to_string(options_.port));
  }
  thread_ = std::thread([this] { web_.listen_after_bind(); });
  while (!web_.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

WebHost::~WebHost() {
  web_.stop();
  thread_.join();
}

void WebHost::addPages() {
  const auto text = [this](const char* name, std::function<std::string()> text) {
    pages_[hidden(std::string("vrelphp/") + name)] = [text = std::move(text)](const Request&,
                                                                              Response& response) {
      response.set_content(text(), "text/plain; charset=utf-8");
    };
  };
  text("checkVersion.php", [this] { return game_.use([](World& world) { return world.web.checkVersion; }); });
  text("show.php", [this] { return game_.use([](World& world) { return world.web.ads; }); });
  text("checkResourceVersion.php", [this] { return resourceVersion(); });
  text("GetAnnouncement.php", [this] { return announcements(); });
  pages_[hidden("vrelphp/server_list.php")] = [this](const Request& request, Response& response) {
    response.set_content(serverList(request.local_addr), "text/plain; charset=utf-8");
  };
  pages_[hidden("vrelphp/rank/index.php")] = [this](const Request& request, Response& response) {
    const int board = number(request, "t").value_or(-1), page = number(request, "p").value_or(1);
    const int player = number(request, "id").value_or(0);
    if (board < 0 || board >= Rankings::kBoards) return void(response.status = 404);
    const auto answer = [&](World& world) { return rankings_.page(world, board, page, player); };
    response.set_content(game_.use(answer), "application/json");
  };
}

std::string WebHost::serverList(const std::string& address) const {
  return game_.use([&](World& world) {
    nlohmann::json servers = nlohmann::json::array();
    for (const ListedServer& server : world.web.servers)
      servers.push_back({{"ID", server.id},
                         {"Name", server.name},
                         {"Ip", address},
                         {"Port", game_.port()},
                         {"Web", address + ":" + std::to_string(port_)},
                         {"Status", server.status},
                         {"IsNew", int(server.isNew)}});
    return servers.dump();
  });
}

std::string WebHost::announcements() const {
  return game_.use([](World& world) {
    nlohmann::json page = nlohmann::json::object();
    for (const auto& [title, text, start, end] : world.web.announcements)
      page["a" + std::to_string(page.size())] = {{"t", title}, {"c", text}, {"s", start}, {"e", end}};
    return page.dump();
  });
}

std::string WebHost::resourceVersion() const {
  int step = 10;
  while (std::filesystem::exists(options_.folder + "/update_package/" + packageName(step + 1))) ++step;
  return std::to_string(step / 10) + "." + std::to_string(step % 10);
}

void WebHost::addStore() {
  pages_["/players"] = [](const Request&, Response& response) {
    response.set_content(kPlayersPage, "text/html; charset=utf-8");
  };
  pages_["/store/paid"] = [this](const Request& request, Response& response) {
    const Payment payment{number(request, "player").value_or(0), number(request, "offer").value_or(0),
                          request.get_param_value("payment")};
    const auto answer = [&](int status, const char* words) {
      response.status = status;
      response.set_content(words, "text/plain");
    };
    // The store's host reports it again until it hears one of the first two.
    if (!game_.use([&](World&) { return creditPayment(game_, payment); })) return answer(404, "not sold");
    options_.save(game_) ? answer(200, "credited") : answer(503, "not saved yet");
  };
}

void WebHost::addTestOrders() {
  pages_["/test/misbehave"] = [this](const Request& request, Response&) {
    Misbehaviour order;
    order.close = number(request, "close").value_or(0);
    order.silent = number(request, "silent").value_or(0);
    order.cut = number(request, "cut");
    order.length = number(request, "length");
    order.pieces = number(request, "pieces").value_or(0);
    order.late = number(request, "late").value_or(0);
    order.after = number(request, "after").value_or(0);
    order.times = number(request, "times").value_or(0);
    game_.misbehave(order);
  };
  pages_["/test/skip"] = [this](const Request& request, Response&) {
    const int seconds = number(request, "seconds").value_or(0);
    game_.use([&](World& world) { world.skipped += seconds; });
  };
  pages_["/test/world"] = [this](const Request& request, Response& response) {
    game_.use([&](World& world) {
      try {
        if (!request.body.empty()) world.change(request.body);
        response.set_content(world.write(), "application/json");
      } catch (const std::exception& error) {
        response.status = 400;
        response.set_content(error.what(), "text/plain");
      }
    });
  };
}

void WebHost::answer(const Request& request, Response& response) {
  const std::string path = singleSlashes(request.path);
  const std::filesystem::path file(path), folder = file.parent_path().filename();
  if (const auto page = pages_.find(path); page != pages_.end()) {
    const bool own = request.remote_addr == "127.0.0.1" || request.remote_addr == "::1";
    if (own || path.starts_with(hidden(""))) return page->second(request, response);
  } else if ((folder == "update_package" || folder == "vrel_avatar") && isPublic(file.filename())) {
    std::ifstream stream(std::filesystem::path(options_.folder) / folder / file.filename(), std::ios::binary);
    const std::string content{std::istreambuf_iterator<char>(stream), {}};
    if (!content.empty()) return response.set_content(content, "application/octet-stream");
  }
  response.status = 404;
}

}  // namespace server
