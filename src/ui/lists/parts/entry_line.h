#pragma once

#include <cstddef>
#include <vector>

namespace pelm {

/// Entries of different lengths in a line, each with a gap behind it. No question needs to go through all of them.
class EntryLine {
 public:
  /// Begins anew. `length` tells how long each entry is.
  template <class LengthOf>
  void Measure(size_t count, float gap, LengthOf length) {
    gap_ = gap;
    starts_.resize(count + 1);
    double end = 0;
    for (size_t i = 0; i < count; ++i) starts_[i + 1] = end += length(i) + gap;
  }
  void Add(float length) { starts_.push_back(Length() + length + gap_); }

  int Count() const { return static_cast<int>(starts_.size()) - 1; }
  double StartOf(int entry) const { return starts_[entry]; }
  double Length() const { return starts_.back(); }

  int CountUpTo(double place) const;                  // entries that end there or before, with their gaps
  int CountCovering(int first, double length) const;  // from `first` on; all that follow, if they are too short

 private:
  std::vector<double> starts_{0};  // and the end of the last
  float gap_ = 0;
};

}  // namespace pelm
