#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace pelm {

/// The first numbers of a version: {1, 2} of "1.2.10". Versions compare as these lists do. None, with a line in the
/// log, if one of them is no number.
std::optional<std::vector<int>> ReadVersion(std::string_view version, size_t count);

}  // namespace pelm
