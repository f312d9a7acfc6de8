#pragma once

#include <fcntl.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdio>
#include <stdexcept>
#include <string>
#include <vector>

#include "tests/support/BuildFolder.h"

/// The stand-in server as a program of its own on free ports: game and server would share their tables in
/// one. It ends with this object.
class ServerProgram {
 public:
  explicit ServerProgram(std::vector<std::string> options = {}) {
    options.insert(options.begin(), {buildFolder() + "server/server", "--web-port", "0", "--tests"});
    std::vector<char*> arguments;
    for (std::string& option : options) arguments.push_back(option.data());
    arguments.push_back(nullptr);

    int output[2];
    if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe for the server's ports");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    const int failed = posix_spawn(&process_, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failed) throw std::runtime_error("the server can't be started");
    close(output[1]);
    FILE* lines = fdopen(output[0], "r");
    EXPECT_EQ(fscanf(lines, "game server %d\nweb host %d", &gamePort_, &webPort_), 2);
    fclose(lines);
  }
  ~ServerProgram() {
    if (process_ != 0) {
      EXPECT_EQ(end(SIGTERM), 0);
    }
  }
  ServerProgram(const ServerProgram&) = delete;

  /// It gets no time to save.
  void crash() {
    end(SIGKILL);
    process_ = 0;
  }

  int gamePort() const { return gamePort_; }
  /// What `web-host` of `GameConfig.txt` must name.
  std::string webHost() const { return "127.0.0.1:" + std::to_string(webPort_); }
  /// Gives one of the orders that `server/README.md` lists, such as "skip?seconds=60".
  std::string order(const std::string& what, const std::string& text = "") const {
    httplib::Client web("127.0.0.1", webPort_);
    web.set_read_timeout(60);  // a busy machine is slow
    const auto answer = web.Post("/test/" + what, text, "application/json");
    EXPECT_TRUE(answer && answer->status == 200) << what;
    return answer ? answer->body : "";
  }

 private:
  int end(int signal) {
    kill(process_, signal);
    int status;
    waitpid(process_, &status, 0);
    return status;
  }

  pid_t process_ = 0;
  int gamePort_ = 0, webPort_ = 0;
};
