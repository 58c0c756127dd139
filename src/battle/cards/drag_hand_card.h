#pragma once

#include <functional>
#include <optional>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "engine/type/callable.h"

namespace engine {
class ScrollView;
}

namespace pelm {

/// A card that can be taken out of the hand: a copy follows the finger. A drag in another direction moves the list that
/// it lies in.
class DragHandCard : public engine::Behaviour,
                     public engine::BeginDragHandler,
                     public engine::DragHandler,
                     public engine::EndDragHandler,
                     public engine::PointerLostHandler {
 public:
  // ---- How it is taken.
  bool isDragX = true, isDragY = true;  // in which directions
  float minDragOffset = 1;              // pixels in such a direction after which it is taken
  float maxConstraintOffset = 2;        // it is never taken after so many pixels in another one
  bool hasScroll = false;               // other drags belong to the ScrollView three objects above
  bool isSelf = false;                  // the card itself follows the finger, and is gone at the end
  float timeDelay = 0.5f;               // kept for scripts
  void SetParent(engine::SceneObject* parent) { parent_ = parent; }  // below which it is while it is dragged

  // ---- Callbacks.
  int DragParam = 0, DropParam = 0;                 // say which card it is
  engine::Callable DragBeginFun;                    // (DragParam, DropParam, object)
  engine::Callable OnDragStay;                      // (DragParam, DropParam), with every move
  engine::Callable DragEndFun;                      // (DragParam, DropParam)
  engine::Ref<engine::SceneObject> m_DraggingIcon;  // what follows the finger

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerLost(engine::PointerEvent& event) override;  // the card is back in the hand, without a callback

  // Nothing happens here, but scripts may call them as they do with other cards.
  void OnEnable() override {}
  void OnPointerDown(engine::PointerEvent& /*event*/) {}
  void OnPointerUp(engine::PointerEvent& /*event*/) {}

  static void Describe(engine::TypeOf<DragHandCard>& type);

 private:
  void OnDestroy() override;
  bool IsTakenAt(engine::Vector2 pixel) const;
  void Take(const engine::PointerEvent& event);
  void Follow(const engine::PointerEvent& event);
  engine::ScrollView* List() const;  // that other drags move; null without one

  engine::Ref<engine::SceneObject> parent_;
  std::function<void()> put_back_;        // the card itself, if it was taken
  std::optional<engine::Vector2> start_;  // of the drag
  bool is_taken_ = false;
};

/// Where cards can be dropped. It tells with the numbers of the card.
class DropHandCard : public engine::Behaviour,
                     public engine::DropHandler,
                     public engine::PointerEnterHandler,
                     public engine::PointerExitHandler {
 public:
  engine::Callable GetDropFun, OnPointerEnterFun, OnPointerExitFun;
  engine::Ref<engine::SceneObject> receivingObject;  // shines while a card is over it

  // Kept for scripts.
  int DropParam = 0;
  int OnPointerEnterParam1 = 0, OnPointerEnterParam2 = 0, OnPointerExitParam1 = 0, OnPointerExitParam2 = 0;

  void OnEnable() override;
  void OnDrop(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<DropHandCard>& type);

 private:
  void Shine(bool on);
};

/// Says which object shows that a card is chosen.
class HighLightHelper : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> highlight_obj;
  static void Describe(engine::TypeOf<HighLightHelper>& type);
};

/// Marks the items of a bag that can be chosen for sale.
class BackPackItemSaleSelect : public engine::Component {
 public:
  static void Describe(engine::TypeOf<BackPackItemSaleSelect>& type);
};

}  // namespace pelm
