/*
 * Sets the stage for battle tests: two fighters, a camera rig below a "BattleCamera" root, and
 * time lines that a test writes as JSON. A test first calls Write, which stores a template and
 * makes a pool for it, and then Play, which starts the time line from fighter to enemy.
 */
#pragma once

#include "actor/camera/camera_module.h"
#include "actor/camera/control/touch_camera.h"
#include "assets/pools/pool_module.h"
#include "battle/camera/battle_camera.h"
#include "battle/ormun_battle_engine.h"
#include "battle/ormun_battle_formation.h"
#include "engine/asset/template.h"
#include "engine/base/random.h"
#include "engine/data/format.h"
#include "framework/game_modules.h"
#include "tests/actor/figures.h"

namespace tests {

/// Two fighters who face each other over ten metres, and a camera that sees them.
class Battle : public Figures {
 protected:
  // The members are built before this body runs, so the camera nodes and both fighters already
  // exist here. The formation places match the fighters' own, at -5 and 5.
  Battle() {
    rig.Add<pelm::TouchCamera>();
    rig.Add<pelm::BattleCamera>();
    node.SetLocalPosition({0, 2, 0});
    rig.SetParent(&node, false);
    rig.SetLocalPosition({0, 3, -8});
    auto& formation = pelm::OrmunBattleFormation::Instance();
    formation.SetFormationSize(1, 1, 2);
    formation.SetFormationPos(1, 1, -5, 0, 0);
    formation.SetFormationPos(2, 1, 5, 0, 0);
    Frames(3);
    pelm::OrmunBattleEngine::GetBattleCameraRoot();
  }

  // Runs while the members are still being initialized, so it may use only what the base class
  // offers.
  pelm::OrmunActorCtrl& Fighter(const std::string& name, int force, float x) {
    SceneObject& object = Make(name);
    for (const char* part : {"Root", "Body", "Shadow", "RootBuff", "Name_01"}) object.AddChild(part);
    object.Add<engine::ClipPlayer>().Add(std::make_shared<engine::Clip>(), "Ani_" + name + "_Idle_01");
    object.SetPosition({x, 0, 0});
    // Looks towards the middle: at x = -5 the direction is +5. An x of 0 would give no direction.
    object.SetForward({-x, 0, 0});
    auto& actor = object.Add<pelm::OrmunActorCtrl>();
    actor.Initialize(1, force);
    return actor;
  }

  /// The steps as a template has them: R"("OrmunCmtMove": {"End": 0.5})".
  void Write(const std::string& name, const std::string& steps, const std::string& settings = "") {
    // A comma precedes the steps, so they mustn't be empty.
    files[name + ".template.json"] =
        R"({"name": ")" + name + R"(", "OrmunCmtTimeLineCtrl": {)" + settings + "}, " + steps + "}";
    // Keeps the template alive, as the pool is given only the address of its object.
    templates.push_back(engine::The<engine::Resources>().Load<engine::Template>(name));
    ASSERT_TRUE(templates.back()) << name;
    pelm::Module<pelm::PoolModule>().CreatePool(name, &templates.back()->object(), 1, false, nullptr);
  }
  // The result is dereferenced at once, so the name must have been written before.
  pelm::OrmunCmtTimeLineCtrl& Play(const std::string& name, bool loop = false) {
    return *pelm::OrmunBattleEngine::PlayTimeLine(name, &fighter.object(), &enemy.object(),
                                                  pelm::PlayTimeLineMode::DEFAULT_MODE, loop);
  }

  using SceneObject = engine::SceneObject;
  std::vector<std::shared_ptr<engine::Template>> templates;
  SceneObject& root = Make("BattleCamera");
  SceneObject& node = root.AddChild("CameraNode");
  SceneObject& rig = camera.object();
  pelm::OrmunActorCtrl &fighter = Fighter("Ada", 1, -5), &enemy = Fighter("Ben", 2, 5);
};

}  // namespace tests
