#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/syscall.h>

#include <future>
#include <nlohmann/json.hpp>

#include "ServerTest.h"
#include "tests/support/BuildFolder.h"
#include "tests/support/ServerProgram.h"

TEST(ServerProgram, KeepsItsWorld) {
  const WritableFolder folder;
  const PackedResources resources;
  const std::string file = folder.path() + "world.json";
  int player;
  {
    const ServerProgram program({"--save", file});
    TestClient wire(program.gamePort());
    wire.enter();
    player = wire.player;
    program.order("world", R"({"players": {")" + std::to_string(player) + R"(": {"icon": 12}}})");
  }
  const ServerProgram again({"--save", file});
  TestClient wire(again.gamePort());
  wire.enter(player);
  EXPECT_EQ(wire.player, player);
  EXPECT_NE(again.order("world").find("\"icon\": 12"), std::string::npos);
}

TEST(ServerProgram, GoesOnFromItsLastMomentWhenTheClockWasSetBack) {
  const WritableFolder folder;
  const PackedResources resources;
  const time_t last = time(nullptr) + 8 * 3600;
  const nlohmann::json world = {{"players", {{"1000001", {{"asOf", last}}}}}, {"skipped", 3600}};
  const ServerProgram program({"--save", folder.put("world.json", world.dump())});
  const std::string now =
      TestClient(program.gamePort()).account(0x1001, server::Account::Guest).curservertime();
  EXPECT_GE(now, server::timeText(last));
  EXPECT_LT(now, server::timeText(last + 600)) << "it doesn't gain more with each start";
}

TEST(ServerProgram, StartsWhereFilesCantBeLocked) {
  const WritableFolder folder;
  // The system answers this thread, and what it starts, as such a file system does.
  std::thread([&] {
    sock_filter steps[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_fcntl, 0, 3),
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, args[1])),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, F_SETLK, 0, 1),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | ENOLCK),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
    };
    const sock_fprog filter = {std::size(steps), steps};
    if (prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0) != 0 ||
        prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &filter) != 0)
      GTEST_SKIP() << "the system doesn't allow it";
    const ServerProgram program({"--save", folder.path() + "world.json"});
    EXPECT_GT(program.gamePort(), 0);
  }).join();
}

TEST(ServerProgram, WhatIsCreditedIsKeptHoweverItEnds) {
  const WritableFolder folder;
  const PackedResources resources;
  const std::string file = folder.path() + "world.json";
  const auto pay = [](const ServerProgram& program, int player, const std::string& number = "a") {
    httplib::Client web("http://" + program.webHost());
    web.set_read_timeout(60);
    const auto answer =
        web.Get("/store/paid?offer=4&payment=" + number + "&player=" + std::to_string(player));
    return answer ? answer->body : std::string();
  };
  const auto bought = [](const ServerProgram& program, int player) -> int {
    return nlohmann::json::parse(program.order("world"))["players"][std::to_string(player)]["diamondsBought"];
  };
  int player;
  {
    ServerProgram program({"--save", file});
    TestClient wire(program.gamePort());
    wire.enter();
    player = wire.player;
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    EXPECT_EQ(pay(program, player), "not saved yet");
    std::filesystem::remove(file);
    EXPECT_EQ(pay(program, player), "credited");
    std::vector<std::future<std::string>> atOnce;
    for (const char* number : {"b", "c", "d", "e", "f", "g", "h", "i", "j"})
      atOnce.push_back(std::async(std::launch::async, pay, std::cref(program), player, number));
    for (std::future<std::string>& answer : atOnce) EXPECT_EQ(answer.get(), "credited");
    program.crash();
  }
  const ServerProgram again({"--save", file});
  EXPECT_EQ(bought(again, player), 14000);
  EXPECT_EQ(pay(again, player), "credited") << "told again";
  EXPECT_EQ(bought(again, player), 14000);
}

TEST(ServerProgram, TellsWhatItCantDo) {
  const WritableFolder folder;
  const std::string world = folder.put("world.json", R"({"player": {}})");
  const std::string kept = folder.path() + "kept.json";
  const ServerProgram other({"--save", kept});
  const auto run = [&](const std::string& options) {
    const std::string output = folder.path() + "output";
    const int status = std::system(
        ("timeout 60 \"" + buildFolder() + "server/server\" " + options + " >" + output + " 2>&1").c_str());
    return std::to_string(WEXITSTATUS(status)) + " " + folder.content("output");
  };
  EXPECT_NE(run("--help").find("0 The game server"), std::string::npos);
  EXPECT_NE(run("--web-prot 0").find("1 Not understood: --web-prot"), std::string::npos);
  EXPECT_NE(run("--world " + world).find(world + " is no world: \"player\" is unknown"), std::string::npos);
  EXPECT_NE(run("--save " + world).find(world + " is no world"), std::string::npos);
  EXPECT_EQ(folder.content("world.json"), R"({"player": {}})") << "what can't be read is not overwritten";
  EXPECT_NE(run("--web-port 0 --save /proc/world.json").find("can't be saved"), std::string::npos);
  EXPECT_NE(run("--web-port 0 --save " + kept).find("is using " + kept), std::string::npos);
  EXPECT_NE(run("--web-port none").find("1 No port: none"), std::string::npos);
  EXPECT_NE(run("--resources " + folder.path()).find("1 There is no GameConfig.txt"), std::string::npos);
  folder.put("GameConfig.txt", "");
  folder.put("csv.zip", "no archive");
  EXPECT_NE(run("--web-port 0 --resources " + folder.path()).find("The tables can't be unpacked"),
            std::string::npos);
  const std::string port = other.webHost().substr(other.webHost().find(':'));
  EXPECT_NE(run("--web-port " + port.substr(1)).find("can't listen on 127.0.0.1" + port), std::string::npos);
}
