/*
 * Takes the frame time off LeftTime and writes the rest as text until nothing is left.
 */
#include "script/timers/ui_timer.h"

#include "engine/base/clock.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

void UITimer::Update() {
  if (!is_running_ || LeftTime <= 0) return;
  LeftTime = std::max(LeftTime - engine::The<engine::Clock>().FrameTime(), 0.0f);
  // Fractions are cut off, so 65.9 seconds show as "01 : 05". Zero is still written once, in the
  // frame that reaches it.
  const int seconds = static_cast<int>(LeftTime);
  if (auto* text = object().Get<engine::Text>())
    text->SetText(engine::Format("{0:00} : {1:00}", seconds / 60, seconds % 60));
}

void UITimer::Describe(engine::TypeOf<UITimer>& type) {
  type.Field<&UITimer::LeftTime>().Field<&UITimer::AutoStart>();
}

}  // namespace pelm
