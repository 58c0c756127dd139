#pragma once

#include <map>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/object.h"

namespace pelm {

/// Where the fighters of each side stand. Scripts fill it before a battle.
///
/// A side's places are numbered row by row: with two in a row, 1 and 2 are in front and 3 and 4 behind them. To ask for a
/// place that was never set throws std::out_of_range.
class OrmunBattleFormation : public engine::SharedObject {
 public:
  static OrmunBattleFormation& Instance();

  void SetFormationSize(int rows, int columns, float distance);  // throws std::invalid_argument
  void SetFormationPos(int force, int slot, float x, float y, float z);

  engine::Vector3 GetColumnFrontPos(int force, int slot) const;  // the first place of the slot's row
  engine::Vector3 GetRowCenter(int force, int slot) const;
  engine::Vector3 GetFormationCenterPos(int force) const;  // zero for a side that isn't there
  std::vector<int> GetSameRowIds(int slot) const;
  std::vector<int> GetSameColIds(int slot) const;

  float DefaultDis = 0;  // at which fighters meet
  int PlayerForce = 0;   // the player's side
  engine::Vector3 SceneCenter{0, 0, 0};

  static void Describe(engine::TypeOf<OrmunBattleFormation>& type);

 private:
  struct ColumnRow {
    int column, row;
  };
  ColumnRow SlotToColumnRow(int slot) const;
  int ColumnRowToSlot(ColumnRow place) const { return (place.row - 1) * columns_ + place.column; }

  using Column = std::map<int, engine::Vector3>;   // places by row
  std::map<int, std::map<int, Column>> by_force_;  // columns by their number, for each side
  int rows_ = 2, columns_ = 2;
};

}  // namespace pelm
