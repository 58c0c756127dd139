/*
 * Reads the tables of numbered pictures and finds a picture by kind and number or by asset name.
 * Load empties everything and then calls Add once for each table, in a fixed order, because a
 * table's position in tables_ is its kind. Get checks each step of a lookup and throws, and Look
 * turns that into a log entry and null. What the lookups return points into the maps, so it
 * mustn't be kept beyond the next Clear or Load.
 */
#include "assets/ui_config.h"

#include <stdexcept>

#include "assets/resource_manager.h"
#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/log/script_stack.h"
#include "engine/base/log.h"
#include "engine/data/format.h"

namespace pelm {

UIConfig::Rows UIConfig::Read(std::string_view json) {
  Rows rows;
  for (const ConfigRow& row : JsonManager::ParseConfigRows(json))
    rows.push_back({row.GetInt("id"), row.GetText("ab_name"), row.GetText("asset_name")});
  return rows;
}

static std::optional<UIConfig::Rows> LoadRows(const std::string& name) {
  std::optional<UIConfig::Rows> rows;
  const auto file = ResourceManager::LoadConfigBytes(name);
  // An empty file counts as missing. rows is set only after Read has returned, so a table that
  // throws halfway leaves it empty.
  if (file && !file->empty())
    engine::Guard(name.c_str(), [&] { rows = UIConfig::Read(*file); });
  else
    engine::The<engine::Log>().Error("LoadUIConfigByName error,[" + name + "] Can't find !");
  return rows;
}

void UIConfig::Load() {
  Clear();
  // The order must match UIConfigTypeEnum: Head is 0, Icon 1, Skill 2 and UIOther 3.
  for (const char* name :
       {"client/ABFileConfigHead", "client/ABFileConfigIcon", "client/ABFileConfigSkill", "client/ABFileConfigUI"})
    Add(LoadRows(name));
  // Review comes last, so leaving it out shifts no other kind. Without it there are four tables,
  // and Get(4, id) fails at the second check.
  if (Client::IsReviewBuild) Add(LoadRows("client/ABFileConfigReview"));
}

const UIABConfigClass* UIConfig::Look(int kind, int id) const {
  try {
    return &Get(kind, id);
  } catch (const std::out_of_range& problem) {
    engine::The<engine::Log>().Error(problem.what());
    LogScriptStack();
    return nullptr;
  }
}

void UIConfig::Add(const std::optional<Rows>& rows) {
  // The place is made even for a table that couldn't be read; otherwise the later kinds would move
  // down by one.
  auto& table = tables_.emplace_back();
  if (!rows) return;
  table.emplace();
  for (const UIABConfigClass& row : *rows) {
    // emplace leaves an existing key alone, so the first row wins when a number or an asset name
    // occurs twice.
    table->emplace(row.ID, row);
    by_name_.emplace(row.AssetName, row);
  }
}

void UIConfig::Clear() {
  tables_.clear();
  by_name_.clear();
}

const UIABConfigClass& UIConfig::Get(int kind, int id) const {
  const auto fail = [](const char* problem, const auto&... details) {
    throw std::out_of_range(engine::Format(problem, details...));
  };
  const auto type = static_cast<UIConfigTypeEnum>(kind);
  if (kind < 0 || type >= UIConfigTypeEnum::Num)
    fail("GetUIConfig error: type [{0}] < UIConfigTypeEnum.Num[{1}]", type, UIConfigTypeEnum::Num);
  if (kind >= std::ssize(tables_))
    fail("GetUIConfig error: type [{0}] < configDicList.Count[{1}]", type, tables_.size());
  const auto& table = tables_[kind];
  if (!table) fail("configDicList[(int)type[{0}]] == null", type);
  const auto row = table->find(id);
  if (row == table->end()) fail("dic not ContainsKey type[{0}],id[{1}]", type, id);
  return row->second;
}

const UIABConfigClass* UIConfig::Find(const std::string& asset_name) const {
  const auto row = by_name_.find(asset_name);
  return row == by_name_.end() ? nullptr : &row->second;
}

}  // namespace pelm
