#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/placement.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
class LayoutElement;
class LayoutRule;
class Mask;
class SceneObject;

enum Axis { kHorizontal, kVertical };  // also an index into a Vector2

/// The rectangle that a user-interface object takes within that of its parent.
///
/// The anchors are two points of the parent's rectangle, 0 to 1. Where they coincide the size is fixed; where they are
/// apart the rectangle stretches with its parent. Every change takes effect at once, also for what lies within.
class Area : public Component, private Placement {
 public:
  ~Area() override;

  static Area* Of(const Transform& object) { return static_cast<Area*>(Placement::Of(object)); }
  static Area& On(SceneObject& object);  // which gets one if it has none
  Area* Outer() const;                   // that of the parent, or null

  Vector2 AnchorMin() const { return anchor_min_; }
  Vector2 AnchorMax() const { return anchor_max_; }
  Vector2 Pivot() const { return pivot_; }  // where the object itself stands, 0 to 1 within the rectangle
  Vector2 AnchoredPosition() const { return anchored_position_; }  // of the pivot, from the same point of the anchors
  Vector2 SizeDelta() const { return size_delta_; }  // by how much it is larger than the anchors are apart
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot);
  void SetAnchoredPosition(Vector2 position);
  void SetSizeDelta(Vector2 delta);

  /// The same with the object's local z.
  Vector3 AnchoredPosition3D() const;
  void SetAnchoredPosition3D(Vector3 position);

  Vector2 OffsetMin() const { return anchored_position_ - size_delta_ * pivot_; }  // of the lower left corner
  Vector2 OffsetMax() const { return OffsetMin() + size_delta_; }
  void SetOffsets(Vector2 min, Vector2 max);

  Rect GetRect() const { return rect_; }  // in the object's own space
  Vector2 Size() const { return {rect_.width, rect_.height}; }
  float Width() const { return rect_.width; }
  float Height() const { return rect_.height; }
  void SetSize(Vector2 size);  // keeps the anchors
  enum class Edge { Left, Right, Top, Bottom };
  void SetInset(Edge edge, float inset, float size);  // anchors it to that edge of the parent

  /// Lower left, upper left, upper right, lower right; in the world.
  std::array<Vector3, 4> Corners() const;
  /// The smallest box around an object's area and the active ones below it, in the space of another object.
  static Rect Bounds(const SceneObject& of, const Transform& space);

  // The screen and the rectangle's plane, through the camera that shows it; without one the plane is the screen. No
  // point if the camera sees nothing of the plane there.
  std::optional<Vector3> WorldPoint(Vector2 pixel, const Camera* camera) const;
  std::optional<Vector2> LocalPoint(Vector2 pixel, const Camera* camera) const;
  bool Contains(Vector2 pixel, const Camera* camera) const;
  Rect OnScreen(const Camera* camera) const;  // the smallest box of pixels around it

  /// The components of its object that drawing and layout ask for all the time.
  struct Parts {
    Canvas* canvas = nullptr;  // also one that is switched off
    CanvasGroup* group = nullptr;
    Mask* mask = nullptr;
    Graphic* graphic = nullptr;
    LayoutElement* element = nullptr;
    std::vector<LayoutRule*> rules;
  };
  Parts parts;

  /// They enter and leave by themselves: Area::Enter(*this, &Area::Parts::mask). One that leaves late doesn't take the
  /// place from the one that has replaced it.
  template <class Part>
  static void Enter(Part& part, Part* Parts::*place) {
    On(part.object()).parts.*place = &part;
  }
  template <class Part>
  static void Leave(Part& part, Part* Parts::*place) {
    Area* area = Of(part.object());
    if (area && area->parts.*place == &part) area->parts.*place = nullptr;
  }

  static void Describe(TypeOf<Area>& type);

 private:
  friend class Layout;
  void Attached(bool is_copy) override;
  void Detached() override;
  void TurnedOn() override;
  void TurnedOff() override;
  void LocalPositionWasSet() override;
  void ParentWasSet() override { Arrange(); }
  void ChildrenWereChanged() override;

  Vector2 AnchorPoint() const;  // what the anchored position counts from, in the parent's space
  void Arrange();               // from the parent's rectangle; then all within, if its own changed
  void ArrangeChildren();

  Vector2 anchor_min_{0.5f, 0.5f}, anchor_max_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vector2 anchored_position_{0, 0}, size_delta_{100, 100};
  Rect rect_{-50, -50, 100, 100};
  bool is_attached_ = false;
  bool is_marked_ = false;  // for the next layout
};

}  // namespace engine
