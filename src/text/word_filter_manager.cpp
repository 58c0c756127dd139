/*
 * Checks and masks texts against two tables that Initialize loads. Words go into a FastFilter for
 * HasFilterWord and Filter, code ranges into a list for HasNontext, and texts are compared in
 * UTF-16 units. Before Initialize, nothing counts as forbidden. An error in a table is thrown up
 * to Initialize, which logs it and returns false.
 */
#include "text/word_filter_manager.h"

#include <algorithm>
#include <charconv>

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/visit.h"
#include "engine/base/log.h"
#include "text/utf16.h"

namespace pelm {

WordFilterManager& WordFilterManager::Instance() { return OfVisit<WordFilterManager>(); }

static ConfigTable LoadTable(const std::string& path) {
  const auto file = ResourceManager::LoadConfigBytes(path);
  if (!file) throw std::runtime_error("there is no table " + path);
  return JsonManager::ParseConfigRows(*file);
}

static uint32_t ReadHex(const ConfigRow& row, const char* column) {
  if (!row.Contains(column)) return 0;
  std::string_view text = row.GetText(column);
  // std::from_chars takes no 0x prefix.
  if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
  uint32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
  // The whole text must be digits: "4E00" gives 0x4E00, "4E0G" throws.
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) {
    throw engine::BadValue("\"" + row.GetText(column) + "\" is no hexadecimal number of 32 bits");
  }
  return number;
}

bool WordFilterManager::Initialize() try {
  // Replaces the old filter before loading, so a failure leaves just the words added so far.
  filter_ = std::make_unique<FastFilter>();
  ConfigTable words = LoadTable("normal/BadWords");
  for (const ConfigRow& row : words) filter_->AddKey(ToUtf16(row.GetText("string")));

  ConfigTable ranges = LoadTable("normal/CodeRanges");
  ranges_ = std::make_unique<std::vector<CodeRange>>();
  for (const ConfigRow& row : ranges) ranges_->push_back({ReadHex(row, "from"), ReadHex(row, "to")});
  return true;
} catch (const std::exception& error) {
  engine::The<engine::Log>().Error(error.what());
  return false;
}

bool WordFilterManager::HasFilterWord(const std::string& text) const {
  return filter_ && filter_->HasBadWord(ToUtf16(text));
}

std::string WordFilterManager::Filter(const std::string& text, const std::string& mask) const {
  const std::u16string units = ToUtf16(text), cover = ToUtf16(mask);
  // The text goes back untouched, without a round trip through UTF-16 that would change malformed
  // bytes.
  if (!filter_ || cover.empty() || !filter_->HasBadWord(units)) return text;
  return ToUtf8(filter_->Replace(units, cover[0]));
}

bool WordFilterManager::HasNontext(const std::string& text) const {
  if (!ranges_) return false;
  // Both ends belong to a range. A character above U+FFFF is two units, and each needs a range.
  return !std::ranges::all_of(ToUtf16(text), [&](char16_t unit) {
    return std::ranges::any_of(*ranges_, [&](CodeRange range) { return range.from <= unit && unit <= range.to; });
  });
}

}  // namespace pelm
