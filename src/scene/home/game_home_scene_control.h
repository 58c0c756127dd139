#pragma once

#include <string>
#include <vector>

#include "engine/type/callable.h"
#include "scene/people/scene_doll_base.h"
#include "scene/touch/scene_touch.h"

namespace pelm {

class PlayerMoveController;

/// The player's home. A tap tells the script the name of the nearest thing.
class GameHomeSceneControl : public SceneDollBase {
 public:
  static GameHomeSceneControl* GetInst();
  static bool& IsFirstEnterHome();  // in this visit, as scripts see it

  void CreateHomePlayer(const std::string& model, int scale, int id);
  void ReleaseObj();  // the player
  void ResetModelShadowCaster();
  void SetCanHideObjShowState(bool show, bool withPlayer);  // what can be touched, and bubbles

  engine::Callable GetClickObjFun;
  std::string ClickObjParam;  // the name of what was tapped last

  static void Describe(engine::TypeOf<GameHomeSceneControl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override { touch_.Begin(); }
  void OnDisable() override;

  void OnPlayerLoaded(DollControl& doll);
  void TellTapped(const SceneTouch::Hits& hits);

  engine::Ref<engine::SceneObject> m_OwnHeroRoot, m_SceneObjsRoot;
  engine::Ref<PlayerMoveController> player_;
  SceneTouch touch_;
};

}  // namespace pelm
