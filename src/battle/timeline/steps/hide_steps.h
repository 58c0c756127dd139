#pragma once

#include "battle/timeline/ormun_cmt_base.h"
#include "engine/render/renderer.h"

namespace pelm {

enum class HidePelmoraType {
  SELF_OTHER,        // the fighter's side without the fighter
  TARGET_FORCE,      // the other side
  BOTH,              // everybody but the fighter
  TARGET_OTHER,      // all on the other side but the target
  SELF,              // only the fighter
  TARGET,            // only the target
  TARGET_OTHER_ROW,  // the target's row
  TARGET_OTHER_COL,  // the target's column
};

/// Some of the creatures can't be seen. Scripts hide and show a side: Battle.ShowPelmora(force, show, slots).
class OrmunCmtHidePelmoras : public OrmunCmtBase {
 public:
  HidePelmoraType HideType = HidePelmoraType::SELF_OTHER;

  void Pause(bool paused) override;  // everybody is there while the battle is paused
  static void Describe(engine::TypeOf<OrmunCmtHidePelmoras>& type);

 private:
  bool CanBegin() const override;
  void OnPlay() override;
  void OnStop(bool force) override;

  std::vector<int> sides_;  // that it has hidden, or parts of them
};

/// The scene disappears behind a black curtain. What the battle needs stays: cameras, fighters, effects.
class OrmunCmtHideScene : public OrmunCmtBase {
 public:
  float FadeTime = 0;  // seconds

  void Pause(bool paused) override;
  static void Describe(engine::TypeOf<OrmunCmtHideScene>& type);

 private:
  void OnInit() override;
  void OnPlay() override;
  void OnGo(float seconds) override;
  void OnStop(bool force) override;
  void HideRoots();
  void SetCurtain(float alpha);

  engine::Ref<engine::MeshRenderer> curtain_;
  std::vector<engine::Ref<engine::SceneObject>> hidden_;
  bool is_hidden_ = false;
};

}  // namespace pelm
