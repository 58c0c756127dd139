/*
 * Checks the controls that move the main camera: following a target, gliding to a place, turning
 * about a battle by finger, and pushing a map. The fixtures put a person at the origin and the
 * camera elsewhere; Follow adds a follower whose view looks straight along the z axis. Tests set a
 * target or play finger moves, let simulated time pass and compare the camera's position with one
 * worked out by hand. Walls made with Wall serve both as obstacles and as things to tap.
 */
#include "actor/camera/camera_module.h"
#include "actor/camera/control/head_look_camera.h"
#include "actor/camera/control/lerp_move_camera.h"
#include "actor/camera/control/map_camera_ctrl.h"
#include "actor/camera/control/touch_camera.h"
#include "engine/object/layers.h"
#include "engine/physics/collider.h"
#include "engine/render/screen.h"
#include "render/geometry/bezier_curve.h"
#include "tests/actor/figures.h"
#include "tests/support/finger.h"

namespace {

using engine::Near;
using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::CameraModule;

/// Somebody stands at the origin, and the main camera somewhere else.
class CameraControl : public tests::Figures {
 protected:
  CameraControl() {
    camera.object().SetPosition({0, 5, -20});
    Frames(2);
  }
  Vector3 Eye() const { return camera.object().Position(); }
  SceneObject& Wall(Vector3 place, Vector3 size) {
    SceneObject& wall = Make("Wall");
    wall.SetPosition(place);
    wall.Add<engine::BoxCollider>().SetSize(size);
    return wall;
  }

