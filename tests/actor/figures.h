#pragma once

#include "actor/figure/ormun_actor_ctrl.h"
#include "assets/asset_bundle_module.h"
#include "assets/resource_manager.h"
#include "engine/base/text.h"
#include "engine/render/camera.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"

namespace tests {

/// A game with figures in its bundles, plain ones that can do a few things, and a main camera.
///
/// Mira walks, strikes, is hit and dies, each for one second; the post only stands about.
class Figures : public World {
 protected:
  Figures() {
    BundleFiles bundles;
    AddFigure(bundles, "Mira", {"Idle_01", "Run_01", "Hurt_01", "Death_01", "Atk_01", "Skill_01", "Skill_03"});
    AddFigure(bundles, "Post", {"Idle_01"});
    bundles["sss_bheroaudio_move/SSS_BHeroAudio_Move.template.json"] = R"({"OrmunCmtTimeLineCtrl": {}})";
    bundles["bcommon_die_01/BCommon_Die_01.template.json"] = R"({"ParticleSystem": {}})";
    bundles["bcommon_box_gold/BCommon_Box_Gold.template.json"] = R"({"ParticleSystem": {}})";
    for (const std::string bubble :
         {"BubbleInfo", "BubblePlayerName", "BubbleWord", "BubbleDWorldTitle", "BubbleDrawEquip"}) {
      const std::string name = "UI_" + bubble + "_Item";
      bundles[engine::Lower(name) + "/" + name + ".template.json"] = "{}";
    }
    bundles["lua_64/Main.lua"] = "function Main() end";  // for tests that start the scripts
    StartBundles(bundles);
    pelm::GameManager::initialize = true;  // without scripts
    Make("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    pelm::AssetBundleModule::GetInst()->ReleaseMode = pelm::AssetBundleReleaseMode::IMMEDIATELY;
    pelm::BundleTable::IsGCInThisLoading = true;  // what nobody holds goes at once
    camera.object().tag = "MainCamera";
  }

  static void AddFigure(BundleFiles& bundles, const std::string& name, const std::vector<std::string>& clips) {
    const std::string folder = engine::Lower(name) + "/";
    std::string list;
    for (const std::string& clip : clips) {
      const std::string file = folder + "Ani_" + name + "_" + clip;
      bundles[file + ".clip.json"] = R"({"curves": {"Body": {"position.y": [[0, 0], [1, 1]]}}})";
      list += (list.empty() ? "\"" : ", \"") + file + "\"";
    }
    bundles[folder + name + ".template.json"] =
        R"({"layer": "Character", "ClipPlayer": {"clips": [)" + list + R"(]}, "children": [
            {"name": "Body"}, {"name": "Shadow"}, {"name": "RootBuff"}, {"name": "Name_01"}, {"name": "Collider", "BoxCollider": {"size": [1, 1.6, 1]}}]})";
  }

  static bool IsLoaded(const std::string& bundle) {
    return pelm::AssetBundleModule::GetInst()->GetLoadedAssetBundle(bundle + ".ormun3d") != nullptr;
  }
  void FinishLoading() {
    Frames(1, 0);  // what is there already comes with the next one
    WaitUntil([] { return !pelm::AssetBundleModule::GetInst()->IsLoadingAB(); });
  }

  engine::Camera& camera = Make("Camera").Add<engine::Camera>();
};

}  // namespace tests
