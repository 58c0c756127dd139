/*
 * Checks rays against solid and flat colliders, and the messages that triggers send. Most ray
 * tests drop a ray from a height of ten and compare how far it falls or the names it meets, in
 * order. The trigger tests move a player along x, run one physics step at a time and compare a
 * global text to which both sides write what they were told. Changes to objects and colliders are
 * followed by queries at once, without a step between, so queries must see the current state.
 */
#include "engine/physics/physics.h"

#include "engine/material/mesh.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_2d.h"
#include "engine/physics/rigid_body.h"
#include "tests/support/world.h"

namespace {

using engine::BoxCollider, engine::CapsuleCollider, engine::Collider, engine::Collider2D, engine::Mesh,
    engine::MeshCollider, engine::Physics, engine::RayHit, engine::RigidBody, engine::SceneObject,
    engine::SphereCollider, engine::The, engine::Vector2, engine::Vector3;

class PhysicsTest : public tests::World {
 protected:
  // Hides the fixture's own Make, which is why that one is called as World::Make.
  template <class Shape>
  Shape& Make(std::string name, Vector3 position, SceneObject* parent = nullptr) {
    SceneObject& object = World::Make(std::move(name), parent);
    object.SetLocalPosition(position);
    return object.Add<Shape>();
  }
};

std::string Names(const std::vector<RayHit>& hits) {
  std::string names;
  for (const RayHit& hit : hits) names += (names.empty() ? "" : " ") + hit.object->name;
  return names;
}

/// What a ray meets that falls from ten metres up.
std::string Below(float x, float z = 0, uint32_t layers = ~0u) {
  return Names(The<Physics>().RaycastAll({{x, 10, z}, -engine::kUp}, INFINITY, layers));
}

/// How far it falls; 0 if it meets nothing.
float Fall(float x, float z = 0) {
  // The direction has length 2, so the check below fails if the distance is given in multiples of
  // the direction instead of metres.
  auto hit = The<Physics>().Raycast({{x, 10, z}, -2.0f * engine::kUp});
  if (!hit) return 0;
  EXPECT_NEAR(hit->point.y, 10 - hit->distance, 1e-4);
  return hit->distance;
}

TEST_F(PhysicsTest, RaysMeetShapesWhereTheyAre) {
  // The object at 1 plus the centre at 1 puts the middle at 2. With a height of 4 the top is at 4,
  // so a ray from 10 falls 6. The sides are at x = -1 and 1.
  auto& box = Make<BoxCollider>("box", {0, 1, 0});
  box.SetSize({2, 4, 2});
  box.SetCenter({0, 1, 0});
  auto& sphere = Make<SphereCollider>("sphere", {10, 0, 0});
  sphere.SetRadius(2);
  auto& capsule = Make<CapsuleCollider>("capsule", {20, 0, 0});
  capsule.SetHeight(4);
  EXPECT_NEAR(Fall(0), 6, 1e-4);
  EXPECT_NEAR(Fall(0.99f), 6, 1e-4);
  EXPECT_EQ(Fall(1.01f), 0);
  EXPECT_NEAR(Fall(10), 8, 1e-4);
  // One off the centre of a sphere of radius 2, the surface is at the square root of 4 - 1.
  EXPECT_NEAR(Fall(11), 10 - std::sqrt(3.0f), 0.01f);
  EXPECT_NEAR(Fall(20), 8, 1e-4);

  // They follow their objects and their own settings at once.
  box.object().SetLocalScale({1, 0.5f, 1});
  // The scale halves both the centre's offset and the half height: 1 + 0.5 + 1 = 2.5.
  EXPECT_NEAR(Fall(0), 10 - 1 - 0.5f - 1, 1e-4);
  box.object().SetLocalEuler({0, 45, 0});
  // Turned by 45 degrees, the corner reaches out to about 1.41, so 1.3 is now inside.
  EXPECT_NEAR(Fall(1.3f), 10 - 2.5f, 1e-4);
  sphere.SetRadius(1);
  EXPECT_NEAR(Fall(10), 9, 1e-4);
  SceneObject& carriage = World::Make("carriage");
  capsule.object().SetParent(&carriage);
  // A new parent at the origin must not move the capsule. Once the parent moves, the capsule is at
  // x = 25 with its top at -3 + 2 = -1, so the ray falls 11.
  EXPECT_NEAR(Fall(20), 8, 1e-4);
  carriage.SetPosition({5, -3, 0});
  EXPECT_EQ(Fall(20), 0);
  EXPECT_NEAR(Fall(25), 11, 1e-4);
}

TEST_F(PhysicsTest, MeshesAreMetWhereTheyHaveTriangles) {
  auto& slope = Make<MeshCollider>("slope", {0, 0, 0});
  EXPECT_EQ(Fall(0), 0) << "without a mesh";
  slope.SetMesh(Mesh::Plane());
  slope.object().SetLocalScale({4, 1, 4});
  slope.object().SetLocalEuler({0, 0, 45});
  EXPECT_NEAR(Fall(0), 10, 1e-4);
  // At 45 degrees the surface rises by 1 per unit of x, so the fall is one shorter. At x = 2 the
  // slope has already ended.
  EXPECT_NEAR(Fall(1), 9, 1e-3);
  EXPECT_EQ(Fall(2), 0);

  auto broken = std::make_shared<Mesh>();
  broken->name = "broken";
  // Its triangle names three vertices, but the mesh has none. It must be reported and left out,
  // not read beyond its end.
  broken->parts = {{0, 1, 2}};
  Make<MeshCollider>("other", {0, 5, 0}).SetMesh(broken);
  EXPECT_EQ(Below(0), "slope");
  ExpectLogged("\"broken\" has corners without vertices");
}

TEST_F(PhysicsTest, RaysFindWhatIsActiveOnTheirLayersNearestFirst) {
  Make<BoxCollider>("floor", {0, 0, 0});
  auto& roof = Make<BoxCollider>("roof", {0, 6, 0});
  auto& area = Make<SphereCollider>("area", {0, 3, 0});
  area.is_trigger = true;
  area.object().layer = 5;
  EXPECT_EQ(Below(0), "roof area floor");
  // The mask has one bit per layer, so 1 << 5 selects layer 5 alone and 0 selects nothing.
  EXPECT_EQ(Below(0, 0, 1 << 5), "area");
  EXPECT_EQ(Below(0, 0, 0), "");
  EXPECT_EQ(Below(3), "");

  auto& physics = The<Physics>();
  // Ends at a height of 3.4, which is enough to touch the area around 3 but not the floor.
  EXPECT_EQ(Names(physics.RaycastAll({{0, 10, 0}, -engine::kUp}, 6.6f)), "roof area");
  EXPECT_EQ(physics.Raycast({{0, 3, 0}, -engine::kUp})->object->name, "floor") << "a ray that starts inside";
  EXPECT_EQ(physics.Linecast({0, 3, -5}, {0, 3, 5})->object->name, "area");
  EXPECT_FALSE(physics.Linecast({0, 3, -5}, {0, 3, -1}));
  // A ray without a direction meets nothing.
  EXPECT_FALSE(physics.Raycast({{0, 10, 0}, {0, 0, 0}}));

  roof.SetEnabled(false);
  area.object().SetActive(false);
  EXPECT_EQ(Below(0), "floor");
  roof.SetEnabled(true);
  EXPECT_EQ(Below(0), "roof floor");
  roof.object().DestroyNow();
  EXPECT_EQ(Below(0), "floor");
}

std::string told;

/// Writes down what it is told.
struct Witness : engine::Behaviour {
  std::function<void(Collider& other)> on_enter;
  void Note(const char* what, Collider& other) { told += object().name + what + other.object().name + ". "; }
  void OnTriggerEnter(Collider& other) override {
    Note(" meets ", other);
    if (on_enter) on_enter(other);
  }
  void OnTriggerStay(Collider& other) override { Note(" sees ", other); }
  void OnTriggerExit(Collider& other) override { Note(" leaves ", other); }
};

// Sets up a trigger area without a body and a player with one, each with a witness. The floor
// right under the area is neither a trigger nor has a body, and no expected text mentions it.
class TriggerTest : public PhysicsTest {
 protected:
  BoxCollider& area = Make<BoxCollider>("Area", {0, 0, 0});
  CapsuleCollider& player = Make<CapsuleCollider>("Player", {9, 0, 0});

