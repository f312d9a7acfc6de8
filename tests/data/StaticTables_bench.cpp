/*
 * Measures the load of the static tables and a single look-up in the goods table. Each benchmark
 * holds its resources and a writable folder for its whole run, and packGoods() has to come after
 * both, as it writes into the writable path. The timed loads run the reset and the table operator,
 * without the plists.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameConfig.h"
#include "tests/support/MakeArchive.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

void load() {
  LocalDataManage::SharedIntance()->ResetData();
  CLocalDataBaseOperator().InitModule();
}

// The baseline does the unavoidable work only: extract, read each file, and delete the files so
// that the next round extracts again.
void unzipAndRead() {
  files::extract("csv.zip", GameConfig::shared().archivePassword());
  std::string content;
  for (const auto& file : std::filesystem::directory_iterator(files::writablePath() + "csv"))
    benchmark::DoNotOptimize(files::read(file.path(), content));
  CLocalDataBaseOperator().removeCsv();
}

template <class F>
double seconds(F work) {
  const auto begin = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

/// An archive whose goods table has so many rows.
void packGoods(int rows) {
  std::string table = "header\n";
  for (int id = 0; id < rows; ++id) table += std::to_string(id) + ",1|5115,100,5202,0,,1,5,1,0,1,1\n";
  makeArchive(files::writablePath() + "csv.zip", {{"csv/L_PropertyInfo.csv", table}},
              GameConfig::shared().archivePassword().c_str());
}

/// The whole load of the shipped tables; `ratio` is to unpacking and reading the same bytes.
void loadOfAllTables(benchmark::State& state) {
  const PackedResources resources;
  const WritableFolder folder;
  double loading = 0, reading = 0;
  for (auto _ : state) {
    loading += seconds(load);
    reading += seconds(unzipAndRead);
  }
  state.counters["load_ms"] = loading * 1000 / state.iterations();
  // Both sums cover the same iterations, so their number cancels out.
  state.counters["ratio"] = loading / reading;
}
BENCHMARK(loadOfAllTables)->Unit(benchmark::kMillisecond);

/// A table's load by its rows.
void loadOfATable(benchmark::State& state) {
  const PackedResources resources;
  const WritableFolder folder;
  packGoods(state.range(0));
  for (auto _ : state) load();
  state.SetComplexityN(state.range(0));
}
BENCHMARK(loadOfATable)
    ->RangeMultiplier(10)
    ->Range(1000, 100000)
    ->Unit(benchmark::kMillisecond)
    ->Complexity();

/// A look-up by the rows of its table.
void lookUp(benchmark::State& state) {
  const PackedResources resources;
  const WritableFolder folder;
  packGoods(state.range(0));
  load();
  const auto* goods = localData<LocalGoodsData>();
  int id = 0;
  // 7919 is prime and divides none of the row counts, so the walk reaches every id before it
  // repeats, out of order. With 1000 rows it goes 919, 838, 757.
  for (auto _ : state)
    benchmark::DoNotOptimize(goods->GetSingleValue(id = (id + 7919) % state.range(0), 5006));
}
BENCHMARK(lookUp)->RangeMultiplier(10)->Range(100, 100000);

}  // namespace
