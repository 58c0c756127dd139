#pragma once

#include <optional>

#include "engine/ui/area.h"
#include "ui/lists/parts/item_pool.h"
#include "ui/lists/parts/snapping_list.h"

namespace engine {
class GridLayout;
}

namespace pelm {

/// A list of any length whose items are all of one size, in rows, in columns or in a grid.
class UIWarpContent : public SnappingList {
 public:
  UIWarpContent();

  // ---- Where items lie
  enum class Arrangement { Horizontal, Vertical, Ignore };  // column by column, row by row, or all in one place
  Arrangement arrangement = Arrangement::Horizontal;
  int maxPerLine = 1;  // items in a row or column
  float cellWidth = 200, cellHeight = 200, cellWidthSpace = 0, cellHeightSpace = 0;
  int viewCount = 5;             // rows or columns that have items
  bool ChangeItemSize = false;   // items get the size of a cell
  bool notIndexingAuto = false;  // items needn't be in order among the content's children
  /// So few items don't scroll and are placed by the content's GridLayout, if it has one. The first Init decides it.
  int FixMaxCount = 5;
  engine::Vector3 getLocalPositionByIndex(int index) const;  // within the content

  // ---- What is in the list
  /// Is told which item to fill for which index. A script's onInitializeItemLua is called after it.
  std::function<void(engine::SceneObject& item, int index)> onInitializeItem;
  void Init(int count);  // begins anew
  void AddItem(int index);
  void DelItem(int index);
  void ClearItems();
  void UpdateItem(int index);  // if this one is in view, all that are get filled with the next frame
  void Refresh();              // fills all that are in view now

  // ---- What is in view
  int GetCurrentScrollPerLineIndex() const { return line_; }  // the first row or column
  void setUpdateRectItem(int line);                           // shows items as if that were the first
  void ResetPos();
  void SetItemInView(int index);

  // These take numbers from 1 on.
  int visibleCount = 1;        // items that are wholly in view
  float offsetForVisible = 0;  // that the last one is away from the end
  void AimAtFirstPos(int number);
  void AimAtCenterPos(int number);
  void AimAtEndPos(int number);
  void AimAtLastPos(int count, int number, engine::Vector2 offset);

  static void Describe(engine::TypeOf<UIWarpContent>& type);

 private:
  void OnCreate() override { Build(); }
  void Update() override;
  void LateUpdate() override;
  void OnDestroy() override;
  void Scrolled() override;
  void TellStop() override;

  engine::Axis Along() const { return arrangement == Arrangement::Vertical ? engine::kVertical : engine::kHorizontal; }
  float Cell() const { return Along() == engine::kVertical ? cellHeight : cellWidth; }
  float Space() const { return Along() == engine::kVertical ? cellHeightSpace : cellWidthSpace; }
  float Step() const { return Cell() + Space(); }
  int PerLine() const { return std::max(maxPerLine, 1); }
  float ScrolledBy() const;  // from the start
  void ScrollBy(float distance);
  int FirstLine() const;

  void Build();
  void FitContent();
  void ChooseGrid();
  engine::SceneObject* Lend(int index);
  void Place(engine::SceneObject& item, int index) const;
  void ChangedFrom(int index);
  void AimAt(int number, float distance);

  ItemPool pool_;
  std::optional<int> requested_;  // by Init, which may come before the list is active
  int count_ = 0, line_ = -1;
  bool needs_filling_ = true;
  engine::Ref<engine::GridLayout> grid_;
};

}  // namespace pelm
