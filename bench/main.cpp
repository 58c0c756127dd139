#include <benchmark/benchmark.h>

#include <cstdio>
#include <map>
#include <vector>

#include "bench/bound.h"

namespace {

struct Limit {
  std::string name;
  double times;
  std::string other;
};
std::vector<Limit>& Limits() {
  static std::vector<Limit> limits;
  return limits;
}

/// Remembers the fastest run of each, which says the most on a machine that others use too.
class Fastest : public benchmark::ConsoleReporter {
 public:
  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration || run.real_accumulated_time == 0) continue;  // it had an error
      std::string name = run.run_name.function_name;
      if (!run.run_name.args.empty()) name += "/" + run.run_name.args;
      const bool is_real = !run.run_name.time_type.empty();
      const double time = (is_real ? run.real_accumulated_time : run.cpu_accumulated_time) / run.iterations;
      const auto [known, is_new] = times_.emplace(name, time);
      known->second = std::min(known->second, time);
    }
  }

  /// Returns whether all bounds are kept that were measured.
  bool Check() const {
    bool is_kept = true;
    for (const Limit& limit : Limits()) {
      const auto time = times_.find(limit.name), other = times_.find(limit.other);
      if (time == times_.end() || other == times_.end()) continue;  // the command line left one out
      const double times = time->second / other->second;
      const bool is_well = times <= limit.times;
      std::printf("%s %s: %.2f times %s, at most %g\n", is_well ? "ok    " : "MISSED", limit.name.c_str(), times,
                  limit.other.c_str(), limit.times);
      is_kept &= is_well;
    }
    return is_kept;
  }

 private:
  std::map<std::string, double> times_;
};

}  // namespace

bench::Bound::Bound(std::string name, double times, std::string other) {
  Limits().push_back({std::move(name), times, std::move(other)});
}

int main(int count, char** words) {
  // Only to see that they still work, and without those that take thousands of something.
  char time[] = "--benchmark_min_time=0.001", filter[] = "--benchmark_filter=-Million|/10000";
  char* trial[] = {words[0], time, filter, nullptr};
  const bool is_trial = count == 2 && std::string(words[1]) == "--trial";
  if (is_trial) count = 3, words = trial;
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 2;
  Fastest reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  return is_trial || reporter.Check() ? 0 : 1;
}
