#pragma once

#include "engine/object/component.h"
#include "engine/ui/area.h"

namespace engine {

/// What an object asks of the layout around it, along one axis.
struct Wish {
  float min = 0, preferred = 0;
  float flexible = 0;  // its share of room that is left over
};
/// What its LayoutElement says, and else its layout group or graphic.
Wish WishOf(const Area& area, Axis axis);

/// Overrides what an object asks of the layout around it. A negative number leaves that to its content.
class LayoutElement : public Component {
 public:
  Vector2 Min() const { return min_; }
  Vector2 Preferred() const { return preferred_; }
  Vector2 Flexible() const { return flexible_; }
  bool IgnoresLayout() const { return ignores_layout_; }
  void SetMin(Vector2 min);
  void SetPreferred(Vector2 preferred);
  void SetFlexible(Vector2 flexible);
  void SetIgnoresLayout(bool ignores);

  static void Describe(TypeOf<LayoutElement>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
  void Relayout();

  Vector2 min_{-1, -1}, preferred_{-1, -1}, flexible_{-1, -1};
  bool ignores_layout_ = false;
};

}  // namespace engine
