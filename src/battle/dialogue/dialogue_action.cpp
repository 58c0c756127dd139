/*
 * Stands between the script module and the stage that owns a dialogue's course. Start and End call
 * the script, and the script answers through DialogueFireEvent, at once or after a delay, which
 * hands the event to the stage. Init has to come before End, which reads info_ without a check.
 */
#include "battle/dialogue/dialogue_action.h"

#include "battle/dialogue/dialogue_stage.h"
#include "engine/object/scene_object.h"
#include "engine/type/convert.h"
#include "script/host/call_method.h"

namespace pelm {

void DialogueAction::Init(std::shared_ptr<DialogueStage> stage, std::shared_ptr<DStepInfo> info) {
  stage_ = std::move(stage);
  info_ = std::move(info);
}

// The script gets the action itself, so that it can ask for the entry and send events back.
void DialogueAction::Start() { CallMethod("GL_DialogueCtrl", "OnStartCallBack", {engine::ToValue(this)}); }

// Only numbers are passed here, so the script needn't hold on to the action.
void DialogueAction::End() {
  CallMethod("GL_DialogueCtrl", "OnEndCallBack",
             {engine::ToValue(info_->stage_id), engine::ToValue(info_->step_index)});
}

void DialogueAction::Release() {
  StopRoutines();
  object().Destroy();
}

void DialogueAction::DialogueFireEvent(int event, int parameter) {
  // The copied pointer keeps the stage alive during OnEvent, even if that releases this action and
  // its stage_. Before Init the event is dropped.
  if (stage_) std::shared_ptr(stage_)->OnEvent(*this, event, parameter);
}

void DialogueAction::DialogueFireEvent(float delay, int event, int parameter) {
  // The lambda holds a bare this, so it mustn't run after the action is gone.
  CallAfter(delay, [=, this] { DialogueFireEvent(event, parameter); });
}

void DialogueAction::DelayCallLuaFunction(float delay, engine::Callable function) {
  if (function) CallAfter(delay, [function] { function(); });
}

void DStepInfo::Describe(engine::TypeOf<DStepInfo>& type) {
  type.ForScripts()
      .Constructor<>()
      .Field<&DStepInfo::stage_id>()
      .Field<&DStepInfo::step_id>()
      .Field<&DStepInfo::step_index>();
}

void DialogueAction::Describe(engine::TypeOf<DialogueAction>& type) {
  using Self = DialogueAction;
  // The overloads differ in their number of arguments. The one with a single argument needs its
  // own lambda because a default argument isn't part of a method's type.
  type.ForScripts()
      .Method<&Self::GetStepInfo>()
      .Method("DialogueFireEvent", [](Self& self, int event) { self.DialogueFireEvent(event); })
      .Method("DialogueFireEvent",
              [](Self& self, int event, int parameter) { self.DialogueFireEvent(event, parameter); })
      .Method("DialogueFireEvent", [](Self& self, float delay, int event,
                                      int parameter) { self.DialogueFireEvent(delay, event, parameter); })
      .Method<&Self::DelayCallLuaFunction>()
      .Computed("DStageID", &Self::DStageID)
      .Computed("DStepID", &Self::DStepID)
      .Computed("DoNotOperating", [](const Self&) { return 0; });  // scripts ask for it; no table sets it
}

}  // namespace pelm
