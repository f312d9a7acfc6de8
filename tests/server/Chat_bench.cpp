#include <benchmark/benchmark.h>

#include <list>

#include "GameClass/Rules/ChatRules.h"
#include "tests/server/ServerTest.h"

using namespace server;

/// Until the last of 499 others has a line that one says to the world.
static void aLineToTheWorld(benchmark::State& state) {
  const WritableFolder folder;
  const PackedResources resources;
  loadTables();
  StandIn server{World::read(R"({"newPlayer": {"name": "Bo"}})")};
  std::list<TestClient> clients;
  while (clients.size() < 500) clients.emplace_back(server.game().port()).enter();
  TestClient& speaker = clients.front();
  for (auto _ : state) {
    speaker.tell(0x100b, 1, u8(ChatWorld), speaker.player, "Bo", "hello", i16(0));
    for (auto client = std::next(clients.begin()); client != clients.end(); ++client) client->next();
  }
}
BENCHMARK(aLineToTheWorld)->Unit(benchmark::kMillisecond);