  SceneObject& ada = Make("Ada");
  CameraModule& module = CameraModule::Instance();
};

class Follow : public CameraControl {
 protected:
  // Without yaw and pitch the expected places can be worked out on the axes, and the look offset
  // puts the aim one unit above the feet.
  Follow() {
    view.m_Config->m_YawAngle = 0;
    view.m_Config->m_PitchAngle = 0;
    view.m_Config->m_CameraLookOffset = {0, 1, 0};
  }
  SceneObject& follower = Make("Follower");
  pelm::HeadLookCameraConfigObj& view = follower.Add<pelm::HeadLookCameraConfigObj>();
  pelm::HeadLookCamera& follow = follower.Add<pelm::HeadLookCamera>();
};

TEST_F(Follow, GoesAlongWithThePlayerAndZoomsAlongItsCurve) {
  follow.SetTarget(ada);
  follow.ChangeCameraImmediately = true;
  follow.CameraAniState(true);
  follow.CameraAniState(false, true);
  Frames(1);
  // The middle of the curve is the zoom that the camera starts with.
  Vector3 start = view.Curve()->GetPointAt(0.5f).position;
  start.y = 1;  // the curve sinks, but the camera never looks up at her
  EXPECT_LT(start.z, -5);
  EXPECT_TRUE(Near(Eye(), start)) << "at once on its place";
  EXPECT_EQ(camera.field_of_view, 45);

  ada.SetPosition({30, 0, 0});
  Frames(1);
  EXPECT_LT(Eye().x, 5) << "it comes along behind";
  Seconds(6);
  EXPECT_TRUE(glm::distance(Eye(), start + Vector3(30, 0, 0)) < 0.1f);

  // Far more than the zoom allows, so the percentage has to stop at its limit of 20.
  follow.ChangeCameraDistanceByOffset(-1e6f);
  EXPECT_EQ(pelm::HeadLookCamera::Patch_DistancePect, 20);
  Seconds(6);
  EXPECT_LT(glm::distance(Eye(), ada.Position()), glm::distance(start, engine::kZero) - 3);

  auto well = std::make_shared<pelm::HeadLookCameraConfig>();
  // A yaw of 180 puts the camera on the far side: 10 units from her place at (30, 0, 0) gives (30,
  // 0, 10).
  well->m_YawAngle = 180;
  well->m_PitchAngle = 0;
  well->m_Distance = 10;
  well->m_CameraFOV = 60;
  follow.SetTarget(ada, well);
  Seconds(8);
  EXPECT_TRUE(glm::distance(Eye(), Vector3(30, 0, 10)) < 0.1f) << "a place is seen from its own side";
  EXPECT_NEAR(camera.field_of_view, 60, 0.1f);
  // Back to the follower's own view: the field of view jumps, while the position sets out from z =
  // 10 and has hardly moved after two frames.
  follow.SetTarget(ada);
  Frames(2);
  EXPECT_EQ(camera.field_of_view, 45) << "without blending";
  EXPECT_GT(Eye().z, 8) << "but from where it was";
}

TEST_F(Follow, StaysBeforeWhatIsInTheWay) {
  // The wall is half a unit thick about z = -4, so the side towards her is at -3.75. Unhindered,
  // the camera would be beyond -5.
  Wall({0, 0, -4}, {10, 10, 0.5f}).tag = "Block_01";
  follow.IsUseCameraBlock = true;
  follow.SetTarget(ada);
  follow.CameraAniState(true);
  follow.CameraAniState(false);
  Seconds(5);
  EXPECT_NEAR(Eye().z, -3.75f, 0.3f);
}

TEST_F(CameraControl, GlidesToAPlaceAndTellsWhenItIsThere) {
  auto& glide = Make("Glide").Add<pelm::LerpMoveCamera>();
  const Vector3 places[] = {{0, 0, 0}, {0, 0, 8}, {0, 0, -8}, {3, 2, 1}};
  size_t there = 0;
  glide.OnMoveFinished = [&] {
    // The next move begins inside the callback of the last one, so finishing mustn't undo a move
    // that was just started. After four arrivals no other follows.
    if (++there < std::size(places)) glide.MoveTo(places[there], engine::kNoRotation);
  };
  glide.MoveTo(places[0], engine::kNoRotation);
  Seconds(60);
  EXPECT_EQ(there, std::size(places));
  EXPECT_TRUE(glm::distance(Eye(), places[3]) < 0.01f);

  // A target takes the place of this move. Its end isn't told, so the count stays at four.
  glide.MoveTo({0, 0, 0}, engine::kNoRotation);
  ada.SetPosition({1, 1, 1});
  glide.SetTarget(&ada);
  Seconds(1);
  EXPECT_TRUE(Near(Eye(), {1, 1, 1}));
  EXPECT_EQ(there, std::size(places));
}

TEST_F(CameraControl, TurnsAboutTheBattleByFinger) {
  auto& touch = Make("Touch").Add<pelm::TouchCamera>();
  touch.Active(true);
  // The battle node is made further down, so this first activation finds none.
  ExpectLogged("[TouchCamera]no this node");
  tests::Finger(0).Drag({600, 300}, {900, 300});
  EXPECT_TRUE(Near(Eye(), {0, 5, -20})) << "it has nothing to turn about";

  Make("Node5_BattleTactics", &Make("Force1", &Make("BattleCamera")));
  // This rotation looks up from below, which has to be raised to the lowest allowed view.
  module.SetRot(engine::FromEuler({-5, 0, 0}));
  touch.Active(true);
  tests::Finger first(0), second(1);
  first.Press({600, 300});
  first.Move({1050, 300});
  Frames(1);
  // The drag of 450 pixels turns by 45 degrees, at a height of 15 degrees and a distance of 20: z
  // is about -13.66 and y about 5.18.
  EXPECT_NEAR(Eye().z, -20 * std::cos(15 / engine::kDegrees) * std::cos(45 / engine::kDegrees), 0.1f);
  EXPECT_NEAR(Eye().y, 20 * std::sin(15 / engine::kDegrees), 0.1f) << "a look from below is the lowest, no full turn";

  // The fingers go from 10 to 15 pixels apart, which brings the camera from 20 to 15 units.
  second.Press({1060, 300});
  second.Move({1065, 300});
  Frames(1);
  EXPECT_NEAR(glm::length(Eye()), 15, 0.1f);
  // The block lies on the line from the centre to the camera, 5 units out. Its farthest corner is
  // less than 7 units out, so a camera held by it is nearer than 8.
  Wall(engine::Normalized(Eye()) * 5.0f, {2, 2, 2}).layer = *The<engine::Layers>().Find("SceneObstacle");
  second.Release();
  first.Move({1051, 300});
  Frames(1);
  EXPECT_LT(glm::length(Eye()), 8);
}

TEST_F(CameraControl, AnObjectAlwaysHasAViewOfItsOwn) {
  auto& view = Make("ship").Add<pelm::HeadLookCameraConfigObj>();
  engine::SetField(view, "m_Config", nullptr);  // by a script
  // The missing view has to be replaced in the original too, and the two mustn't share one, or a
  // change to one would show in the other.
  const SceneObject& copy = view.object().Copy();
  ASSERT_TRUE(view.m_Config);
  EXPECT_NE(copy.Get<pelm::HeadLookCameraConfigObj>()->m_Config, view.m_Config);
}

TEST_F(CameraControl, PushesAMapAboutWithinItsBounds) {
  SceneObject& follower = Make("Follower");
  pelm::MapCameraCtrl map;
  map._headLookObj = follower.Add<pelm::HeadLookCameraConfigObj>();
  map._headLookObj->m_Config->m_YawAngle = 90;
  map._camFollow = follower.Add<pelm::HeadLookCamera>();
  map.EventLayer = 1;
  map.DragSpeed = 0.01f;
  map.InitSceneBound({5, 5, -5, -5});
  std::string taps;
  float x = 0, z = 0;
  map.OnTapAction = [&](SceneObject* hit) { taps += hit ? hit->name + " " : "nothing "; };
  map.OnPanAction = [&](float by_x, float by_z) { x += by_x, z += by_z; };
  map.Begin();
  map.CameraFollowTarget(ada);

  tests::Finger finger;
  // 1000 pixels at a speed of 0.01 make 10 units. The pan action is told all 10, but the look
  // offset stops at the bound of 5.
  finger.Drag({300, 300}, {1300, 300});  // to the right: it looks to the left, which is forward in the world
  EXPECT_NEAR(z, 10, 0.1f);
  EXPECT_NEAR(x, 0, 0.1f);
  EXPECT_TRUE(Near(map._headLookObj->m_Config->m_CameraLookOffset, {0, 1, 5}));
  bool is_there = false;
  map.MoveCameraOffset({0, 0, -5}, 0.5f, [&] { is_there = true; });
  // A little longer than the half second of the move, so its callback has been called.
  Seconds(0.6f);
  EXPECT_TRUE(is_there);
  EXPECT_TRUE(Near(map._headLookObj->m_Config->m_CameraLookOffset, {0, 1, 0}));

  // Right ahead of the camera, so a tap in the middle of the screen hits it and one in the corner
  // doesn't.
  Wall(camera.object().Position() + camera.object().Forward() * 5.0f, {1, 1, 1});
  const engine::Vector2 middle = The<engine::Screen>().Size() / 2.0f;
  finger.Tap(middle);
  finger.Tap({5, 5});
  map.End();
  // The tap after End must leave no trace in the list.
  finger.Tap(middle);
  EXPECT_EQ(taps, "Wall nothing ");
}

}  // namespace
