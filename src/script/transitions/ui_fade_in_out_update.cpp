/*
 * Fades a black image with a tween and reports the end through a timer of its own. The two run on
 * different clocks, so the report may not come just when the colour arrives.
 */
#include "script/transitions/ui_fade_in_out_update.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"

namespace pelm {

static constexpr engine::Color kClear{0, 0, 0, 0}, kBlack{0, 0, 0, 1};

void UI_FadeInOut_Update::Fade(bool toBlack, float seconds, std::function<void()> whenDone) {
  // Without the image the callback is dropped too.
  if (!m_Image_Black) return;
  // Two tweens would otherwise both write the colour. The callback of the earlier fade still waits
  // in timers_.
  if (fade_) fade_->Stop();
  const engine::Color goal = toBlack ? kBlack : kClear;
  if (seconds > 0) {
    // Starts from the opposite colour, even if an earlier fade was stopped half way.
    m_Image_Black->SetColor(toBlack ? kClear : kBlack);
    m_Image_Black->catches_pointer = true;  // nothing can be touched meanwhile
    fade_ = ColorTo(*m_Image_Black, goal, seconds).Unscaled().Then([image = m_Image_Black] {
      image->catches_pointer = false;
    });
  } else {
    m_Image_Black->SetColor(goal);
    m_Image_Black->catches_pointer = toBlack;
  }
  timers_.Wait(seconds, std::move(whenDone));
}

void UI_FadeInOut_Update::Forget() { timers_.Clear(); }

void UI_FadeInOut_Update::Update() { timers_.OnUpdate(engine::The<engine::Clock>().FrameTime()); }

void UI_FadeInOut_Update::Describe(engine::TypeOf<UI_FadeInOut_Update>& type) {
  type.Field<&UI_FadeInOut_Update::m_Image_Black>();
}

}  // namespace pelm
