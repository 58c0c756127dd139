#pragma once

#include <memory>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"

namespace pelm {

class DialogueStage;

/// What a dialogue shows at a time: one of the entries of a step, by its number in the table.
class DStepInfo : public engine::SharedObject {
 public:
  int stage_id = 0;
  int step_id = 0;     // the last two digits of the entry's number
  int step_index = 0;  // the whole number, by which scripts know what to show

  static void Describe(engine::TypeOf<DStepInfo>& type);
};

/// Shows an entry of a dialogue: the script module GL_DialogueCtrl does that, and tells here how it goes on.
class DialogueAction : public engine::Behaviour {
 public:
  enum Event { kDestroy, kNextStep, kCloseStage, kNextStage };

  void Init(std::shared_ptr<DialogueStage> stage, std::shared_ptr<DStepInfo> info);
  void Start();    // tells the script
  void End();      // tells the script
  void Release();  // the entry is gone then

  /// This entry is done; on to a step (0: the next), to the end, or to another stage. Others are ignored.
  void DialogueFireEvent(int event, int parameter = 0);
  void DialogueFireEvent(float delay, int event, int parameter);  // unless it is gone by then
  void DelayCallLuaFunction(float delay, engine::Callable function);

  const std::shared_ptr<DStepInfo>& GetStepInfo() const { return info_; }
  int DStageID() const { return info_ ? info_->stage_id : 0; }
  int DStepID() const { return info_ ? info_->step_id : 0; }

  static void Describe(engine::TypeOf<DialogueAction>& type);

 private:
  std::shared_ptr<DialogueStage> stage_;
  std::shared_ptr<DStepInfo> info_;
};

}  // namespace pelm
