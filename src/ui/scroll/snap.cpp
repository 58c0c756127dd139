/*
 * Pulls the content of a scroll view to an item, one step a frame. The way that FindNearestChild
 * gives is how far the content must move for that child to reach the point, so it suits
 * PullContent as it is. PullContent works out the step, and MoveContent holds it at the view's
 * ends, which Beyond measures.
 */
#include "ui/scroll/snap.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/scroll_view.h"

namespace pelm {

using engine::Vector2;
using engine::Vector3;

NearestChild FindNearestChild(const engine::SceneObject& parent, Vector3 point) {
  NearestChild nearest;
  for (int i = 0; i < parent.ChildCount(); ++i) {
    if (!parent.Child(i).IsActiveSelf()) continue;
    const Vector3 way = point - parent.Child(i).Position();
    // The index is asked first, since the initial way has length 0 and no child could be nearer.
    // Of two equally near children the first stays.
    if (nearest.index < 0 || glm::length(way) < glm::length(nearest.way)) nearest = {i, way};
  }
  return nearest;
}

/// How far the content is beyond an end, as a part of its length.
static Vector2 Beyond(const engine::ScrollView& view) {
  if (view.ends == engine::ScrollView::Ends::Open) return {0, 0};
  // Positions from 0 to 1 are within the ends: 1.2 gives 0.2, -0.1 gives 0.1, and 0.5 gives 0.
  return glm::max(glm::max(-view.Position(), view.Position() - 1.0f), Vector2(0, 0));
}

/// Moves it by a way of the world, but no further beyond its ends than it is.
static void MoveContent(engine::ScrollView& view, Vector3 way) {
  const engine::SceneObject& window = *view.content->object().Parent();
  const Vector2 before = view.content->AnchoredPosition(), beyond = Beyond(view);
  // The difference of two converted points drops the window's own place and leaves only the way.
  Vector2 now = before + Vector2(window.ToLocal(way) - window.ToLocal(engine::kZero));
  // The move is tried first, because Beyond reads the position that results. An axis that got
  // further out then goes back alone, while the other keeps its step.
  view.content->SetAnchoredPosition(now);
  for (int axis : {engine::kHorizontal, engine::kVertical}) {
    if (Beyond(view)[axis] > beyond[axis]) now[axis] = before[axis];
  }
  view.content->SetAnchoredPosition(now);
}

bool PullContent(engine::ScrollView& view, Vector3 way, LerpType axes, float frames, float slowest) {
  const float seconds = engine::The<engine::Clock>().FrameTime();
  if (seconds <= 0 || !view.content || !view.content->object().Parent()) return false;
  if (axes == LerpType::Horizontal) way.y = 0;
  if (axes == LerpType::Vertical) way.x = 0;
  way.z = 0;  // it stays on its canvas

  Vector3 velocity = engine::kZero;
  const Vector3 before = view.content->object().Position();
  // The smoothing time follows the frame time: 10 frames of 0.02 s make 0.2 s. The velocity starts
  // at 0 in each frame and only serves the test for the end.
  MoveContent(view, engine::SmoothDamp(engine::kZero, way, velocity, frames * seconds, seconds));
  // Content held at an end would still have a velocity here, so without this test the pull might
  // not finish.
  const bool comes_no_nearer = view.content->object().Position() == before;
  view.inertia = glm::length(velocity) < slowest || comes_no_nearer;
  return view.inertia;
}

void RewindContent(engine::ScrollView& view, engine::Axis axis) {
  if (!view.content) return;
  Vector2 place = view.content->AnchoredPosition();
  place[axis] = 0;
  view.StopMovement();
  view.content->SetAnchoredPosition(place);
}

}  // namespace pelm
