#include <benchmark/benchmark.h>

#include "server/Inhabitants.h"
#include "server/Rankings.h"
#include "server/StandIn.h"
#include "tests/support/BuildFolder.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace server;

/// The world of a new server, with all tables.
struct Beginning {
  Beginning() {
    loadTables();
    std::string text;
    eng::files::read(buildFolder() + "server/world/start.json", text);
    world = World::read(text);
  }
  const WritableFolder folder;
  const PackedResources resources;
  World world;
};

/// The world's clock jumps a month ahead. Each player has an army on its way to a monster and a building at
/// work; afterwards all are brought up to date.
static void skippingAMonth(benchmark::State& state) {
  Beginning beginning;
  World& start = beginning.world;
  populate(start);
  start.newPlayer.marches.out = {
      {.target = 14001, .begin = start.now(), .seconds = 60, .troops = {{5101, 100}}}};
  start.newPlayer.works = {{.serial = 1, .begin = start.now(), .seconds = 300}};
  while (start.players.size() < World::kMostPlayers) start.addPlayer(Account());
  for (auto _ : state) {
    state.PauseTiming();
    auto server = std::make_unique<StandIn>(start);
    server->game().use([](World& world) { world.skipped += 30 * 24 * 3600; });
    state.ResumeTiming();
    server->game().use([](World& world) {
      for (const auto& [id, player] : world.players) world.player(id);
    });
    state.PauseTiming();
    state.counters["megabytes"] =
        double(server->game().use([](World& world) { return world.write(); }).size()) / 1e6;
    server.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(skippingAMonth)->Unit(benchmark::kMillisecond);

/// A board among all players that the server takes, reckoned anew.
static void rankingPlayers(benchmark::State& state) {
  Beginning beginning;
  World& world = beginning.world;
  for (int i = 0; world.players.size() < World::kMostPlayers; ++i) {
    Player* player = world.addPlayer(Account());
    player->name = "Player" + std::to_string(i);
    player->battles = {.attacks = i, .won = i * 7919 % 10007};
    player->city[Property::Gold] = player->lord[Property::LordLevel] = player->battles.won;
  }
  for (auto _ : state)
    benchmark::DoNotOptimize(Rankings().page(world, int(state.range()), 1000, World::kFirstPlayer));
}
BENCHMARK(rankingPlayers)->Arg(0)->Arg(3)->Arg(5)->Unit(benchmark::kMillisecond);

/// What each command costs for the quests that it may have finished: with ten open ones, and with none.
static void judgingQuests(benchmark::State& state) {
  Beginning beginning;
  World& world = beginning.world;
  const int id = world.addPlayer(Account())->id;
  for (int quest = 1001; quest < 1030 && !state.range(0); ++quest)
    world.player(id)->quests.claimed.insert(quest);
  StandIn server(std::move(world));
  for (auto _ : state) server.game().use([id](World& world) { world.player(id); });
}
BENCHMARK(judgingQuests)->Arg(10)->Arg(0)->Unit(benchmark::kMicrosecond);
