#pragma once

#include <string>

namespace bench {

/// What a benchmark may take, as a multiple of another one that is measured in the same run:
///
///     static const bench::Bound kCopying("CopyingATemplate", 5, "BuildingByHand");
///
/// Time is that of the processor, or real time for those that use it. `tools/bench` fails where one isn't kept.
class Bound {
 public:
  Bound(std::string name, double times, std::string other);
};

}  // namespace bench
