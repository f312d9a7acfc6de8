#include <fcntl.h>
#include <malloc.h>
#include <signal.h>
#include <sys/prctl.h>

#include <atomic>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>

#include "GameConfig.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "server/Inhabitants.h"
#include "server/StandIn.h"

using namespace eng;

namespace {

constexpr char kHelp[] = R"(The game server and the web host of the game, for play and tests on this machine.

usage: server [options]
  --game-port PORT    of the game server; a free one unless given
  --web-port PORT     of the web host; 0: a free one; the game's setting unless given
  --listen ADDRESS    127.0.0.1 unless given; at any other, other machines can come in
  --world FILE        the world to start from
  --save FILE         keeps the world: read at the start if it is there, written each minute and at the end
  --web FOLDER        holds update_package/Update1.1.zip … and vrel_avatar/GAvatar<player>.png
  --resources FOLDER  the packed resources of the game
  --tests             takes the orders of tests (server/README.md) and ends with its parent
  --help              shows this

Prints the ports when it is ready. Ends on SIGINT, SIGTERM and SIGHUP.
)";

/// Options with a value, by name; those without have an empty one. Throws for what isn't an option.
std::map<std::string, std::string> readOptions(int count, char** arguments) {
  std::map<std::string, std::string> options;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    const bool alone = name == "--tests" || name == "--help";
    const bool known =
        name.starts_with("--") && std::string(kHelp).find("  " + name + " ") != std::string::npos;
    if (!known || (!alone && i + 1 == count))
      throw std::runtime_error("Not understood: " + name + " (--help lists the options)");
    options[name] = alone ? "" : arguments[++i];
  }
  return options;
}

int readPort(const std::string& text) {
  const int port = toInt(text);
  if (text.find_first_of("0123456789") != 0 || port > 65535) throw std::runtime_error("No port: " + text);
  return port;
}

server::World readWorld(const std::string& file) {
  std::string text;
  if (!files::read(std::filesystem::absolute(file), text)) throw std::runtime_error("Can't read " + file);
  try {
    return server::World::read(text);
  } catch (const std::exception& error) {
    throw std::runtime_error(file + " is no world: " + error.what());
  }
}

/// Two servers would undo each other's progress: the world's file is this one's until the process ends,
/// however that happens.
void claim(const std::string& file) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::absolute(file).parent_path(), ignored);
  const int lock = open((file + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (lock < 0) throw std::runtime_error("The world can't be saved in " + file + ": " + std::strerror(errno));
  struct flock whole = {};
  whole.l_type = F_WRLCK;
  if (fcntl(lock, F_SETLK, &whole) == 0) return;
  if (errno != EACCES && errno != EAGAIN)  // some network folders have no locks
    return log("%s can't be locked (%s): start no second server with it", file.c_str(), std::strerror(errno));
  fcntl(lock, F_GETLK, &whole);
  throw std::runtime_error("Another server, process " + std::to_string(whole.l_pid) + ", is using " + file +
                           ": close its game first, or end that process");
}

/// False, with a log line, where it can't. From any thread; many at once share a save.
bool save(server::GameServer& game, const std::string& file) {
  static std::mutex saving;  // so that the newest world is written last
  static std::atomic<int> begun;
  static bool saved;  // by the last one
  const int before = begun;
  const std::lock_guard lock(saving);
  if (begun != before) return saved;  // that one began after this call, so it has all that this one is for
  ++begun;
  const auto copy = [](const server::World& world) { return world; };  // writing would hold the players up
  try {
    saved = files::write(std::filesystem::absolute(file), game.use(copy).write(), true);
  } catch (const std::exception& error) {
    log("The world can't be written: %s", error.what());
    saved = false;
  }
  return saved;
}

/// What the tables are unpacked into.
struct TemporaryFolder {
  TemporaryFolder() : path(std::filesystem::temp_directory_path() / "server.XXXXXX") {
    if (!mkdtemp(path.data())) throw std::runtime_error("Can't make a temporary folder");
    files::setWritablePath(path + "/");
  }
  ~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  std::string path;
};

void serve(std::map<std::string, std::string> options) {
  const auto option = [&](const char* name, const std::string& otherwise) {
    const auto found = options.find(name);
    return found == options.end() ? otherwise : found->second;
  };
  const std::string here = std::filesystem::canonical("/proc/self/exe").parent_path();
  const std::string resources = std::filesystem::absolute(option("--resources", here + "/../resources"));
  files::setSearchPaths({resources + "/resources-iphonehd/", resources + "/"});
  for (const std::string name : {"GameConfig.txt", "csv.zip"})
    if (!files::exists(name)) throw std::runtime_error("There is no " + name + " in " + resources);
  {
    const TemporaryFolder folder;
    server::loadTables();
  }

  const std::string saved = option("--save", "");
  if (!saved.empty()) claim(saved);
  const std::string start = !saved.empty() && std::filesystem::exists(saved)
                                ? saved
                                : option("--world", here + "/world/start.json");
  const std::string webHost = GameConfig::shared().webHost();
  server::WebHost::Options web;
  web.address = option("--listen", web.address);
  web.port = readPort(option("--web-port", webHost.substr(webHost.find(':') + 1)));
  web.folder = option("--web", here + "/web");
  web.tests = options.contains("--tests");
  if (!saved.empty()) web.save = [&](server::GameServer& game) { return save(game, saved); };
  if (web.tests) prctl(PR_SET_PDEATHSIG, SIGTERM);  // a test that crashes leaves no server behind

  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  sigaddset(&ends, SIGHUP);                    // its terminal has been closed
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // for the server's threads too

  server::World world = readWorld(start);
  world.resume();
  server::populate(world);
  server::StandIn standIn(std::move(world), readPort(option("--game-port", "0")), web);
  const std::runtime_error unsaved("The world can't be saved in " + saved);
  if (!web.save(standIn.game())) throw unsaved;  // better known before anybody has played
  std::printf("game server %d\nweb host %d\n", standIn.game().port(), standIn.web().port());
  std::fflush(stdout);

  const timespec minute{60, 0};
  while (sigtimedwait(&ends, nullptr, &minute) < 0) web.save(standIn.game());
  if (!web.save(standIn.game())) throw unsaved;
}

}  // namespace

int main(int count, char** arguments) {
  mallopt(M_ARENA_MAX, 1);  // each thread that has ever saved the world would keep memory for it
  try {
    const auto options = readOptions(count, arguments);
    if (options.contains("--help")) {
      std::fputs(kHelp, stdout);
    } else {
      serve(options);
    }
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
