#pragma once

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/direction.h"

namespace engine {

/// A value that is set by pulling a handle, or shown by a bar.
class Slider : public Control, public DragHandler {
 public:
  float Value() const { return value_; }
  void SetValue(float value);  // as if the player did
  ComponentEvent<float> on_changed;

  float Min() const { return min_; }
  float Max() const { return max_; }
  bool IsWhole() const { return is_whole_; }  // takes whole numbers only
  void SetMin(float min);
  void SetMax(float max);
  void SetWhole(bool whole);

  // ---- What shows the value. Both lie in a track that gives them room.
  Ref<Area> Fill() const { return fill_; }  // goes from the start to the value
  Ref<Area> Handle() const { return handle_; }
  Direction GetDirection() const { return direction_; }
  void SetFill(Ref<Area> fill);
  void SetHandle(Ref<Area> handle);
  void SetDirection(Direction direction);

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

  static void Describe(TypeOf<Slider>& type);

 private:
  void TurnedOn() override;
  const Area* Track() const;
  float Part() const;  // 0 to 1
  float Allowed(float value) const;
  void Show();

  float value_ = 0, min_ = 0, max_ = 1;
  bool is_whole_ = false;
  Ref<Area> fill_, handle_;
  Direction direction_ = Direction::Right;
  float grip_ = 0;  // from the value to the finger that holds the handle
};

}  // namespace engine
