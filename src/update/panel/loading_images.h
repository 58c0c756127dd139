#pragma once

#include <optional>
#include <string>
#include <vector>

namespace pelm {

/// In which order the pictures of the update panel follow each other, by their places in a list. Their names end with a
/// number, "harbour_2": 0 is only shown first, 1 begins the round, and the others come as they are listed.
struct LoadingImageOrder {
  std::optional<size_t> first;
  std::vector<size_t> round;
};
LoadingImageOrder OrderLoadingImages(const std::vector<std::string>& names);

}  // namespace pelm
