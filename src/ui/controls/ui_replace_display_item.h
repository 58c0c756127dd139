#pragma once

#include <deque>
#include <vector>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "framework/timers/timer_mgr.h"
#include "ui/item_template.h"

namespace pelm {

/// Shows a few items at a time, such as what the player has just got. While there is no room the next ones wait, and
/// then take the place of the oldest. All times are seconds of game time.
class UIReplaceDisplayItem : public engine::Behaviour {
 public:
  ItemTemplate Prefab;
  int MaxCount = 0;                     // items at a time
  float RemainSeconds = 0;              // how long an item stays at most
  float MinSeconds = 0;                 // and at least, while others wait for its place
  engine::Callable OnShowNext, OnHide;  // (item): it is to be filled; it has gone

  void AddOne();  // one more
  void ForceHide(engine::SceneObject* item);

  static void Describe(engine::TypeOf<UIReplaceDisplayItem>& type);

 private:
  struct Entry {
    engine::Ref<engine::SceneObject> item;
    double shown_at = 0;
    TimerMgr::TimerPtr hiding;
  };

  void Update() override;
  bool HasRoom() const { return static_cast<int>(shown_.size()) < MaxCount; }
  void ShowNext();
  void Replace();
  void Hide(size_t place);

  std::vector<Entry> shown_;                           // the oldest first
  std::deque<engine::Ref<engine::SceneObject>> free_;  // for later
  int pending_ = 0;
  int replaceable_ = 0;  // more than 0 while some are being replaced
  TimerMgr timers_;
};

}  // namespace pelm
