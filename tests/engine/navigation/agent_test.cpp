#include "engine/navigation/agent.h"

#include "engine/asset/asset_readers.h"
#include "engine/navigation/ground.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/register.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "tests/support/world.h"

namespace {

using engine::Agent, engine::BoxCollider, engine::Collider, engine::Ground, engine::Navigation, engine::Obstacle,
    engine::SceneObject, engine::The, engine::Vector3;

/// A floor of 20 by 20 metres with a wall across it that is open at its right end.
class AgentTest : public tests::World {
 protected:
  SceneObject& scenery = Make("scenery");
  Agent& agent = MakeAgent({0, 0, -5});

  AgentTest() {
    scenery.Add<Ground>();
    MakeBox("floor", {0, -0.5f, 0}, {20, 1, 20});
    MakeBox("wall", {-2, 1, 0}, {16, 2, 0.5f});
  }
  SceneObject& MakeBox(std::string name, Vector3 position, Vector3 size) {
    SceneObject& object = Make(std::move(name), &scenery);
    object.SetPosition(position);
    object.Add<BoxCollider>().SetSize(size);
    return object;
  }
  Agent& MakeAgent(Vector3 position) {
    SceneObject& walker = Make("walker");
    walker.SetPosition(position);
    return walker.Add<Agent>();
  }
  Vector3 Place() { return agent.object().Position(); }
  /// Frames until the agent is inside its stopping distance, at most 20 seconds; gives the seconds.
  float Arrive() {
    float seconds = 0;
    for (; agent.RemainingDistance() > 0 && agent.RemainingDistance() >= agent.stopping_distance && seconds < 20;
         seconds += 1 / 60.0f) {
      Frames();
    }
    return seconds;
  }
};

void ExpectNear(Vector3 a, Vector3 b, float distance = 0.03f) {
  EXPECT_LE(glm::distance(a, b), distance) << engine::Value(a).ToText() << " is not " << engine::Value(b).ToText();
}

struct Guard : engine::Behaviour {
  int entered = 0, left = 0;
  void OnTriggerEnter(Collider&) override { ++entered; }
  void OnTriggerExit(Collider&) override { ++left; }
};

TEST_F(AgentTest, WalksRoundTheWallThroughTheTriggerAndStopsInsideItsDistance) {
  agent.stopping_distance = 1;
  agent.object().Add<engine::CapsuleCollider>();
  agent.object().Add<engine::RigidBody>();
  SceneObject& passage = MakeBox("passage", {8, 0, 0}, {4, 3, 0.5f});
  passage.Get<BoxCollider>()->is_trigger = true;
  auto& guard = passage.Add<Guard>();
  SceneObject& eye = Make("eye");
  eye.SetPosition({0, 10, -5});
  eye.LookAt({0, 0, -5}, engine::kForward);
  auto& camera = eye.Add<engine::Camera>();
  auto under = [&](Vector3 place) {
    return The<engine::Physics>().Raycast(camera.ScreenRay(camera.WorldToScreen(place)))->object->name;
  };

  EXPECT_EQ(under({0, 0, -5}), "walker");
  ASSERT_TRUE(agent.SetDestination({0, 0, 5}));
  EXPECT_GT(agent.RemainingDistance(), 14) << "the way is known at once, and it is longer than the straight one";
  EXPECT_NEAR(Arrive(), 16 / agent.speed, 1);
  EXPECT_LT(agent.RemainingDistance(), agent.stopping_distance);
  EXPECT_EQ(guard.entered, 1);
  EXPECT_EQ(guard.left, 1);
  EXPECT_EQ(under({0, 0, -5}), "floor");

  Seconds(1);
  Vector3 rest = Place();
  ExpectNear(rest, {0, 0, 5}, 1);
  EXPECT_NEAR(agent.object().Forward().x, -0.9f, 0.1f) << "it faces the way that it came";
  Seconds(1);
  EXPECT_EQ(Place(), rest);
  EXPECT_EQ(agent.Destination(), Vector3(0, 0, 5));
}

TEST_F(AgentTest, ReachesItsDestinationExactlyWithoutADistance) {
  agent.speed = 8;
  agent.acceleration = 1000;
  agent.SetDestination({3, 0, -5});
  Arrive();
  EXPECT_EQ(agent.RemainingDistance(), 0);
  ExpectNear(Place(), {3, 0, -5});
  EXPECT_EQ(agent.Destination(), Vector3(3, 0, -5));
}

TEST_F(AgentTest, StopsResumesAndDropsItsWay) {
  agent.SetDestination({5, 0, -5});
  agent.Stop();
  Seconds(1);
  ExpectNear(Place(), {0, 0, -5}, 0);
  EXPECT_NEAR(agent.RemainingDistance(), 5, 0.1f);
  agent.Resume();
  Seconds(1);
  EXPECT_GT(Place().x, 1);

  Vector3 here = Place();
  EXPECT_TRUE(agent.Warp(here));
  ExpectNear(Place(), here);
  EXPECT_EQ(agent.RemainingDistance(), 0);
  EXPECT_EQ(agent.Destination(), Place());
  Seconds(1);
  ExpectNear(Place(), here);
  EXPECT_FALSE(agent.Warp({0, 50, 0}));
  ExpectNear(Place(), here);
}

TEST_F(AgentTest, IsMovedOnlyWhereThereIsGround) {
  agent.Move({1, 5, 0});
  ExpectNear(Place(), {1, 0, -5});
  agent.Move({0, 0, -50});
  ExpectNear(Place(), {1, 0, -9.5f}, 0.3f);
  agent.Move({2, 0, 3});
  for (int i = 0; i < 50; ++i) agent.Move({0.05f, 0, 0.2f});
  ExpectNear(Place(), {5.5f, 0, -0.75f}, 0.3f);  // along the wall

  agent.SetDestination({3, 0, -5});
  float remaining = agent.RemainingDistance();
  agent.Move({0, 0, -1});
  EXPECT_LT(agent.RemainingDistance(), remaining - 0.5f);
  agent.object().SetPosition({3, 0, -9});  // others may push it, too
  Arrive();
  ExpectNear(Place(), {3, 0, -5});
}

TEST_F(AgentTest, GoesOnFromWhereItWasPut) {
  agent.SetDestination({9, 0, -5});
  Frames(10);
  agent.object().SetPosition({-5, 0, -5});
  EXPECT_TRUE(agent.IsOnGround());
  EXPECT_GT(agent.RemainingDistance(), 13);
  Frames(1);
  ExpectNear(Place(), {-5, 0, -5}, 0.1f);

  agent.object().SetPosition({-5, 30, -5});
  EXPECT_FALSE(agent.IsOnGround());
  EXPECT_EQ(agent.RemainingDistance(), 0);
  Frames(1);
  ExpectNear(Place(), {-5, 30, -5});
}

TEST_F(AgentTest, KeepsWalkingBehindOneThatWalks) {
  for (float acceleration : {8.0f, 1000.0f}) {
    agent.stopping_distance = 3;
    agent.acceleration = acceleration;
    agent.speed = 5;
    agent.Warp({-9, 0, -5});
    int stands = 0;
    for (float x = -9; x < 9; x += 2 / 60.0f) {
      agent.SetDestination({x, 0, -5});
      Frames();
      stands += x > -3 && agent.RemainingDistance() < agent.stopping_distance;
    }
    EXPECT_EQ(stands, 0) << "with an acceleration of " << acceleration;
    EXPECT_LT(agent.RemainingDistance(), 4);
  }
}

TEST_F(AgentTest, GoesAsNearAsItCan) {
  MakeBox("island", {30, -0.5f, 0}, {10, 1, 10});
  EXPECT_FALSE(agent.SetDestination({0, 20, 0}));
  EXPECT_EQ(agent.RemainingDistance(), 0);
  EXPECT_TRUE(agent.SetDestination({30, 0, -5}));
  agent.speed = 8;
  Arrive();
  ExpectNear(Place(), {9.5f, 0, -5}, 1);

  Agent& lost = MakeAgent({0, 0, 50});
  EXPECT_FALSE(lost.IsOnGround());
  EXPECT_FALSE(lost.SetDestination({0, 0, -5}));
  lost.Move({1, 0, 0});
  ExpectNear(lost.object().Position(), {0, 0, 50});
  EXPECT_TRUE(lost.Warp({0, 0, -5}));
  EXPECT_TRUE(lost.IsOnGround());
}

TEST_F(AgentTest, AnObstacleBlocksTheWayWhileItIsActive) {
  SceneObject& door = MakeBox("door", {8, 1, 0}, {4, 2, 0.5f});
  door.Add<Obstacle>().size = {4, 2, 0.5f};
  EXPECT_GT(agent.FindPath({0, 0, 5}).size(), 0u);
  agent.speed = 8;
  agent.SetDestination({0, 0, 5});
  Arrive();
  EXPECT_LT(Place().z, 0);

  door.SetActive(false);
  agent.SetDestination({0, 0, 5});
  Seconds(0.5f);
  door.SetActive(true);
  Seconds(5);
  EXPECT_LT(Place().z, 0) << "it closed before the agent was there";
  door.SetActive(false);
  Seconds(5);
  ExpectNear(Place(), {0, 0, 5});
}

TEST_F(AgentTest, ClimbsWhatIsNotTooSteep) {
  MakeBox("ramp", {-5, 0, -5}, {4, 0.2f, 6}).SetEuler({-25, 0, 0});
  MakeBox("table", {5, 0.5f, -5}, {4, 1, 4});
  agent.Warp({-5, 0, -9});
  agent.SetDestination({-5, 1.1f, -3});
  Arrive();
  ExpectNear(Place(), {-5, 1.04f, -3}, 0.1f);
  EXPECT_TRUE(agent.SetDestination({5, 1, -5}));
  Arrive();
  EXPECT_LT(Place().y, 0.1f);
}

TEST_F(AgentTest, PointsOnTheGroundAreFoundWithinARadius) {
  MakeBox("house", {5, 3, -5}, {6, 6, 6});
  auto& navigation = The<Navigation>();
  EXPECT_FALSE(navigation.Nearest({5, 0, -5}, 2)) << "inside the house";
  EXPECT_FALSE(navigation.Nearest({0, 3, -5}, 2.9f));
  ExpectNear(*navigation.Nearest({0, 3, -5}, 3.1f), {0, 0, -5});
  ExpectNear(*navigation.Nearest({0, 0, -10}, 1), {0, 0, -9.5f}, 0.2f);
  scenery.SetActive(false);
  EXPECT_FALSE(navigation.Nearest({0, 0, -5}, 10));
  EXPECT_FALSE(agent.IsOnGround());
  scenery.SetActive(true);
  EXPECT_TRUE(agent.IsOnGround());
}

TEST_F(AgentTest, MapsAreKeptAsFiles) {
  engine::RegisterNavigation();
  std::string bytes = scenery.Get<Ground>()->Map()->ToBytes();
  auto copy = std::dynamic_pointer_cast<engine::WalkMap>(
      The<engine::AssetReaders>().Read({"town.walkmap", bytes}, engine::Type::Of<engine::WalkMap>()));
  EXPECT_EQ(copy->ToBytes(), bytes);
  SceneObject& other = Make("other");
  other.Add<Ground>().stored = copy;
  scenery.Destroy();
  Frames();
  agent.SetDestination({0, 0, 5});
  EXPECT_GT(agent.RemainingDistance(), 14);

  bytes[bytes.size() / 2] ^= 1;
  EXPECT_THROW(engine::WalkMap{bytes}, std::runtime_error);
  EXPECT_THROW(engine::WalkMap{"abc"}, std::runtime_error);
  Make("void").Add<Ground>();
  Frames();
  ExpectLogged("\"void\": there is nothing to walk on");
}

TEST_F(AgentTest, GroundOfAnySizeIsMadeOrRefused) {
  struct {
    Vector3 size;
    bool has_map;
  } rows[] = {{{1e6f, 1, 1e6f}, true}, {{1e6f, 1, 5}, false}, {{NAN, 1, 1}, false}};
  for (const auto& row : rows) {
    SceneObject& land = Make("land");
    land.Add<BoxCollider>().SetSize(row.size);
    EXPECT_EQ(land.Add<Ground>().Map() != nullptr, row.has_map) << row.size.x;
    if (!row.has_map) ExpectLogged("The ground \"land\"");
    land.DestroyNow();
  }
}

}  // namespace
