#pragma once

#include <benchmark/benchmark.h>

#include <ctime>

namespace bench {

/// Measures what all cores together spend on some work. The benchmark says `->UseManualTime()`.
template <class Work>
void OnAllCores(benchmark::State& state, const Work& work) {
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    work();
    state.SetIterationTime(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
  }
}

}  // namespace bench
