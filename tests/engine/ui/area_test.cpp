/*
 * Checks how a rectangle in a tree of scene objects gets its size and place from anchors, pivot
 * and offsets. The fixture puts an inner area within an outer one of 400 x 200. The tests change
 * one side, such as the parent's size, the object's position or the parent itself, and read the
 * result from the other. The last one goes on from the world to pixels through a camera.
 */
#include "engine/ui/area.h"

#include "engine/render/camera.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::Rect;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

class Areas : public tests::World {
 protected:
  // The members are set up in the order of their declaration, so outer exists when inner is made
  // below it.
  Areas() : outer(Make("outer").Add<Area>()), inner(Make("inner", &outer.object()).Add<Area>()) {
    outer.SetSize({400, 200});
  }

  /// Where a corner of an area lies in the world.
  static Vector2 LowerLeft(const Area& area) { return area.Corners()[0]; }
  static Vector2 UpperRight(const Area& area) { return area.Corners()[2]; }

  Area& outer;
  Area& inner;
};

TEST_F(Areas, StretchWithTheirParentWhereTheirAnchorsAreApart) {
  inner.SetAnchors({0, 0}, {1, 0});
  inner.SetPivot({0.5f, 0});
  inner.SetOffsets({10, 5}, {-30, 45});  // a bar along the lower edge
  // The width is 400 - 10 - 30 = 360. The left edge lies at -200 + 10 = -190 and the lower one at
  // -100 + 5 = -95.
  EXPECT_EQ(inner.Size(), Vector2(360, 40));
  EXPECT_EQ(LowerLeft(inner), Vector2(-190, -95));
  EXPECT_EQ(UpperRight(inner), Vector2(170, -55));

  outer.SetSize({1000, 300});
  EXPECT_EQ(inner.Size(), Vector2(960, 40));
  EXPECT_EQ(LowerLeft(inner), Vector2(-490, -145));
  EXPECT_EQ(inner.OffsetMin(), Vector2(10, 5));
  EXPECT_EQ(inner.OffsetMax(), Vector2(-30, 45));
}

TEST_F(Areas, AgreeWithThePositionOfTheirObject) {
  inner.SetAnchors({1, 1}, {1, 1});
  inner.SetAnchoredPosition({-20, -10});
  // The anchor is the upper right corner of outer, (200, 100), so (-20, -10) from there is (180,
  // 90).
  EXPECT_EQ(inner.object().LocalPosition(), Vector3(180, 90, 0));
  inner.object().SetLocalPosition({0, 0, 7});
  EXPECT_EQ(inner.AnchoredPosition3D(), Vector3(-200, -100, 7));
  outer.SetPivot({0, 0});  // what lies within keeps its place in the rectangle
  // With its pivot in the lower left corner, outer reaches from (0, 0) to (400, 200), and its
  // middle is now (200, 100).
  EXPECT_EQ(inner.object().LocalPosition(), Vector3(200, 100, 7));
}

TEST_F(Areas, KeepThePoseOfAnObjectThatGetsOne) {
  SceneObject& object = Make("posed", &outer.object());
  object.SetLocalPosition({30, 40, 50});
  EXPECT_EQ(object.Add<Area>().AnchoredPosition3D(), Vector3(30, 40, 50));
  EXPECT_EQ(object.LocalPosition(), Vector3(30, 40, 50));
}

TEST_F(Areas, FillAParentThatGetsOneLater) {
  SceneObject& parent = Make("parent", &outer.object());
  auto& child = Make("child", &parent).Add<Area>();
  child.SetAnchors({0, 0}, {1, 1});
  child.SetSizeDelta({0, 0});
  parent.Add<Area>();
  // The child had no area to fill when its anchors were set; it takes the 100 x 100 that a new
  // area starts with.
  EXPECT_EQ(child.Size(), Vector2(100, 100));
}

TEST_F(Areas, FollowTheirObjectToAnotherParent) {
  inner.SetAnchors({0, 0}, {1, 1});
  inner.SetOffsets({0, 0}, {0, 0});
  SceneObject& wide = Make("wide");
  wide.Add<Area>().SetSize({1000, 1000});
  wide.SetPosition({50, 0, 0});

  // Passing false keeps the anchored values instead of the place in the world, so inner moves into
  // the middle of wide.
  inner.object().SetParent(&wide, false);
  EXPECT_EQ(inner.Size(), Vector2(1000, 1000));
  EXPECT_EQ(inner.object().Position(), Vector3(50, 0, 0));

  inner.object().SetParent(&outer.object());  // stays where it stands
  EXPECT_EQ(inner.object().Position(), Vector3(50, 0, 0));
  EXPECT_EQ(inner.AnchoredPosition(), Vector2(50, 0));
  // The size still follows the parent, even though the position was kept.
  EXPECT_EQ(inner.Size(), Vector2(400, 200));
}

