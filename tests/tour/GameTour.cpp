#include "tests/tour/GameTour.h"

#include <httplib.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/MainCityLayer/ObliqueMap.h"
#include "engine/base/Text.h"

using namespace eng;

INSTANTIATE_TEST_SUITE_P(Window, GameTour, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

/// A process, since game and server would share their tables in one.
class GameTour::Server {
 public:
  Server(const std::string& program, const std::string& webFolder) {
    int out[2];
    if (pipe(out) != 0) return;
    process_ = fork();
    if (process_ == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      dup2(out[1], STDOUT_FILENO);
      execl(program.c_str(), program.c_str(), "--web-port", "0", "--web", webFolder.c_str(), "--tests",
            nullptr);
      _exit(1);
    }
    close(out[1]);
    FILE* lines = fdopen(out[0], "r");
    if (std::fscanf(lines, "game server %*d web host %d", &webPort_) != 1) webPort_ = 0;
    std::fclose(lines);
  }
  ~Server() {
    kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
  }
  Server(const Server&) = delete;

  /// 0 where it doesn't serve.
  int webPort() const { return webPort_; }

 private:
  pid_t process_ = 0;
  int webPort_ = 0;
};

GameTour::GameTour() = default;
GameTour::~GameTour() = default;

void GameTour::SetUp() {
  server_ = std::make_unique<Server>(std::string(kBuildFolder) + "server/server", webFolder());
  ASSERT_NE(server_->webPort(), 0) << "the server doesn't start";

  // The game finds the configuration in its writable folder first.
  std::string config;
  ASSERT_TRUE(files::read("GameConfig.txt", config));
  folder_.put("GameConfig.txt",
              config + "\nweb-host = 127.0.0.1:" + std::to_string(server_->webPort()) + "\n");
  SingleInstance<GameConfig>::destroy();

  LOGIN_PORT = 0;
  game_ = std::make_unique<GameApplication>(RESOURCE_FOLDER "/");
  Tour::SetUp();
}

void GameTour::TearDown() {
  Tour::TearDown();
  game_ = nullptr;
  server_ = nullptr;
}

void GameTour::enterCity() {
  run(1);  // the button slides in
  tap(any<MenuItemButton>());
  ASSERT_TRUE(any<ObliqueMap>(30));
}

void GameTour::restart() {
  Tour::TearDown();
  game_ = nullptr;
  game_ = std::make_unique<GameApplication>(RESOURCE_FOLDER "/");
  Tour::SetUp();
}

std::string GameTour::order(const std::string& what, const std::string& body) {
  httplib::Client client("127.0.0.1", server_->webPort());
  const auto reply = client.Post("/test/" + what, body, "text/plain");
  EXPECT_TRUE(reply && reply->status == 200) << what;
  return reply ? reply->body : "";
}
