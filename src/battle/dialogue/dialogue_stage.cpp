/*
 * Runs a dialogue step by step. GoTo swaps the actions of one step for those of another, OnEvent
 * turns what an action reports into such a move, and Exit hands over to DialogueMgr. Starting or
 * ending an action may lead back into this class, so the lists are copied before they are walked,
 * and GoTo looks at step_ again before it starts the new actions.
 */
#include "battle/dialogue/dialogue_stage.h"

#include <algorithm>

#include "assets/pools/pool_module.h"
#include "battle/dialogue/dialogue_mgr.h"
#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"

namespace pelm {

using Actions = std::vector<engine::Ref<DialogueAction>>;

DialogueStage::DialogueStage(int id, const std::vector<int>& entries) : id_(id) {
  for (const int entry : entries) {
    auto info = std::make_shared<DStepInfo>();
    info->stage_id = id;
    // Entries 101, 201 and 102 make a step 1 with two entries and a step 2 with one.
    info->step_id = entry % 100;
    info->step_index = entry;
    auto& step = steps_[info->step_id];
    if (!step) step = std::make_shared<Step>();
    step->entries.push_back(std::move(info));
  }
}

int DialogueStage::ActionCount() const { return step_ ? static_cast<int>(step_->actions.size()) : 0; }

void DialogueStage::Enter() {
  step_id_ = 0;
  GoTo(1);
}

void DialogueStage::Enter(Step& step) {
  if (step.actions.empty()) {
    for (const auto& info : step.entries) {
      auto& action = RootObject("DialogueActionRoot").AddChild("GL_DialogueCtrl").Add<DialogueAction>();
      action.Init(shared_from_this(), info);
      step.actions.emplace_back(action);
    }
  }
  for (const auto& action : Actions(step.actions)) {
    if (action && std::ranges::count(step.actions, action)) action->Start();  // unless one before has ended it
  }
}

void DialogueStage::End(Step& step, const Actions& actions, bool tell) {
  for (const auto& action : actions) {
    if (std::erase(step.actions, action) == 0 || !action) continue;  // somebody else was faster
    if (tell) action->End();
    if (action) action->Release();
  }
}

void DialogueStage::GoTo(int id) {
  step_id_ = id != 0 ? id : step_id_ + 1;
  const auto next = steps_.find(step_id_);
  // step_ changes before the old actions end. An event that one of them sends meanwhile is dropped
  // by OnEvent, since it is not in the list of the current step.
  const auto before = std::exchange(step_, next == steps_.end() ? nullptr : next->second);
  if (!step_) return Exit(0);
  const auto step = step_;
  if (before) End(*before, Actions(before->actions), true);
  if (step == step_) Enter(*step);
}

void DialogueStage::Exit(int next_stage, bool tell_actions) {
  if (const auto step = std::exchange(step_, nullptr)) End(*step, Actions(step->actions), tell_actions);
  if (std::exchange(step_id_, 0) == 0) return DialogueMgr::Instance().PlayStage(next_stage);  // it was over already
  steps_ = {};
  DialogueMgr::Instance().OnExit(next_stage);
}

void DialogueStage::OnEvent(DialogueAction& action, int event, int parameter) {
  // Keeps the step alive when Exit empties steps_ further down.
  const auto step = step_;
  if (!step || !std::ranges::count(step->actions, &action, &engine::Ref<DialogueAction>::Get)) return;
  const Actions actions = step->actions;
  switch (event) {
    case DialogueAction::kDestroy:
      End(*step, {engine::Ref(action)}, false);
      if (step->actions.empty()) GoTo(0);
      break;
    case DialogueAction::kNextStep:
      if (parameter >= 0) GoTo(parameter);  // otherwise it stays here, with nothing to show
      // If GoTo found a step, it has ended these already and nothing happens here. If it found
      // none, it left through Exit with step_ already null, and the old actions are still to be
      // ended.
      End(*step, actions, true);
      break;
    case DialogueAction::kCloseStage:
      End(*step, actions, true);
      Exit(parameter);
      break;
    case DialogueAction::kNextStage:
      GoTo(0);  // first, for a last word
      End(*step, actions, true);
      // If GoTo found no further step, step_id_ is 0 by now, and this goes straight to PlayStage.
      Exit(parameter);
      break;
    default: break;
  }
}

}  // namespace pelm
