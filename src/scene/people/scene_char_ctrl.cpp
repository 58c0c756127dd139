/*
 * Gives named dolls speech bubbles and takes them away again. A chat gets its bubble from
 * GetBubbleInfo, which makes one if needed, and a timer on the scene's clock may then remove it.
 * Each name's entry holds the bubble and that timer; an entry can outlast its bubble, so the
 * reference is checked before use.
 */
#include "scene/people/scene_char_ctrl.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

BubbleInfo* SceneCharCtrl::GetBubbleInfo(const std::string& name) {
  DollControl* doll = FindDoll(name);
  const auto known = speeches_.find(name);
  BubbleInfo* bubble = known == speeches_.end() ? nullptr : known->second.bubble.Get();
  const bool is_of_former = bubble && doll && &bubble->object() != &doll->object();  // a doll that had the same name
  // Without a doll of that name this returns the bubble that is still known, or null. A bubble on
  // another object doesn't count once a new doll has the name: that doll gets its own.
  if (!doll || (bubble && !is_of_former)) return bubble;
  bubble = &doll->object().Add<BubbleInfo>();
  bubble->UIOffset = BubbleUIOffset;
  bubble->RotateSameCamera = true;
  speeches_[name].bubble = bubble;
  return bubble;
}

void SceneCharCtrl::RemoveBubbleInfo(const std::string& name) {
  const auto speech = speeches_.find(name);
  if (speech == speeches_.end()) return;
  // The entry stays, because it also holds the timer. Only the reference is emptied, so a second
  // call finds nothing to remove.
  if (const auto bubble = std::exchange(speech->second.bubble, nullptr)) {
    bubble->Release3DUI(false);
    bubble->Destroy();
  }
}

void SceneCharCtrl::ShowPlayerQuickChat(const std::string& name, const std::string& text, float seconds) {
  BubbleInfo* bubble = GetBubbleInfo(name);
  if (!bubble) return;
  bubble->EBubbleType = BubbbleTypeEnum::BUBBLE_WORD;
  bubble->SetText(text, "");
  if (seconds <= 0) return;
  TimerMgr::TimerPtr& end = speeches_[name].end;
  // Without this the timer of an earlier chat would end the new one too soon: after 5 seconds said
  // at 0 and again at 3, the text would go at 5, not at 8.
  Timers().Clear(end);
  end = Timers().Wait(seconds, [this, name] { RemoveBubbleInfo(name); });
}

void SceneCharCtrl::Clear() {
  ReleaseAll();
  for (const auto& [name, speech] : std::exchange(speeches_, {})) {
    if (speech.bubble) speech.bubble->Release3DUI(false);
  }
}

void SceneCharCtrl::Describe(engine::TypeOf<SceneCharCtrl>& type) {
  type.ForScripts()
      .Base<SceneDollBase>()
      .Method<&SceneCharCtrl::Clear>()
      .Method<&SceneCharCtrl::GetBubbleInfo>()
      .Method<&SceneCharCtrl::RemoveBubbleInfo>()
      .Method<&SceneCharCtrl::ShowPlayerQuickChat>()
      .Field<&SceneCharCtrl::BubbleUIOffset>();
}

}  // namespace pelm
