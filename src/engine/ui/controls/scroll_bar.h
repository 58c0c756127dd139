#pragma once

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/direction.h"

namespace engine {

/// Shows which part of something long is in view, and moves it.
class ScrollBar : public Control, public DragHandler {
 public:
  float Value() const { return value_; }  // 0 to 1
  void SetValue(float value);             // as if the player did
  float Size() const { return size_; }    // of the part in view, 0 to 1
  void SetSize(float size);
  ComponentEvent<float> on_changed;

  Ref<Area> Handle() const { return handle_; }  // lies in a track that gives it room
  void SetHandle(Ref<Area> handle);
  Direction GetDirection() const { return direction_; }
  void SetDirection(Direction direction);

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

  static void Describe(TypeOf<ScrollBar>& type);

 private:
  void TurnedOn() override;
  std::optional<float> PartUnderFinger(const PointerEvent& event) const;
  float Start() const { return value_ * (1 - size_); }  // of the handle, 0 to 1 on the track
  void Show();

  float value_ = 0, size_ = 0.2f;
  Ref<Area> handle_;
  Direction direction_ = Direction::Right;
  float grip_ = 0;  // from the start of the handle to the finger that holds it
};

}  // namespace engine