TEST_F(Areas, AreCopiedWithAllWithin) {
  inner.SetAnchors({0, 0}, {1, 1});
  inner.SetOffsets({10, 10}, {-10, -10});
  outer.SetAnchors({1, 1}, {1, 1});
  outer.SetAnchoredPosition({-5, -5});
  SceneObject& parent = Make("parent");
  parent.Add<Area>();

  SceneObject& copy = outer.object().Copy(&parent);
  // The new parent measures 100 x 100, so its corner is at (50, 50), less 5 each way.
  EXPECT_EQ(copy.LocalPosition(), Vector3(45, 45, 0));
  EXPECT_EQ(copy.Find("inner")->Get<Area>()->Size(), Vector2(380, 180));

  SceneObject& posed = outer.object().CopyTo({1, 2, 3}, engine::kNoRotation, &parent);
  EXPECT_EQ(posed.Position(), Vector3(1, 2, 3));
  // The given position is one in the world: 1 - 50 = -49 and 2 - 50 = -48 from the corner.
  EXPECT_EQ(posed.Get<Area>()->AnchoredPosition(), Vector2(-49, -48));
}

TEST_F(Areas, CanBeSetFromAnEdge) {
  inner.SetInset(Area::Edge::Left, 62.5f, 150);
  inner.SetInset(Area::Edge::Top, 10, 20);
  // The left edge is -200 + 62.5 = -137.5; the upper one is 100 - 10 = 90, with 20 below it.
  EXPECT_EQ(LowerLeft(inner), Vector2(-137.5f, 70));
  EXPECT_EQ(UpperRight(inner), Vector2(12.5f, 90));
}

TEST_F(Areas, HaveBoundsWithAllActiveOnesBelow) {
  inner.SetAnchoredPosition({200, 0});
  Make("hidden", &inner.object()).Add<Area>().SetAnchoredPosition({900, 0});
  inner.object().Find("hidden")->SetActive(false);
  // Inner reaches from 150 to 250, which widens the 400 of outer to 450. The inactive area at 900
  // adds nothing.
  EXPECT_EQ(Area::Bounds(outer.object(), outer.object()), (Rect{-200, -100, 450, 200}));
  outer.object().SetLocalScale({2, 2, 1});
  // Bounds are measured in the space of the second object, so its own scale doesn't change them.
  EXPECT_EQ(Area::Bounds(inner.object(), outer.object()), (Rect{150, -50, 100, 100}));
}

TEST_F(Areas, AreFoundThroughTheCameraThatShowsThem) {
  outer.object().SetLocalScale({0.01f, 0.01f, 0.01f});
  outer.object().SetPosition({0, 0, 10});
  auto& camera = Make("camera").Add<engine::Camera>();
  camera.orthographic = true;
  camera.half_height = 3.75f;  // 100 pixels for one unit of the world on a screen of 1334 x 750

  // The middle of the screen is (667, 375), and 100 units at a scale of 0.01 are 100 pixels.
  EXPECT_EQ(inner.OnScreen(&camera), (Rect{617, 325, 100, 100}));
  EXPECT_LT(glm::distance(*inner.LocalPoint({677, 365}, &camera), Vector2(10, -10)), 0.001f);
  EXPECT_TRUE(engine::Near(*inner.WorldPoint({677, 365}, &camera), Vector3(0.1f, -0.1f, 10)));
  EXPECT_TRUE(inner.Contains({716, 424}, &camera));
  EXPECT_FALSE(inner.Contains({718, 424}, &camera));

  outer.object().SetPosition({0, 0, -10});
  EXPECT_FALSE(inner.WorldPoint({677, 365}, &camera)) << "it lies behind the camera";
  outer.object().SetPosition({0, 0, 10});
  outer.object().SetEuler({0, 90, 0});
  EXPECT_FALSE(inner.LocalPoint({677, 365}, &camera)) << "it is seen from its edge";
}

}  // namespace