  TriggerTest() {
    area.is_trigger = true;
    area.object().Add<Witness>();
    player.object().Add<Witness>();
    player.object().Add<RigidBody>();
    Make<BoxCollider>("floor", {0, -0.5f, 0});
  }
  std::string Step() {
    told.clear();
    // Slightly more than one fixed step, so that rounding can't leave the frame just short of it.
    // The surplus is far too small to add up to a second step within a test.
    Frames(1, The<engine::Clock>().FixedStep() * 1.001f);
    return told;
  }
  std::string StepAt(float x) {
    player.object().SetPosition({x, 0, 0});
    return Step();
  }
};

TEST_F(TriggerTest, BothSidesAreToldOncePerStep) {
  // The two touch when their centres are 1 apart, so 1.01 is just outside and 0.99 just inside.
  EXPECT_EQ(StepAt(1.01f), "");
  EXPECT_EQ(StepAt(0.99f), "Area meets Player. Player meets Area. ");
  EXPECT_EQ(StepAt(0), "Area sees Player. Player sees Area. ");
  EXPECT_EQ(StepAt(-1.01f), "Area leaves Player. Player leaves Area. ");
  EXPECT_EQ(Step(), "");
  area.is_trigger = false;
  EXPECT_EQ(StepAt(0), "") << "solid things don't notice each other";
}

TEST_F(TriggerTest, WhoeverIsSwitchedOffOrDestroyedLeaves) {
  StepAt(0);
  told.clear();
  area.SetEnabled(false);
  // Told during SetEnabled itself, without waiting for a step. Switched on again, the pair counts
  // as a new meeting in the next step.
  EXPECT_EQ(told, "Area leaves Player. Player leaves Area. ");
  EXPECT_EQ(Step(), "");
  area.SetEnabled(true);
  EXPECT_EQ(Step(), "Area meets Player. Player meets Area. ");

  told.clear();
  player.object().SetActive(false);
  // The player's witness is switched off together with its object, so only the area hears of it.
  EXPECT_EQ(told, "Area leaves Player. ");
  player.object().SetActive(true);
  EXPECT_EQ(Step(), "Area meets Player. Player meets Area. ");

  area.object().Destroy();
  // Destroy waits until the frame ends, so the step still reports the pair as touching before the
  // player is told of the parting.
  EXPECT_EQ(Step(), "Area sees Player. Player sees Area. Player leaves Area. ");
  EXPECT_EQ(Step(), "");
}

TEST_F(TriggerTest, WhatIsToldMayEndTheMeeting) {
  area.object().Get<Witness>()->on_enter = [](Collider& other) { other.object().DestroyNow(); };
  // The area is told first and destroys the player, who therefore never hears of the meeting. The
  // area still gets the matching exit.
  EXPECT_EQ(StepAt(0), "Area meets Player. Area leaves Player. ");
  EXPECT_EQ(Step(), "");
}

TEST_F(PhysicsTest, FlatCollidersAreFoundByPointsLinesAndRays) {
  auto& button = Make<Collider2D>("button", {0, 0, 5});
  button.size = {4, 2};
  // The quarter turn swaps the sides: the button covers x from -1 to 1 and y from -2 to 2.
  button.object().SetLocalEuler({0, 0, 90});
  auto& frame = Make<Collider2D>("frame", {10, 0, 2});
  // Centre at 10 - 5 = 5 and width 12, so the frame covers x from -1 to 11. It lies at z = 2, in
  // front of the button at 5.
  frame.offset = {-5, 0};
  frame.size = {12, 12};
  frame.object().layer = 5;

  auto at = [](Vector2 point, uint32_t layers = ~0u) {
    SceneObject* found = Collider2D::At(point, layers);
    return found ? found->name : "";
  };
  EXPECT_EQ(at({0.9f, 1.9f}), "frame") << "it is in front";
  EXPECT_EQ(at({0.9f, 1.9f}, 1), "button");
  EXPECT_EQ(at({1.1f, 0}, 1), "");
  EXPECT_EQ(at({0, 0}, 0), "");
  EXPECT_EQ(Names(Collider2D::RaycastAll({{0, 0, -10}, engine::kForward})), "frame button");
  // Starts at z = 3, already past the frame.
  EXPECT_EQ(Names(Collider2D::RaycastAll({{0, 0, 3}, engine::kForward})), "button");

  auto edge = Collider2D::Linecast({25, 2}, {5, 0}, 1 << 5);
  ASSERT_TRUE(edge);
  // The line comes from the right and drops 2 over 20 units, so at the edge x = 11 it is at 6 *
  // 0.1 = 0.6.
  EXPECT_NEAR(edge->point.x, 11, 1e-4);
  EXPECT_NEAR(edge->point.y, 0.6f, 1e-4);
  EXPECT_FALSE(Collider2D::Linecast({25, 20}, {5, 20}));
  // Unlike the solid sphere above, a flat collider around the starting point counts as a hit at
  // distance 0.
  EXPECT_EQ(Collider2D::Linecast({0, 0}, {5, 0}, 1)->distance, 0) << "a line that starts inside";
}

}  // namespace
