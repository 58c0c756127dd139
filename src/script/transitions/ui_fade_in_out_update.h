#pragma once

#include <functional>
#include <optional>

#include "engine/object/behaviour.h"
#include "engine/tween/tween.h"
#include "framework/timers/timer_mgr.h"

namespace engine {
class Image;
}

namespace pelm {

/// The panel that covers the screen with black: on the root of its template.
class UI_FadeInOut_Update : public engine::Behaviour {
 public:
  /// The colour changes in real time, and the end is told in game time.
  void Fade(bool toBlack, float seconds, std::function<void()> whenDone);
  void Forget();  // drops the callbacks that wait for a fade to end

  static void Describe(engine::TypeOf<UI_FadeInOut_Update>& type);

 private:
  void Update() override;

  engine::Ref<engine::Image> m_Image_Black;
  std::optional<engine::Tween> fade_;
  TimerMgr timers_;
};

}  // namespace pelm
