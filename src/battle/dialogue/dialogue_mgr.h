#pragma once

#include <memory>
#include <optional>

#include "battle/dialogue/dialogue_stage.h"
#include "config/data/config_table.h"
#include "engine/type/object.h"

namespace pelm {

/// Plays the dialogues of the table "normal/DialogueBase". What one sees of them is the work of the script module
/// GL_DialogueCtrl; docs/battle.md tells how they go together.
class DialogueMgr : public engine::SharedObject {
 public:
  static DialogueMgr& Instance();

  void PlayStage(int stage);  // 0 leaves all as it is
  void EndStage(bool tell_actions = true);
  void ClearStage() { stage_ = nullptr; }  // forgets it, and tells nobody
  void Clear() { table_.reset(); }         // the table is read anew

  int StageId() const;  // throws std::logic_error without a dialogue
  int GetCurStepActionCount() const { return stage_ ? stage_->ActionCount() : -1; }

  static void Describe(engine::TypeOf<DialogueMgr>& type);

 private:
  friend class DialogueStage;
  void OnExit(int next_stage);
  std::optional<std::vector<int>> LoadDialogueCofig(int stage);  // empty if there is no such stage

  std::optional<ConfigTable> table_;
  std::shared_ptr<DialogueStage> stage_;
  std::shared_ptr<DialogueStage> entering_;  // its first step is being shown
};

}  // namespace pelm
