#pragma once

#include <vector>

#include "engine/object/behaviour.h"
#include "engine/ui/area.h"
#include "engine/ui/layout/layout_element.h"

namespace engine {

/// Sizes or places areas by what is in them. It is applied only after a change, along one axis and then the other.
class LayoutRule : public Behaviour {
 public:
  /// What the content of its object needs, as far as the rule knows.
  virtual Wish WishFor(Axis /*axis*/) const { return {}; }

 protected:
  friend class Layout;
  virtual void SizeArea(Axis /*axis*/) {}       // that of its own object
  virtual void PlaceChildren(Axis /*axis*/) {}  // those directly below

  Area& area() const;
  void Relayout();
  template <class T>
  void Change(T& setting, T value) {
    if (setting == value) return;
    setting = value;
    Relayout();
  }

  void TurnedOn() override;
  void TurnedOff() override;
};

/// Gives the children of its object their places.
class LayoutGroup : public LayoutRule {
 public:
  Vector4 Padding() const { return padding_; }  // left, bottom, right, top
  void SetPadding(Vector4 padding) { Change(padding_, padding); }
  /// Where children stand in room that is left over: (0, 0) is the lower left, (1, 1) the upper right.
  Vector2 Align() const { return align_; }
  void SetAlign(Vector2 align) { Change(align_, align); }

  static void Describe(TypeOf<LayoutGroup>& type);

 protected:
  std::vector<Area*> Laid() const;  // the active children but for those that ignore the layout
  float PaddingOn(Axis axis) const { return axis == kHorizontal ? padding_.x + padding_.z : padding_.y + padding_.w; }
  /// The distance from the left or upper edge at which content of this length starts.
  float StartOf(Axis axis, float length) const;
  /// Counts from the left or upper edge.
  static void Place(Area& child, Axis axis, float start, float length);

 private:
  Vector4 padding_{0, 0, 0, 0};
  Vector2 align_{0, 1};
};

}  // namespace engine
