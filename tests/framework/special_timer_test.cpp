/*
 * Runs timers by hand in fixed ticks and compares what they leave in the scene after each update
 * with a row of expected values. SpecialTimers brings the loop for that and two plain objects to
 * move or fade; CameraTimers adds a main camera below a rig, and a game manager. The first update
 * shows the start value, so a second in ticks of 0.25 gives five values and not four.
 */
#include <gmock/gmock.h>

#include "actor/camera/camera_module.h"
#include "actor/camera/camera_scale_timer.h"
#include "actor/camera/camera_shake_timer.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "framework/facade/app_facade.h"
#include "framework/timers/linear_move_timer.h"
#include "framework/timers/material_timer.h"
#include "game/game_manager.h"
#include "tests/support/world.h"

namespace {

using engine::SceneObject;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

class SpecialTimers : public tests::World {
 protected:
  /// What is to be seen after each update, until the timer is over.
  template <class See>
  std::vector<float> Watch(pelm::Timer& timer, float tick, See see) {
    std::vector<float> seen;
    // The limit of 20 ends the loop for a timer that doesn't finish, so the comparison fails and
    // the test doesn't hang. The update that finishes the timer is still recorded.
    while (!timer.IsFinish() && seen.size() < 20) {
      timer.Update(tick);
      seen.push_back(see());
    }
    return seen;
  }

  SceneObject& thing = Make("thing");
  SceneObject& anchor = Make("anchor");
};

TEST_F(SpecialTimers, MoveAnObjectEvenlyOrWithAPower) {
  struct {
    float power;
    std::vector<float> way;
  } rows[] = {{0, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
              {2, {0, 0.1f, 0.43f, 1.03f, 1.93f, 3.14f, 4.65f, 6.39f, 8.19f, 9.73f, 10}}};
  for (const auto& row : rows) {
    // The second row would otherwise begin at 10, where the first one ended.
    thing.SetPosition({0, 0, 0});
    pelm::LinearMoveTimer timer(0, 1, {.moveTime = 1, .mover = thing, .offset = {10, 0, 0}, .power = row.power});
    EXPECT_THAT(Watch(timer, 0.1f, [&] { return thing.Position().x; }), Pointwise(FloatNear(0.01f), row.way));
  }
}

TEST_F(SpecialTimers, MoveAnObjectToAnotherOne) {
  anchor.SetLocalScale({2, 2, 2});
  anchor.SetLocalEuler({0, 90, 0});
  // The offset (0, 0, 1), turned by the 90 degrees of the anchor, becomes (1, 0, 0); the scale of
  // 2 doesn't lengthen it. Following adds the 5 by which the anchor moves later, so both together
  // lead to (6, 0, 0).
  struct {
    bool follow, local;
    Vector3 goal;
  } rows[] = {{false, false, {0, 0, 1}}, {true, false, {5, 0, 1}}, {false, true, {1, 0, 0}}, {true, true, {6, 0, 0}}};
  for (const auto& row : rows) {
    anchor.SetPosition({0, 0, 0});
    pelm::LinearMoveTimer timer(0, 1,
                                {.moveTime = 1,
                                 .mover = thing,
                                 .anchor = anchor,
                                 .offset = {0, 0, 1},
                                 .followAnchor = row.follow,
                                 .localOffset = row.local});
    // This update comes before the anchor moves, so a timer that doesn't follow still ends at the
    // old place.
    timer.Update(0.5f);
    anchor.SetPosition({5, 0, 0});
    for (int i = 0; i < 2; ++i) timer.Update(0.5f);
    EXPECT_TRUE(engine::Near(thing.Position(), row.goal)) << row.follow << row.local << thing.Position().x;
  }
}

TEST_F(SpecialTimers, FadeAMaterial) {
  auto& renderer = thing.Add<engine::MeshRenderer>();
  renderer.SetSharedMaterial(std::make_shared<engine::Material>());
  const auto number = [&] { return renderer.OwnMaterial()->values->floats.at("_Cut"); };
  pelm::MaterialTimer fade(0, 1, 1, thing, "_Cut", 0, 1);
  EXPECT_THAT(Watch(fade, 0.25f, number), ElementsAre(0, 0.25f, 0.5f, 0.75f, 1));
  // With no time to fade in, the first update goes straight to the end value.
  pelm::MaterialTimer at_once(0, 0, 0, thing, "_Cut", 0, 3);
  EXPECT_THAT(Watch(at_once, 0.25f, number), ElementsAre(3));
  pelm::MaterialTimer color(0, 1, 1, thing, "_Color", Vector4(1, 1, 1, 1), Vector4(1, 1, 1, 0));
  EXPECT_THAT(Watch(color, 0.5f, [&] { return renderer.OwnMaterial()->values->colors.at("_Color").a; }),
              ElementsAre(1, 0.5f, 0));
}

class CameraTimers : public SpecialTimers {
 protected:
  CameraTimers() {
    camera.object().tag = "MainCamera";
    Make("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    Frames(2, 0);
  }
  SceneObject& rig = Make("rig");
  engine::Camera& camera = Make("camera", &rig).Add<engine::Camera>();
};

TEST_F(CameraTimers, ZoomAndComeBack) {
  const auto zoom = [&](pelm::Timer& timer) {
    return Watch(timer, 0.25f, [&] {
      // A frame runs between the update and the look at the camera. It has no length, so time
      // passes only through the ticks of the timer.
      Frames(1, 0);
      return camera.field_of_view;
    });
  };
  pelm::CameraScaleTimer there(0, 40, 1);
  EXPECT_THAT(zoom(there), ElementsAre(60, 55, 50, 45, 40));
  // Without a goal it returns to the 60 from before the first zoom, so that one must have run
  // first.
  pelm::CameraScaleTimer back(0, 0.5f);
  EXPECT_THAT(zoom(back), ElementsAre(40, 50, 60));
}

TEST_F(CameraTimers, Shake) {
  const auto shake = [&](pelm::eShakeType type, float amplitude, float acceleration) {
    pelm::CameraShakeTimer timer(0, 1, type, amplitude, 1, acceleration);
    return Watch(timer, 0.25f, [&] {
      Frames(1, 0);
      // Both kinds of move shift the rig along one axis, so the sum serves for either.
      return type == pelm::eShakeType::ZoomInAndOut ? camera.field_of_view : rig.Position().x + rig.Position().y;
    });
  };
  const auto near = [](std::vector<float> values) { return Pointwise(FloatNear(0.001f), values); };
  EXPECT_THAT(shake(pelm::eShakeType::UpAndDown, 1, 0), near({0, 1, 0, -1, 0}));
  // The acceleration changes the amplitude by -4 * 0.25 = -1 in each update: 2 has shrunk to 0 by
  // the second one, and stays there instead of growing the other way. In the next row -2 has
  // become -1.5 by the second update and -1 by the fourth.
  EXPECT_THAT(shake(pelm::eShakeType::LeftAndRight, 2, -4), near({0, 0, 0, 0, 0}));
  EXPECT_THAT(shake(pelm::eShakeType::LeftAndRight, -2, 1), near({0, -1.5f, 0, 1, 0}));
  // Here the amplitude is a share of the view: 0.1 of 60 is 6 to either side.
  EXPECT_THAT(shake(pelm::eShakeType::ZoomInAndOut, 0.1f, 0), near({60, 66, 60, 54, 60}));
}

}  // namespace
