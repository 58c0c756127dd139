#pragma once

#include <string_view>

namespace pelm {

/// 1 if the first version is the newer one, -1 if it is the older one, else 0. Only so many of their first numbers
/// count: 1.2.10 is newer than 1.2.9, and 1.2 older than 1.2.0. Throws BadValue if one of these isn't a
/// number.
int CompareVersions(std::string_view a, std::string_view b, int count);

/// Whether so many of their first numbers tell which is the newer one. They don't if one is missing or mistyped, unless
/// a number before it decides.
bool AreVersionsComparable(std::string_view a, std::string_view b, int count);

/// Whether the second version is as new as the first, or newer. One that can't be read is in no order with any other,
/// and leaves a line in the log.
bool AreVersionsInOrder(std::string_view older, std::string_view newer, int count);

}  // namespace pelm
