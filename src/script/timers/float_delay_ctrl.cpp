/*
 * Runs a routine that waits, tells the scripts that the panel is about to show, and then switches
 * its parts on.
 */
#include "script/timers/float_delay_ctrl.h"

#include "engine/object/scene_object.h"
#include "script/host/call_method.h"

namespace pelm {

void FloatDelayCtrl::StartTimeCounter(float delayTime, bool isHideText) {
  StartRoutine(TimeDelay(delayTime, isHideText));
}

engine::Routine FloatDelayCtrl::TimeDelay(float seconds, bool hides_text) {
  co_await engine::Seconds(seconds);
  // Comes before the check below, because scripts may switch the object off in answer to it.
  CallMethod("EventManager", "OnGlobalEvent", {"OnWaittingPanelVisible", true});
  if (!object().IsActive()) co_return;  // a script has ended the waiting
  // A part that the template doesn't have is passed over.
  const auto show = [this](const char* part, bool visible) {
    if (engine::SceneObject* object = this->object().Find(part)) object->SetActive(visible);
  };
  show("Image_BG", true);
  show("Button_Recover", true);
  show("Image_BG/Image/Text", !hides_text);
}

void FloatDelayCtrl::Describe(engine::TypeOf<FloatDelayCtrl>& type) {
  type.Method<&FloatDelayCtrl::StartTimeCounter>();
}

}  // namespace pelm
