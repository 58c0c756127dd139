/*
 * Picks the names that contain the wanted one, lie within it or are few edits away, all compared
 * in small letters. The set sorts them by distance and then by name, and drops duplicates. The
 * first four make up the text.
 */
#include "engine/base/nearest.h"

#include <algorithm>
#include <numeric>
#include <ranges>
#include <set>
#include <utility>

#include "engine/base/text.h"

namespace engine {

/// How many letters have to be put in, left out or changed to make one of the other.
static size_t Distance(std::string_view a, std::string_view b) {
  // One row of the edit table is enough: row[j] is the distance between the letters of a read so
  // far and the first j of b.
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), size_t{0});
  for (size_t i = 0; i < a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i + 1);
    for (size_t j = 0; j < b.size(); ++j) {
      size_t changed = diagonal + (a[i] != b[j]);
      diagonal = row[j + 1];
      row[j + 1] = std::min({changed, row[j] + 1, row[j + 1] + 1});
    }
  }
  return row.back();
}

std::string Nearest(std::string_view name, const std::vector<std::string>& names) {
  const std::string wanted = Lower(name);
  std::set<std::pair<size_t, std::string>> alike;
  for (const std::string& other : names) {
    const std::string known = Lower(other);
    const size_t distance = Distance(wanted, known);
    const bool is_part = known.find(wanted) != known.npos || (!known.empty() && wanted.find(known) != wanted.npos);
    // Edits may reach half the length of the longer name: "colr" and "color" are 1 apart, and 2 *
    // 1 <= 5.
    if (is_part || 2 * distance <= std::max(wanted.size(), known.size())) alike.emplace(distance, other);
  }
  std::string text;
  for (const auto& [distance, other] : alike | std::views::take(4)) {
    text += (text.empty() ? "; nearest: \"" : "\", \"") + other;
  }
  return text.empty() ? text : text + '"';
}

}  // namespace engine
