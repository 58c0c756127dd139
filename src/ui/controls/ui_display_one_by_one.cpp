/*
 * Counts requests and shows them one after another with pooled copies. ShowOne adds to pending_
 * and calls ShowNext unless a later call is already booked, which is_coming_ tells. ShowNext puts
 * away the current item, spawns the next and books itself again through ComeAgain. AutoRecycleTime
 * runs on timers_, which Update moves on.
 */
#include "ui/controls/ui_display_one_by_one.h"

#include "engine/base/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/area.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

void UIDisplayOneByOne::OnCreate() {
  if (Prefab) MakePool();
}

void UIDisplayOneByOne::MakePool() {
  pool_ = std::make_shared<GameObjectPool>("_", Prefab.Get(), 2, &ItemTemplate::PutAtOrigin, false, &object());
}

void UIDisplayOneByOne::ShowOne() {
  ++pending_;
  if (!is_coming_) ShowNext();
}

void UIDisplayOneByOne::ComeAgain(double seconds) {
  is_coming_ = true;
  CallLater(*this, static_cast<float>(seconds), [this] {
    // Cleared first: if ShowNext finds nothing, the next ShowOne must start the chain again.
    is_coming_ = false;
    ShowNext();
  });
}

/// Comes again some time after each item, until it finds nothing to show.
void UIDisplayOneByOne::ShowNext() {
  if (pending_ <= 0) return;
  const double now = The<engine::Clock>().Time(), wait = MiniInterval - (now - last_show_);
  // last_show_ starts at 0: with MiniInterval 2, a single request at 0.5 waits 1.5 seconds.
  if (pending_ == 1 && wait > 0) return ComeAgain(wait);

  Recycle(current_.Get());
  --pending_;
  // Prefab may have been set after OnCreate.
  if (!pool_) MakePool();
  SceneObject* item = pool_->Spawn(engine::kZero, engine::kNoRotation);
  if (!item) return;
  current_ = item;
  engine::Area::On(*item).SetAnchoredPosition3D(engine::kZero);
  is_coming_ = true;  // for what OnShowItem asks for
  // A ShowOne from inside this call just counts up; otherwise it would recycle the item being
  // filled.
  OnShowItem(item);
  last_show_ = now;
  if (AutoRecycleTime > 0) {
    recycling_ = timers_.Wait(AutoRecycleTime, [this, shown = engine::Ref(item)] { Recycle(shown.Get()); });
  }
  // Also with nothing pending, so that a request within the interval waits for its end.
  ComeAgain(MiniInterval);
}

void UIDisplayOneByOne::Recycle(SceneObject* item) {
  if (!item || !pool_) return;
  if (current_ == item) {
    current_ = nullptr;
    if (recycling_) recycling_->Stop();  // it would hide the copy when it shows something else
  }
  pool_->UnSpawn(*item);
}

void UIDisplayOneByOne::Update() { timers_.OnUpdate(The<engine::Clock>().FrameTime()); }

void UIDisplayOneByOne::Describe(engine::TypeOf<UIDisplayOneByOne>& type) {
  type.ForScripts()
      .Field<&UIDisplayOneByOne::Prefab>()
      .Field<&UIDisplayOneByOne::MiniInterval>()
      .Field<&UIDisplayOneByOne::AutoRecycleTime>()
      .Field<&UIDisplayOneByOne::OnShowItem>()
      .Method<&UIDisplayOneByOne::ShowOne>()
      .Method<&UIDisplayOneByOne::Recycle>();
}

}  // namespace pelm
