#pragma once

#include <map>
#include <memory>
#include <vector>

#include "battle/dialogue/dialogue_action.h"

namespace pelm {

/// One dialogue: steps by number, each with entries that are shown together.
///
/// Scripts are called at every turn, and may send it anywhere from within.
class DialogueStage : public std::enable_shared_from_this<DialogueStage> {
 public:
  DialogueStage(int id, const std::vector<int>& entries);  // 203 is the second entry of step 3

  void Enter();  // its first step
  /// Ends it, and goes on with another stage; 0 is none.
  void Exit(int next_stage, bool tell_actions = true);

  int Id() const { return id_; }
  int ActionCount() const;  // that are shown
  void OnEvent(DialogueAction& action, int event, int parameter);

 private:
  struct Step {
    std::vector<std::shared_ptr<DStepInfo>> entries;
    std::vector<engine::Ref<DialogueAction>> actions;  // while they are shown
  };
  void Enter(Step& step);
  void GoTo(int step);  // 0 is the next
  static void End(Step& step, const std::vector<engine::Ref<DialogueAction>>& actions, bool tell);

  const int id_;
  std::map<int, std::shared_ptr<Step>> steps_;
  int step_id_ = 0;             // 0: it is over
  std::shared_ptr<Step> step_;  // null if there is no step of that number
};

}  // namespace pelm
