#pragma once

#include <functional>
#include <string>

#include "engine/event/event.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "ui/item_template.h"
#include "ui/lists/parts/live_items.h"
#include "ui/scroll/snap.h"

namespace engine {
class Area;
class ScrollView;
}  // namespace engine

namespace pelm {

/// What lists have in common that live in a scroll view: items come and go as it scrolls, a script hears when a finger
/// comes down and when the content rests again, and the nearest item can snap to where the content was at first.
class SnappingList : public engine::Behaviour {
 public:
  engine::Ref<engine::ScrollView> scrollRect;
  engine::Ref<engine::Area> content;  // of the scroll view; its pivot and anchors are at the upper left
  ItemTemplate goItemPrefab;

  engine::Callable onInitializeItemLua;                                  // fills an item
  void AddInitFunction(engine::Table self) { self_ = std::move(self); }  // comes first in its calls

  // A press anywhere on the screen, with one finger; and the first rest after it.
  std::function<void()> onBeginDrag, onStop;
  engine::Callable onBeginDragLua, onStopLua;

  bool CanLerp = false;  // items snap
  LerpType lerpType = LerpType::Grid;
  int GetCurrentLerpIndex() const;  // the place of the nearest item among the content's children; -1 if there is none

  static void Describe(engine::TypeOf<SnappingList>& type);

 protected:
  /// Lays out again after the view has scrolled.
  virtual void Scrolled() = 0;
  virtual void TellStop() = 0;

  /// From now on the list hears when the view scrolls, and nobody else does.
  void FollowView();
  /// Whether all parts are there. Otherwise the log says which are.
  bool HasParts(const std::string& class_name, const ItemTemplate* header = nullptr) const;

  void OnStart() override;
  void Update() override;
  void LateUpdate() override;
  void OnDestroy() override;

  LiveItems items_;
  engine::Table self_;

 private:
  engine::Subscription scrolling_;
  engine::Vector3 snap_to_{0, 0, 0}, last_position_{0, 0, 0};  // of the content in the world
  bool is_pressed_ = false;
  bool tells_rest_ = false;  // the next time
};

}  // namespace pelm
