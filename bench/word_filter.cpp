// What a long list of forbidden words costs against a short one: at most 1.5 times as much.

#include <benchmark/benchmark.h>

#include <random>

#include "bench/bound.h"
#include "text/filter/fast_filter.h"

namespace {

/// Words of two to six Chinese characters, as such lists have them.
std::u16string RandomText(std::mt19937& random, size_t length) {
  std::u16string text;
  for (size_t i = 0; i < length; ++i) text += static_cast<char16_t>(0x4E00 + random() % 3000);
  return text;
}

void SearchText(benchmark::State& state) {
  std::mt19937 random(1);
  const std::u16string text = RandomText(random, 2000);
  pelm::FastFilter filter;
  for (int i = 0; i < state.range(0); ++i) filter.AddKey(RandomText(random, 2 + random() % 5));
  for (auto _ : state) benchmark::DoNotOptimize(filter.Replace(text, u'*'));
}
BENCHMARK(SearchText)->Arg(200)->Arg(20'000);

const bench::Bound kSearchText("SearchText/20000", 1.5, "SearchText/200");

}  // namespace
