#pragma once

#include <vector>

#include "engine/draw/region.h"

namespace engine {

/// A short list of parts of a picture. Those that cover little more together than apart become one.
class Regions {
 public:
  void Add(Region region);

  bool IsEmpty() const { return parts_.empty(); }
  auto begin() const { return parts_.begin(); }
  auto end() const { return parts_.end(); }

 private:
  std::vector<Region> parts_;
};

}  // namespace engine
