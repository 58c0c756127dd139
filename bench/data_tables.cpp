// What a data table of 50,000 rows and 20 columns costs, against the least that there is to do.

#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "bench/bound.h"
#include "config/data/json_manager.h"
#include "engine/data/json.h"

namespace {

constexpr int kRows = 50'000, kColumns = 20;

/// Ids, whole numbers, fractions and texts, as the tables of the game hold them.
std::string MakeText() {
  engine::Json table;
  for (int row = 0; row < kRows; ++row) table["id"].push_back(row * 3);
  for (int column = 1; column < kColumns; ++column) {
    auto& cells = table["column_" + std::to_string(column)] = engine::Json::array();
    for (int row = 0; row < kRows; ++row) {
      if (column % 3 == 0) cells.push_back(row % 1000 * column);
      if (column % 3 == 1) cells.push_back(row * 0.25);
      if (column % 3 == 2) cells.push_back("unit/figure_" + std::to_string(row % 500));
    }
  }
  return table.dump();
}

void ParsingWithSimdjsonAlone(benchmark::State& state) {
  const simdjson::padded_string text = MakeText();
  simdjson::dom::parser parser;  // with the memory that it has from the first time
  for (auto _ : state) {
    benchmark::DoNotOptimize(parser.parse(text).error());
  }
}
BENCHMARK(ParsingWithSimdjsonAlone)->Unit(benchmark::kMillisecond);

void LoadingATable(benchmark::State& state) {  // at most 3.5 times the parsing
  const std::string text = MakeText();
  for (auto _ : state) {
    auto table = pelm::JsonManager::Parse2Table(text);
    benchmark::DoNotOptimize(table->UseRow(3));
    state.PauseTiming();  // the game keeps its tables
    table.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(LoadingATable)->Unit(benchmark::kMillisecond);

void FindingInAHashMap(benchmark::State& state) {
  std::unordered_map<std::string, int> numbers;
  std::vector<std::string> names;
  for (int column = 1; column < kColumns; ++column) numbers[names.emplace_back("column_" + std::to_string(column))] = 1;
  size_t turn = 0;
  for (auto _ : state) benchmark::DoNotOptimize(numbers.find(names[turn++ % names.size()])->second);
}
BENCHMARK(FindingInAHashMap);

void ReadingACell(benchmark::State& state) {  // at most 3 times the finding
  auto table = pelm::JsonManager::Parse2Table(MakeText());
  std::vector<std::string> names;
  for (int column = 3; column < kColumns; column += 3) names.push_back("column_" + std::to_string(column));
  size_t turn = 0;
  for (auto _ : state) {
    const int row = static_cast<int>(++turn % kRows);
    benchmark::DoNotOptimize(table->UseRowByIndex(row).GetInt(names[turn % names.size()]));
  }
}
BENCHMARK(ReadingACell);

const bench::Bound kLoadingATable("LoadingATable", 3.5, "ParsingWithSimdjsonAlone");
const bench::Bound kReadingACell("ReadingACell", 3, "FindingInAHashMap");

}  // namespace
