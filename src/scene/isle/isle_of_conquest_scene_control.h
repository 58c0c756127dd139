#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "actor/figure/anim_type.h"
#include "engine/input/gesture.h"
#include "engine/tween/tween.h"
#include "scene/isle/isle_view.h"
#include "scene/people/scene_char_ctrl.h"

namespace pelm {

/// The isle that guilds fight for: a map on which scripts let figures walk, and pointers at the screen's edge show what
/// lies beyond it.
class IsleOfConquestSceneControl : public SceneCharCtrl {
 public:
  IsleOfConquestSceneControl();

  static IsleOfConquestSceneControl* Instance();

  void Clear() override;
  void CreatePlayer(const std::string& id, const std::string& model, float scale,
                    std::function<void(engine::SceneObject*)> loaded);
  /// Along points, of which three numbers each make one. A new way takes the place of the old one, which tells nobody.
  void MovePlayer(const std::string& id, std::vector<float> path, std::function<void()> finished);
  void PlayPlayerAnime(int id, AnimType kind, bool stopsDying);
  /// Puts a pointer to the edge of the screen, and turns its arrow towards something.
  void SetPointerRot(const engine::SceneObject& target, engine::SceneObject& pointer);

  std::function<void(engine::SceneObject* hit)> OnGestureTapCallback;  // null if nothing was hit
  std::function<void(float x, float z)> OnGesturePanCallback;
  std::function<void(float x, float y)> OnGesturePanCompleteCallback;
  std::function<void()> UpdateFun;

  static void Describe(engine::TypeOf<IsleOfConquestSceneControl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

  static engine::Routine Walk(engine::Ref<IsleOfConquestSceneControl> isle, std::string id, std::vector<float> path,
                              std::function<void()> finished);
  void StopWalk(const std::string& id);
  void Tap(const engine::TapGesture& tap);
  void Pan(const engine::PanGesture& pan);
  float RandomHeight() const;

  engine::Ref<engine::SceneObject> m_dollRoot;
  float WalkSpeed = 8;  // metres per second
  std::vector<float> RandomHeightList;

  IsleView view_;
  struct Way {
    engine::RoutineHandle routine;
    engine::Tween move, turn;
  };
  std::map<std::string, Way> ways_;
  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::PanGesture> pan_;
  float zoom_ = 0;  // of the camera: while the isle is seen, that of the other scenes, and else its own
};

}  // namespace pelm
