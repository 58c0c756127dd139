#pragma once

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "ui/item_template.h"

namespace engine {
class GridLayout;
}

namespace pelm {

/// Fills its object with copies of a template, one for each item of a list. A script fills each copy.
class PrefabHelper : public engine::Behaviour {
 public:
  ItemTemplate prefabObj;

  engine::Callable onInitializeItemLua;  // (item, index from 0, param), with the table of SetSelf before them
  void SetSelf(engine::Table table) { self_ = std::move(table); }

  bool hasGrid = false;              // the object gets as long as its row or column
  engine::GridLayout* Grid() const;  // null if it has none

  /// Shows so many items. Those that are too many stay hidden for later.
  void CheckAndCreateObjs(int count, int param);
  void UpdateItem(int index);   // fills it again; throws std::out_of_range if there never was such an item
  void ResetObjPos(int count);  // brings the first ones back to where new ones stand

  static void Describe(engine::TypeOf<PrefabHelper>& type);

 private:
  void FitGrid(int count);
  engine::SceneObject& AddItem();

  engine::Table self_;
  int param_ = 0;
};

}  // namespace pelm
