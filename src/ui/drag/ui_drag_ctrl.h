#pragma once

#include <optional>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/value.h"

namespace engine {
class Area;
}

namespace pelm {

/// A part of the interface that follows the finger, and tells scripts what it is over. It stays where it is let go.
class UIDragCtrl : public engine::Behaviour,
                   public engine::BeginDragHandler,
                   public engine::DragHandler,
                   public engine::EndDragHandler,
                   public engine::PointerLostHandler {
 public:
  /// Of a place in the world, or of the interface: a Collider2D.
  bool UseUICamera = false;
  uint32_t SweepLayer = 0;             // the layers of what counts, a bit for each
  engine::Ref<engine::Area> Viewport;  // on which the finger is measured; without one, the interface's canvas
  engine::Camera* RayCamera() const;

  // Each gets FstParam first.
  engine::Callable OnDragBegin, OnDragEnd;
  engine::Callable OnSweepObject;  // (object): it is over another one, or over none any more
  engine::Value FstParam;
  engine::Vector2 BeginPosition{0, 0};  // from its anchors, when the latest drag began

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  void OnPointerLost(engine::PointerEvent& /*event*/) override { swept_ = nullptr; }

  static void Describe(engine::TypeOf<UIDragCtrl>& type);

 private:
  void OnCreate() override;
  std::optional<engine::Vector2> OnViewport(const engine::PointerEvent& event) const;
  engine::SceneObject* Under(engine::Vector2 pixel) const;

  engine::Vector2 finger_at_start_{0, 0};
  engine::Ref<engine::SceneObject> swept_;
};

}  // namespace pelm
