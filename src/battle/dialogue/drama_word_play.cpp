/*
 * Adds a text to a TextPic piece by piece, driven by two timers that move on in Update. PlayDrama
 * starts the typing timer, and the last character or ShowAllText leads to FinishSoon, which starts
 * the wait for the script's callback.
 */
#include "battle/dialogue/drama_word_play.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "text/text_pic.h"

namespace pelm {

void DramaWordPlay::PlayDrama(const std::string& text, int characters_per_second) {
  constexpr float kStart = 0.1f, kShortest = 0.0002f;  // seconds. For less a timer makes one step a frame
  if (text.empty()) return;
  full_text_ = text;
  typed_ = 0;
  speed = static_cast<float>(characters_per_second);
  typing_.Clear();
  // 10 characters per second give a wait of 0.1 seconds; 10000 would give 0.0001 and are held at
  // 0.0002. The wait is fixed here, so a later change of speed does not touch a text that is being
  // typed.
  typing_.Wait(kStart, -1, std::max(1 / speed, kShortest), [this] { TypeNextChar(); });
}

void DramaWordPlay::Update() {
  const float frame = engine::The<engine::Clock>().FrameTime();
  finishing_.OnUpdate(frame);
  typing_.OnUpdate(frame);
}

void DramaWordPlay::TypeNextChar() {
  if (typed_ >= full_text_.size()) return;
  // In UTF-8 the bytes after the first of a character look like 10xxxxxx. Cutting before one of
  // them would show half a character.
  const auto continues = [&](size_t at) { return at < full_text_.size() && (full_text_[at] & 0xC0) == 0x80; };
  size_t end = typed_ + 1;
  while (continues(end)) ++end;  // a character takes up to four bytes
  if (auto* shown = object().Get<TextPic>())
    shown->SetText(shown->GetText() + full_text_.substr(typed_, end - typed_));
  typed_ = end;
  if (typed_ >= full_text_.size()) FinishSoon();
}

void DramaWordPlay::ShowAllText() {
  // A second call must not start the final wait anew.
  if (std::exchange(shows_all_, true)) return;
  if (auto* shown = object().Get<TextPic>()) shown->SetText(full_text_);
  typed_ = full_text_.size();
  FinishSoon();
}

void DramaWordPlay::FinishSoon() {
  typing_.Clear();
  finishing_.Wait(CallFinishedTime, [this] {
    if (!onPlayFinishedLua) return;
    const engine::Callable finished = onPlayFinishedLua;  // which may set another
    finished();
    shows_all_ = false;
  });
}

void DramaWordPlay::Describe(engine::TypeOf<DramaWordPlay>& type) {
  type.ForScripts()
      .Method<&DramaWordPlay::PlayDrama>()
      .Method<&DramaWordPlay::ShowAllText>()
      .Field<&DramaWordPlay::speed>()
      .Field<&DramaWordPlay::CallFinishedTime>()
      .Field<&DramaWordPlay::onPlayFinishedLua>();
}

}  // namespace pelm
