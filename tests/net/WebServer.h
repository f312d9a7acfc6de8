#pragma once

#include <httplib.h>

#include <chrono>
#include <string>
#include <thread>

/// A web server on a free port of this machine, for the length of a test. Set its answers before `start`.
struct WebServer : httplib::Server {
  /// Connections that wait for another request would hold up its end.
  WebServer() { set_keep_alive_max_count(1); }
  ~WebServer() override {
    stop();
    if (thread.joinable()) thread.join();
  }
  void start() {
    port = bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { listen_after_bind(); });
    while (!is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  std::string url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

  int port = 0;
  std::thread thread;
};
