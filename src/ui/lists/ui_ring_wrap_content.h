#pragma once

#include <functional>
#include <optional>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "render/geometry/angle_bounds.h"
#include "ui/item_template.h"
#include "ui/lists/parts/held_items.h"
#include "ui/lists/parts/live_items.h"

namespace engine {
class Area;
}

namespace pelm {

enum class RingDirection { clockwise, contraclockwise };
enum class RingShowType { Normal, Loop };

/// A list on a circle, which the finger turns. All angles are degrees, and grow against the way of a clock.
class UIRingWrapContent : public engine::Behaviour,
                          public engine::BeginDragHandler,
                          public engine::DragHandler,
                          public engine::EndDragHandler,
                          public engine::PointerLostHandler {
 public:
  UIRingWrapContent();

  engine::Ref<engine::Area> m_Content;   // turns about its own place, with the items around it
  engine::Ref<engine::Area> m_Viewport;  // on which the finger is measured; without one, the list's own area
  ItemTemplate m_ItemPrefab;

  float m_Radius = 10;
  float m_ItemRadius = 10;                             // for scripts, as is the next but two
  float m_StartAngle = 0;                              // of the first item
  float m_StartOffsetAngle = 0, m_EndOffsetAngle = 0;  // turn all items; keep the last one away from the end
  float m_OneItemAngle = 0, m_ItemOffsetAngle = 0;     // an item's own angle, and the gap behind it
  int m_ViewItemNum = 4;                               // items that have room in view
  float m_Elasticity = 0.1f;                           // seconds that the ring is behind the finger
  bool m_Inertia = true;
  void SetDirection(int direction) { direction_ = RingDirection(direction); }
  void SetShowType(int type) { show_type_ = RingShowType(type); }  // Loop never turns back at its ends

  /// Is told which item to fill for which index. A script's onInitializeItemLua is called after it, and always gets
  /// onInitializeItemLuaSelf first.
  std::function<void(engine::SceneObject& item, int index)> onInitializeItem;
  engine::Callable onInitializeItemLua;
  engine::Table onInitializeItemLuaSelf;

  void InitItem(int count);
  void ReCreateAll();  // the same again
  void AddItem();
  void DelItem(int index);
  void RemoveItem(int index);  // leaves a gap at the end until the next of these calls
  void ClearItems();
  void UpdateItemData(int number, engine::Callable fill);  // from 1 on; without `fill` the script's own

  void UpdateItemPostion();  // after a turn
  void SetDirtyCaching();    // after a change of the angles

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerLost(engine::PointerEvent& /*event*/) override { is_dragging_ = false; }

  static void Describe(engine::TypeOf<UIRingWrapContent>& type);

 private:
  void LateUpdate() override;
  void OnDestroy() override;

  void MeasureArcs();
  void KeepInView();
  void LayOut(int first);
  float Step() const { return m_OneItemAngle + m_ItemOffsetAngle; }
  int FirstIndex() const;
  engine::Vector3 PlaceOf(int index) const;
  std::optional<float> AngleUnder(engine::Vector2 pixel, const engine::Camera* camera) const;

  RingDirection direction_ = RingDirection::clockwise;
  RingShowType show_type_ = RingShowType::Normal;
  int count_ = 0, there_ = 0;  // items that were asked for, and those that there are
  LiveItems items_;
  HeldItems held_{[](engine::SceneObject& item) { item.DestroyNow(); }};

  float angle_ = 0, applied_angle_ = 0, target_angle_ = 0, velocity_ = 0;
  std::optional<AngleBounds> view_arc_, content_arc_;
  bool is_dragging_ = false;
  float angle_at_start_ = 0, finger_at_start_ = 0;  // of the drag
};

}  // namespace pelm
