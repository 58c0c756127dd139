#pragma once

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "ui/item_template.h"
#include "ui/scroll/snap.h"

namespace engine {
class ScrollView;
}

namespace pelm {

/// Lets a scroll view come to rest with one of its items on an anchor, such as a mark in its middle.
class ScrollViewLayout : public engine::Behaviour,
                         public engine::BeginDragHandler,
                         public engine::DragHandler,
                         public engine::EndDragHandler,
                         public engine::PointerLostHandler {
 public:
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<engine::SceneObject> anchorObject;
  bool CanLerp = false;
  LerpType lerpType = LerpType::Grid;
  int anchorIndex = 0;                             // of the item that it goes to; -1 without items
  int currentSelectIndex = 0;                      // for scripts
  int getClosestIndex() const;                     // of the item nearest to the anchor now
  void LerpToIndex(int index);                     // at once
  engine::Callable startDragFunc, onDraggingFunc;  // the second is for scripts, nobody calls it
  void SetRefreshFunc(engine::Callable function) { refresh_ = std::move(function); }  // when an item has arrived

  // ---- Items that scripts add. The function gets the item.
  ItemTemplate itemPrefab;
  engine::Ref<engine::SceneObject> LayoutParent;
  void Create(const engine::Callable& fill);  // behind the others
  /// Before the others. A moment later the item of the last LerpToIndex is on the anchor again.
  void CreateWithGameobject(engine::SceneObject& original, const engine::Callable& fill);
  engine::Routine Reposition();
  engine::Callable RepositionForScripts();  // begins when it is called

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& /*event*/) override {}
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerLost(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<ScrollViewLayout>& type);

 private:
  void OnStart() override;
  void LateUpdate() override;
  void LetGo();
  engine::SceneObject* Content() const;
  void AddItem(const ItemTemplate& original, const engine::Callable& fill, bool is_first);

  engine::Callable refresh_;
  int target_index_ = 0;
  bool is_dragging_ = false, may_snap_ = false;
  engine::Vector3 last_position_{0, 0, 0};
};

/// Bends a row of items: the farther an item is from the anchor, the smaller it is and the lower it stands.
class BottomScrollViewLayout : public engine::Behaviour {
 public:
  engine::Ref<engine::ScrollView> scrollRect;
  engine::Ref<engine::SceneObject> anchorObject;

  static void Describe(engine::TypeOf<BottomScrollViewLayout>& type);

 private:
  void OnStart() override;
  void Update() override;

  std::vector<float> depths_;  // of the items, at first
};

}  // namespace pelm
