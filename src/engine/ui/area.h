#pragma once

#include <array>

#include "engine/object/component.h"
#include "engine/object/placement.h"
#include "engine/object/scene_object.h"

namespace engine {

class Camera;

/// The rectangle that a user-interface object takes within that of its parent.
///
/// The anchors are two points of the parent's rectangle, 0 to 1. Where they coincide the size is fixed; where they are
/// apart the rectangle stretches with its parent. Every change takes effect at once, also for what lies within.
class Area : public Component, private Placement {
 public:
  Vector2 AnchorMin() const { return anchor_min_; }
  Vector2 AnchorMax() const { return anchor_max_; }
  Vector2 Pivot() const { return pivot_; }  // the object's own position, 0 to 1 within the rectangle
  Vector2 AnchoredPosition() const { return anchored_position_; }  // of the pivot, from the anchors
  Vector2 SizeDelta() const { return size_delta_; }  // by how much it is larger than the anchors are apart
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot);
  void SetAnchoredPosition(Vector2 position);
  void SetSizeDelta(Vector2 delta);

  Vector2 OffsetMin() const;  // from the lower left anchor to that corner
  Vector2 OffsetMax() const;
  void SetOffsets(Vector2 min, Vector2 max);

  Rect GetRect() const;  // in the object's own space
  float Width() const { return size_.x; }
  float Height() const { return size_.y; }
  void SetSize(Vector2 size);  // keeps the anchors
  enum class Edge { Left, Right, Top, Bottom };
  void SetInset(Edge edge, float inset, float size);

  /// Lower left, upper left, upper right, lower right; in the world.
  std::array<Vector3, 4> Corners() const;
  /// The smallest box around this and everything below, in the space of another object.
  static Rect Bounds(const SceneObject& of, const Transform& space);

  /// Whether a point of the screen hits the plane of this rectangle, and where. Without a camera the plane is the
  /// screen.
  bool FromScreen(Vector2 pixel, const Camera* camera, Vector2& local) const;
  bool FromScreen(Vector2 pixel, const Camera* camera, Vector3& world) const;
  bool Contains(Vector2 pixel, const Camera* camera) const;

  static void Describe(TypeOf<Area>& type);

 private:
  void OnCreate() override;
  void OnDestroy() override;
  void LocalPositionWasSet() override;
  void ParentHasChanged() override;
  void Arrange();  // from the parent's rectangle; then all within, if the size changed

  Vector2 anchor_min_{0.5f, 0.5f}, anchor_max_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vector2 anchored_position_{0, 0}, size_delta_{100, 100};
  Vector2 size_{100, 100};
};

}  // namespace engine
