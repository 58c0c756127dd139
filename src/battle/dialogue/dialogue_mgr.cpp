/*
 * Plays one dialogue stage at a time from a table that is read when first needed. PlayStage ends
 * the present stage, looks up the entries of the new one and enters it. The stage is in entering_
 * while Enter runs and in stage_ afterwards, and EndStage can end it in either. OnExit forgets
 * both, tells the script and goes on to the next stage.
 */
#include "battle/dialogue/dialogue_mgr.h"

#include <stdexcept>

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/data/json.h"
#include "engine/type/type_of.h"
#include "script/host/call_method.h"

namespace pelm {

DialogueMgr& DialogueMgr::Instance() { return OfVisit<DialogueMgr>(); }

std::optional<std::vector<int>> DialogueMgr::LoadDialogueCofig(int stage) {
  std::optional<std::vector<int>> entries;
  engine::Guard("Reading the dialogues", [&] {
    // The file is read only while there is no table; after a failure the next call tries again.
    const auto file = table_ ? std::nullopt : ResourceManager::LoadConfigBytes("normal/DialogueBase");
    if (file) table_ = JsonManager::Parse2Table(*file);
    const ConfigRow* row = table_ ? table_->UseRow(stage) : nullptr;
    const auto* list = row ? row->GetList("step_index") : nullptr;
    if (!list) return;
    std::vector<int> read;
    for (const engine::Json& entry : *list) read.push_back(ToInt(entry));
    // Handed over only when the whole list is converted, so a bad entry gives no result instead of
    // half a list.
    entries = std::move(read);
  });
  return entries;
}

void DialogueMgr::PlayStage(int id) {
  // Has to come before EndStage, as 0 must not end a running dialogue.
  if (id == 0) return;
  EndStage();
  const auto entries = LoadDialogueCofig(id);
  // The earlier stage has been ended by now, so an unknown number doesn't bring it back.
  if (!entries) return DebugLog::LogErrorFormat("LoadDialogueCofig Error, _iIndex : {0}", id);
  const auto stage = std::make_shared<DialogueStage>(id, *entries);
  entering_ = stage;
  stage->Enter();
  if (entering_ == stage) {  // otherwise a script has begun another meanwhile, or it is over already
    entering_ = nullptr;
    stage_ = stage;
  }
}

void DialogueMgr::EndStage(bool tell_actions) {
  // The local pointer keeps the stage alive while OnExit clears the members.
  if (const auto stage = stage_ ? stage_ : entering_) stage->Exit(0, tell_actions);
}

void DialogueMgr::OnExit(int next_stage) {
  // Cleared before the script is called: if it starts another stage there, EndStage must not find
  // this one and exit it again.
  stage_ = entering_ = nullptr;
  CallMethod("GL_DialogueCtrl", "OnCloseUICallBack");
  // With 0 nothing follows, and the dialogue is over.
  PlayStage(next_stage);
}

int DialogueMgr::StageId() const {
  // While the first step is being entered, stage_ is still null, so this throws then as well.
  if (!stage_) throw std::logic_error("there is no dialogue");
  return stage_->Id();
}

void DialogueMgr::Describe(engine::TypeOf<DialogueMgr>& type) {
  type.ForScripts()
      .Method<&DialogueMgr::PlayStage>()
      .Method("OnReset", [](DialogueMgr& self) { self.EndStage(); })
      .Method<&DialogueMgr::ClearStage>()
      .Method<&DialogueMgr::Clear>()
      .Method<&DialogueMgr::GetCurStepActionCount>()
      .Method("FireEvent",
              [](DialogueMgr& self, int event, int /*parameter*/) {  // only an action can send a dialogue on
                // With a stage, 1 to 4 pass silently, while 0 or 5 is logged.
                if (self.stage_ && (event < 1 || event > 4))
                  DebugLog::LogErrorFormat("[Dialogue]Stage event out of range!");
              })
      .Computed("StageId", &DialogueMgr::StageId);
}

}  // namespace pelm
