/*
 * Makes a bubble when a text is first set and afterwards changes only the text of that bubble. A
 * word with a duration is taken down by a timer, which advances only through OnUpdate. Release
 * cancels that timer and empties both references, so that the next text makes a new bubble.
 */
#include "actor/doll/head_bubbles.h"

#include "actor/bubbles/bubble_info.h"
#include "engine/object/scene_object.h"

namespace pelm {

void HeadBubbles::Say(engine::Ref<BubbleInfo>& bubble, engine::SceneObject& object, BubbbleTypeEnum type,
                      const std::string& text, const Place& place) {
  if (!bubble) {
    bubble = object.Add<BubbleInfo>();
    bubble->EBubbleType = type;
    bubble->UIOffset = {0, place.height, 0};
    bubble->RotateSameCamera = place.faces_camera;
    bubble->CheckCameraCanViewLength = place.length;
    bubble->CheckCameraCanViewBound = place.bound;
    if (place.is_on_head) bubble->SetTransToHeadMarkPos(true);
  }
  bubble->SetText(text, "");
}

void HeadBubbles::SetName(engine::SceneObject& object, const std::string& name, const Place& place) {
  Say(name_, object, BubbbleTypeEnum::BUBBLE_PLAYERNAME, name, place);
}

void HeadBubbles::SetWord(engine::SceneObject& object, const std::string& text, const Place& place, float duration) {
  Say(word_, object, BubbbleTypeEnum::BUBBLE_WORD, text, place);
  // The timer of an earlier word must go, or it would take this one down too soon: a word for 5 s,
  // replaced after 3 s by another for 5 s, would vanish at 5 s and not at 8 s.
  timers_.Clear();
  if (duration <= 0) return;
  timers_.Wait(duration, [this] {
    if (!word_) return;
    word_->Release3DUI(false);
    std::exchange(word_, nullptr)->DestroyNow();
  });
}

void HeadBubbles::Show(bool show) {
  for (const auto& bubble : {name_, word_}) {
    if (bubble) bubble->Set3DUIShowState(show);
  }
}

void HeadBubbles::Release(bool delayed) {
  timers_.Clear();
  for (auto* shown : {&name_, &word_}) {
    const auto bubble = std::exchange(*shown, nullptr);
    if (!bubble) continue;
    bubble->Release3DUI(delayed);
    if (!delayed) bubble->Destroy();
  }
}

}  // namespace pelm
