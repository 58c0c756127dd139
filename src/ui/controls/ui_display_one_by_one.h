#pragma once

#include "assets/pools/game_object_pool.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "framework/timers/timer_mgr.h"
#include "ui/item_template.h"

namespace pelm {

/// Shows one item at a time, such as a notice. Those that come too fast wait for their turn. All times are seconds of
/// game time.
class UIDisplayOneByOne : public engine::Behaviour {
 public:
  ItemTemplate Prefab;
  float MiniInterval = 0;       // from one item to the next
  float AutoRecycleTime = -1;   // after which an item goes by itself; 0 and less is never
  engine::Callable OnShowItem;  // (item), which it fills

  void ShowOne();  // one more
  void Recycle(engine::SceneObject* item);

  static void Describe(engine::TypeOf<UIDisplayOneByOne>& type);

 private:
  void OnCreate() override;
  void Update() override;
  void MakePool();
  void ShowNext();
  void ComeAgain(double seconds);

  std::shared_ptr<GameObjectPool> pool_;
  int pending_ = 0;
  bool is_coming_ = false;  // a later moment takes what is asked for now
  double last_show_ = 0;
  engine::Ref<engine::SceneObject> current_;
  TimerMgr timers_;
  TimerMgr::TimerPtr recycling_;
};

}  // namespace pelm
