#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <string>
#include <thread>
#include <vector>

/// A web server on a free local port that answers each path with exact bytes and closes. Paths it doesn't
/// know are never answered.
class CannedServer {
 public:
  using Replies = std::map<std::string, std::string>;
  explicit CannedServer(Replies replies) : replies_(std::move(replies)) {
    socket_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof(address);
    bind(socket_, (sockaddr*)&address, length);
    listen(socket_, 16);
    getsockname(socket_, (sockaddr*)&address, &length);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { run(); });
  }
  ~CannedServer() {
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    for (const int silent : silent_) close(silent);
    close(socket_);
  }

  std::string url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port_) + path;
  }

 private:
  void run() {
    for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0;) {
      std::string request;
      char buffer[4096];
      while (request.find("\r\n\r\n") == std::string::npos) {
        const ssize_t count = read(client, buffer, sizeof(buffer));
        if (count <= 0) break;
        request.append(buffer, count);
      }
      const size_t start = request.find(' ') + 1;
      const auto reply = replies_.find(request.substr(start, request.find(' ', start) - start));
      if (reply == replies_.end()) {
        silent_.push_back(client);
        continue;
      }
      send(client, reply->second.data(), reply->second.size(), MSG_NOSIGNAL);
      close(client);
    }
  }

  Replies replies_;
  int socket_ = -1, port_ = 0;
  std::vector<int> silent_;
  std::thread thread_;
};
