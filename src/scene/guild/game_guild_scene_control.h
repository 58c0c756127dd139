#pragma once

#include <map>
#include <string>

#include "engine/type/callable.h"
#include "scene/people/crowd.h"
#include "scene/touch/scene_touch.h"

namespace pelm {

/// The hall of the guild, where its members walk about. A tap tells the script the name of the farthest thing.
class GameGuildSceneControl : public SceneDollBase {
 public:
  static GameGuildSceneControl* GetInst();

  struct Member {
    std::string model;
    int scale = 100;  // in percent
    int id = 0;
    std::string name;
    engine::Vector3 position{0, 0, 0};
    bool wanders = false;  // from one registered place to another; the own player never does
    int head_offset = 100;
    bool is_own = false;
  };
  void CreateOtherPlayer(const Member& member);
  void RemoveOnePlayer(int id) { members_.Remove(id, true); }
  void RemoveAllPlayer() { members_.Clear(); }
  bool OnePlayerGoto(int id, engine::Vector3 target) { return members_.Send(id, target); }
  bool OnePlayerGotoObj(int id, engine::SceneObject& target);

  void Release();  // all of them, and whoever waits for the clock

  // Of members who are created from now on.
  float PlayerMoveSpeed = 8, PlayerMoveAcceleration = 100, PlayerMoveAniSpeed = 1;
  bool IsCanJoyStickUntilAutoGoto = true;

  engine::Callable GetClickObjFun;
  std::string ClickObjParam;  // the name of what was tapped last

  static void Describe(engine::TypeOf<GameGuildSceneControl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { touch_.End(); }
  void OnDestroy() override { Release(); }

  void TellTapped(const SceneTouch::Hits& hits);

  engine::Ref<engine::SceneObject> m_OtherHeroRoot;
  Crowd members_{*this};
  std::map<int, engine::Ref<engine::SceneObject>> places_;
  SceneTouch touch_;
};

}  // namespace pelm
