/*
 * Converts slot numbers to columns and rows, and stores and averages the places set for each side.
 * Scripts reach one shared instance through the static calls in Describe. The grid size has to
 * come first, because SetFormationPos uses columns_ to file a place, and a later SetFormationSize
 * neither moves nor erases what is already filed. Slots, columns and rows count from 1.
 */
#include "battle/ormun_battle_formation.h"

#include <algorithm>
#include <stdexcept>

#include "config/visit.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Vector3;

OrmunBattleFormation& OrmunBattleFormation::Instance() { return OfVisit<OrmunBattleFormation>(); }

void OrmunBattleFormation::SetFormationSize(int rows, int columns, float distance) {
  // There must be at least one column, since SlotToColumnRow divides by columns_. When this
  // throws, the old size stays in force.
  if (std::min(rows, columns) < 1 || std::max(rows, columns) > 1000)
    throw std::invalid_argument("a formation has from 1 to 1000 rows, and as many columns");
  rows_ = rows;
  columns_ = columns;
  DefaultDis = distance;
}

// With two columns, slot 3 has remainder 1, so column 1, and row 3 / 2 + 1 = 2. Slot 4 has
// remainder 0, which stands for the last column, and row 4 / 2 + 0 = 2.
OrmunBattleFormation::ColumnRow OrmunBattleFormation::SlotToColumnRow(int slot) const {
  const int column = slot % columns_;
  return {column == 0 ? columns_ : column, slot / columns_ + (column > 0)};
}

void OrmunBattleFormation::SetFormationPos(int force, int slot, float x, float y, float z) {
  const auto [column, row] = SlotToColumnRow(slot);
  by_force_[force][column][row] = {x, y, z};
}

Vector3 OrmunBattleFormation::GetColumnFrontPos(int force, int slot) const {
  return by_force_.at(force).at(1).at(SlotToColumnRow(slot).row);
}

// Expects the row to be filled in all columns_ columns; a stored column without it makes at()
// throw.
Vector3 OrmunBattleFormation::GetRowCenter(int force, int slot) const {
  const int row = SlotToColumnRow(slot).row;
  Vector3 sum = engine::kZero;
  for (const auto& [number, column] : by_force_.at(force)) sum += column.at(row);
  return sum / static_cast<float>(columns_);
}

// Averages only places that were set, so gaps in the grid don't count. The count can't be 0 after
// the lookup, because SetFormationPos creates a side together with its first place.
Vector3 OrmunBattleFormation::GetFormationCenterPos(int force) const {
  const auto columns = by_force_.find(force);
  if (columns == by_force_.end()) return engine::kZero;
  Vector3 sum = engine::kZero;
  float count = 0;
  for (const auto& [number, column] : columns->second) {
    for (const auto& [row, position] : column) {
      sum += position;
      ++count;
    }
  }
  return sum / count;
}

// Works from the grid size alone, so the result includes the slot itself and slots with no place
// set. With two columns, slot 3 is in row 2 and gives 3 and 4.
std::vector<int> OrmunBattleFormation::GetSameRowIds(int slot) const {
  std::vector<int> slots;
  const int row = SlotToColumnRow(slot).row;
  for (int column = 1; column <= columns_; ++column) slots.push_back(ColumnRowToSlot({column, row}));
  return slots;
}

// With two rows of two, slot 3 is in column 1 and gives 1 and 3.
std::vector<int> OrmunBattleFormation::GetSameColIds(int slot) const {
  std::vector<int> slots;
  const int column = SlotToColumnRow(slot).column;
  for (int row = 1; row <= rows_; ++row) slots.push_back(ColumnRowToSlot({column, row}));
  return slots;
}

// ---- Scripts see one for the whole game.

void OrmunBattleFormation::Describe(engine::TypeOf<OrmunBattleFormation>& type) {
  type.ForScripts()
      .Constructor<>()
      .Static("SetFormationSize",
              [](int rows, int columns, float distance) { Instance().SetFormationSize(rows, columns, distance); })
      .Static("SetFormationPos", [](int force, int slot, float x, float y,
                                    float z) { Instance().SetFormationPos(force, slot, x, y, z); })
      .Static("SetPlayerForce", [](int force) { Instance().PlayerForce = force; })
      .Static("SetSceneCenter", [](float x, float y, float z) { Instance().SceneCenter = {x, y, z}; })
      .Static("GetColumnFrontPos", [](int force, int slot) { return Instance().GetColumnFrontPos(force, slot); })
      .Static("GetRowCenter", [](int force, int slot) { return Instance().GetRowCenter(force, slot); })
      .Static("GetFormationCenterPos", [](int force) { return Instance().GetFormationCenterPos(force); })
      .Static("GetSameRowIds", [](int slot) { return Instance().GetSameRowIds(slot); })
      .Static("GetSameColIds", [](int slot) { return Instance().GetSameColIds(slot); })
      .StaticProperty("PlayerForce", [] { return Instance().PlayerForce; })
      .StaticProperty("DefaultDis", [] { return Instance().DefaultDis; });
}

}  // namespace pelm
