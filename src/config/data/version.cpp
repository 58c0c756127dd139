/*
 * Compares dotted version texts number by number up to a given count. CompareVersions says which
 * one is newer and throws on a part that is no number, AreVersionsComparable checks beforehand
 * without throwing, and AreVersionsInOrder wraps the comparison so that such an exception ends as
 * false.
 */
#include "config/data/version.h"

#include "engine/base/log.h"
#include "engine/base/number_text.h"
#include "engine/type/type.h"

namespace pelm {

static int NumberOf(std::string_view part) {
  const auto number = engine::ParseInteger(part);
  if (!number) throw engine::BadValue("\"" + std::string(part) + "\" is no part of a version");
  return *number;
}

static int Sign(auto a, auto b) { return (a > b) - (a < b); }

// Parts behind the first difference are not parsed: "1.x" against "2.y" gives -1 and doesn't
// throw.
int CompareVersions(std::string_view a, std::string_view b, int count) {
  const auto of_a = engine::Split(a, '.'), of_b = engine::Split(b, '.');
  for (size_t i = 0; static_cast<int>(i) < count; ++i) {
    if (i >= of_a.size() || i >= of_b.size()) return Sign(of_a.size(), of_b.size());
    if (const int sign = Sign(NumberOf(of_a[i]), NumberOf(of_b[i]))) return sign;
  }
  return 0;
}

bool AreVersionsComparable(std::string_view a, std::string_view b, int count) {
  const auto of_a = engine::Split(a, '.'), of_b = engine::Split(b, '.');
  for (size_t i = 0; static_cast<int>(i) < count; ++i) {
    const auto mine = i < of_a.size() ? engine::ParseInteger(of_a[i]) : std::nullopt;
    const auto theirs = i < of_b.size() ? engine::ParseInteger(of_b[i]) : std::nullopt;
    // Either a part is unreadable or the two numbers differ; only the second case is an answer, so
    // only it gives true.
    if (!mine || !theirs || *mine != *theirs) return mine && theirs;
  }
  return true;
}

bool AreVersionsInOrder(std::string_view older, std::string_view newer, int count) {
  bool are_in_order = false;
  engine::Guard("Versions can't be compared", [&] { are_in_order = CompareVersions(older, newer, count) <= 0; });
  return are_in_order;
}

}  // namespace pelm
