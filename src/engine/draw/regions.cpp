/*
 * Keeps a list of at most eight regions by joining a new one with its nearest neighbours where
 * little is wasted.
 */
#include "engine/draw/regions.h"

#include <cstdint>

namespace engine {

static int64_t Area(const Region& region) { return int64_t{region.Width()} * region.Height(); }

/// How much is painted for nothing if both become one.
static int64_t Waste(const Region& a, const Region& b) { return Area(a.With(b)) - Area(a) - Area(b); }

void Regions::Add(Region region) {
  constexpr size_t kMost = 8;
  constexpr int64_t kLittle = 64 * 64;
  if (region.IsEmpty()) return;
  while (!parts_.empty()) {
    auto waste = [&](const Region& part) { return Waste(part, region); };
    auto nearest = std::ranges::min_element(parts_, {}, waste);
    // For a new region of 80 by 80, up to 4096 + 800 wasted pixels are accepted. With eight parts
    // the nearest is joined at any cost, and the grown region is then tried against the rest.
    if (waste(*nearest) > kLittle + Area(region) / 8 && parts_.size() < kMost) break;
    region = region.With(*nearest);
    parts_.erase(nearest);
  }
  parts_.push_back(region);
}

}  // namespace engine
