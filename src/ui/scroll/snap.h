#pragma once

#include "engine/ui/area.h"

namespace engine {
class SceneObject;
class ScrollView;
}  // namespace engine

namespace pelm {

/// Along which axes content is pulled to an item.
enum class LerpType { Horizontal, Vertical, Grid };

/// The active child that lies nearest to a point of the world: its place among the children, and the way from it to the
/// point. There may be none.
struct NearestChild {
  int index = -1;
  engine::Vector3 way{0, 0, 0};
};
NearestChild FindNearestChild(const engine::SceneObject& parent, engine::Vector3 point);

/// One frame of the pull that brings a view's content to rest at an item. It goes the smaller a part of the way, the
/// more `frames` it may take, and not beyond the view's ends. Returns true once it is slower than `slowest`, in units
/// of the world a second; until then the view doesn't glide by itself.
bool PullContent(engine::ScrollView& view, engine::Vector3 way, LerpType axes, float frames, float slowest);

/// Brings a view's content to rest at its start along one axis, whether it glides or a finger holds it.
void RewindContent(engine::ScrollView& view, engine::Axis axis);

}  // namespace pelm
