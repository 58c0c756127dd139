/*
 * Finds the row of a config table whose id lies in a half-open range, starting from a remembered
 * index.
 */
#include "game/developer/id_picker.h"

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/log/debug_log.h"

namespace pelm {

int IdPicker::Pick(const std::string& table, int from, int end) {
  // Parsed once and then kept, so a picker serves one table.
  if (!table_) {
    if (const auto file = ResourceManager::LoadConfigBytes(table)) table_ = JsonManager::Parse2Table(*file);
  }
  // Both loops need ascending ids. With 50, 101, 102, 10000 and the range 101 to 10000, index 0
  // moves on to 101, and index 3 goes back to 102.
  const int count = table_ ? table_->Count() : 0;
  while (index_ < count && table_->GetId(index_) < from) ++index_;
  if (index_ >= count) DebugLog::LogErrorFormat("LoadTamerCofig Error:_index {0} out of range({1})!", index_, count);
  index_ = std::min(index_, std::max(0, count - 1));
  while (index_ > 0 && table_->GetId(index_) >= end) --index_;
  const int id = table_ ? table_->GetId(index_) : 0;
  // With no id in the range the loops stop beside it, hence this last test.
  return from <= id && id < end ? id : 0;
}

}  // namespace pelm
