/*
 * Checks the conversion between local and world coordinates under awkward parents, and the watch
 * that tells whether an object has moved.
 */
#include "engine/object/transform.h"

#include "engine/object/move_watch.h"
#include "tests/support/world.h"

namespace {

using engine::SceneObject;
using engine::Vector3;

class Transforms : public tests::World {};

TEST_F(Transforms, WhatIsPutBelowAFlatParentIsThereWhenThatGrows) {
  SceneObject& window = Make("window");
  window.SetPosition({100, 50, 0});
  window.SetLocalScale({0, 2, 1});
  SceneObject& item = Make("item");
  item.SetPosition({130, 70, 3});
  item.SetParent(&window);
  // The offset in the world is (30, 20, 3). Dividing by the scale gives 20 / 2 = 10 for y, but x
  // can't be divided by 0 and becomes 0, which keeps it finite once the window grows.
  EXPECT_EQ(item.LocalPosition(), Vector3(0, 10, 3));
  window.SetLocalScale(engine::kOne);
  EXPECT_EQ(item.Position(), Vector3(100, 60, 3));
}

TEST_F(Transforms, FindTheirWayBackThroughTurnedAndStretchedParents) {
  SceneObject& outer = Make("outer");
  outer.SetPosition({1, 2, 3});
  outer.SetEuler({20, 30, 40});
  // The way back divides by 0.001, which magnifies rounding errors and explains the wide tolerance
  // below.
  outer.SetLocalScale({2, 0.001f, 5});
  SceneObject& inner = Make("inner", &outer);
  inner.SetLocalPosition({-3, 1, 0});
  inner.SetLocalEuler({0, 0, 45});
  Vector3 back = inner.ToLocal(inner.ToWorld({7, 8, 9}));
  EXPECT_NEAR(glm::distance(back, Vector3(7, 8, 9)), 0, 1e-2f);
}

TEST_F(Transforms, TellWhetherTheyMovedSinceOneLastAsked) {
  SceneObject& ship = Make("ship");
  SceneObject& sailor = Make("sailor", &ship);
  engine::MoveWatch watch(sailor);
  // The first question is answered with yes, as there is no earlier one to compare with.
  EXPECT_TRUE(watch.HasMoved());
  EXPECT_FALSE(watch.HasMoved());
  ship.SetPosition({1, 0, 0});
  sailor.SetEuler({0, 90, 0});
  // A parent's move counts as well, and several changes between two questions give one yes.
  EXPECT_TRUE(watch.HasMoved());
  EXPECT_FALSE(watch.HasMoved());
  sailor.DestroyNow();
  EXPECT_FALSE(watch.HasMoved());
}

}  // namespace
