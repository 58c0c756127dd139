/*
 * Plays clips on an object by keeping a time and a weight for each and blending them. Starting a
 * clip marks its state as playing and sets up the fades; Advance then moves times and weights on,
 * lets Pose hand the weighted clips to the mixer, starts a queued clip that is due and stops those
 * that have run out. Stopping clears a state's time and weight.
 */
#include "engine/animation/clip_player.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"

namespace engine {

// ---- One clip

Wrap ClipState::Ending() const {
  // The state's own setting goes before the clip's. If both are Default the result is Once, the
  // one ending at which Advance stops a clip by itself.
  if (wrap != Wrap::Default) return wrap;
  return clip->wrap == Wrap::Default ? Wrap::Once : clip->wrap;
}

// A clip that already plays keeps its time and weight, so fading to it again goes on from where it
// is.
void ClipState::Start() {
  if (is_playing_) return;
  is_playing_ = true;
  started_ = The<Clock>().Frame();
  weight = 0;
}

void ClipState::Stop() {
  if (!is_playing_) return;
  is_playing_ = false;
  time = weight = fade_left_ = 0;
}

// Without a duration the weight jumps to the goal, and Fade has nothing left to do.
void ClipState::FadeTo(float goal, float seconds) {
  goal_ = goal;
  fade_left_ = seconds;
  if (seconds <= 0) weight = goal;
}

void ClipState::Fade(float seconds) {
  if (fade_left_ <= 0) return;
  // Each step covers its share of the time that remains, which makes the fade linear. From 0 to 1
  // in 0.4 seconds, a first step of 0.1 gives 0.25; the next covers a third of the remaining 0.75
  // and gives 0.5.
  weight = seconds < fade_left_ ? Lerp(weight, goal_, seconds / fade_left_) : goal_;
  fade_left_ -= seconds;
  // A clip that has faded out is stopped, so it no longer counts as playing.
  if (fade_left_ <= 0 && goal_ == 0) Stop();
}

// ---- Which clips there are

void ClipPlayer::SetClips(std::vector<std::shared_ptr<Clip>> clips) {
  states_.clear();
  for (auto& clip : clips) {
    // Nulls are skipped because Add throws on them.
    if (clip) Add(clip, clip->name);
  }
}

std::vector<std::shared_ptr<Clip>> ClipPlayer::Clips() const {
  std::vector<std::shared_ptr<Clip>> clips;
  for (const auto& state : states_) clips.push_back(state->clip);
  return clips;
}

void ClipPlayer::Add(std::shared_ptr<Clip> clip, const std::string& name) {
  if (!clip) throw std::invalid_argument("there is no clip to add as " + name);
  // A clip of the same name is replaced, and the new state goes to the end: adding "walk" to walk,
  // run gives run, walk, which can change FirstName. Pointers to the old state are invalid
  // afterwards.
  Remove(name);
  states_.push_back(std::make_unique<ClipState>(name, std::move(clip)));
}

void ClipPlayer::Remove(const std::string& name) {
  std::erase_if(states_, [&](const auto& state) { return state->name == name; });
}

ClipState* ClipPlayer::Find(const std::string& name) const {
  auto found = std::ranges::find(
      states_, name, [](const auto& state) -> auto& { return state->name; });
  return found == states_.end() ? nullptr : found->get();
}

std::vector<ClipState*> ClipPlayer::States() const {
  std::vector<ClipState*> states;
  for (const auto& state : states_) states.push_back(state.get());
  return states;
}

const std::string& ClipPlayer::FirstName() const {
  return first.empty() && !states_.empty() ? states_[0]->name : first;
}

// ---- What plays

void ClipPlayer::Start(ClipState& started, float fade_seconds, bool on_all_layers) {
  for (const auto& state : states_) {
    // Clips on other layers play on unless all layers are asked for.
    if (state.get() == &started || !state->is_playing_ || !(on_all_layers || state->layer == started.layer)) continue;
    if (fade_seconds > 0)
      state->FadeTo(0, fade_seconds);
    else
      state->Stop();
  }
  // Start comes before FadeTo because it sets the weight to 0, which would undo the jump to 1 of a
  // fade without duration.
  started.Start();
  started.FadeTo(1, fade_seconds);
}

bool ClipPlayer::CrossFade(const std::string& name, float seconds) {
  ClipState* state = Find(name);
  if (!state) return false;
  // A direct request cancels the queued clip; an unknown name returned before this and left it
  // waiting.
  queued_ = nullptr;
  Start(*state, seconds, false);
  return true;
}

// There is room for one clip: a new one replaces the one waiting, and an unknown name empties the
// queue.
bool ClipPlayer::Queue(const std::string& name, float fade_seconds) {
  queued_ = Find(name);
  queued_fade_ = fade_seconds;
  return static_cast<bool>(queued_);
}

void ClipPlayer::StartQueued() {
  // Clips on every layer are waited for, apart from the queued one itself, which may be playing
  // already.
  bool is_due = std::ranges::all_of(states_, [&](const auto& state) {
    return state.get() == queued_.Get() || !state->is_playing_ || state->IsOver();
  });
  if (is_due) Start(*std::exchange(queued_, nullptr), queued_fade_, true);
}

void ClipPlayer::Stop() {
  queued_ = nullptr;
  for (const auto& state : states_) state->Stop();
}

void ClipPlayer::Stop(const std::string& name) {
  if (ClipState* state = Find(name)) state->Stop();
}

void ClipPlayer::Rewind() {
  for (const auto& state : states_) state->time = 0;
}

void ClipPlayer::Rewind(const std::string& name) {
  if (ClipState* state = Find(name)) state->time = 0;
}

void ClipPlayer::Restart() {
  Stop();
  for (const auto& state : states_) {
    // Stop leaves states alone that aren't playing, so a time set on one of them is cleared here.
    state->time = 0;
    state->speed = 1;
    state->wrap = Wrap::Default;
    state->layer = 0;
  }
  mixer_.Restore();
}

bool ClipPlayer::IsPlaying() const { return std::ranges::any_of(states_, &ClipState::IsPlaying); }

bool ClipPlayer::IsPlaying(const std::string& name) const {
  const ClipState* state = Find(name);
  return state && state->is_playing_;
}

void ClipPlayer::OnEnable() {
  // Clips that are still playing when the component is enabled go on undisturbed.
  if (plays_at_once && !IsPlaying()) Play();
}

// ---- Every frame

void ClipPlayer::Advance(float seconds) {
  // A queued clip keeps this going even when nothing plays, or it would never start.
  if (!IsPlaying() && !queued_) return;
  for (const auto& state : states_) {
    if (!state->is_playing_ || state->started_ == The<Clock>().Frame()) continue;  // the first picture is the start
    state->time += seconds * state->speed;
    state->Fade(seconds);
  }
  Pose();
  if (queued_) StartQueued();
  for (const auto& state : states_) {
    // Stopped after Pose, because Stop clears time and weight and the end of the clip would not be
    // shown.
    if (state->is_playing_ && state->Ending() == Wrap::Once && state->IsOver()) state->Stop();
  }
}

/// What a layer leaves over of the weight goes to the next lower one.
void ClipPlayer::Pose() {
  std::vector<ClipState*> playing;  // higher layers first
  for (const auto& state : states_) {
    if (!state->is_playing_) continue;
    // Within a layer the order of states_ is kept, as upper_bound inserts behind equals.
    playing.insert(std::ranges::upper_bound(playing, state->layer, std::greater(), &ClipState::layer), state.get());
  }
  float left = 1;
  // Once a layer uses up the whole weight, the lower ones aren't posed at all.
  for (auto layer = playing.begin(); layer != playing.end() && left > 0;) {
    auto end =
        std::ranges::find_if(layer, playing.end(), [&](ClipState* state) { return state->layer != (*layer)->layer; });
    float sum = 0;
    for (auto state = layer; state != end; ++state) sum += (*state)->weight;
    for (; layer != end; ++layer) {
      ClipState& state = **layer;
      // Bound on first use and kept in the state for the following frames.
      if (!state.binding_) state.binding_ = mixer_.Bind(state.clip, object());
      // Weights are scaled down only if they add up to more than 1: two of 1 get half each. A
      // single 0.25 on the top layer stays 0.25 and leaves 0.75 to the next.
      mixer_.Add(state.binding_, Wrapped(state.time, state.Length(), state.Ending()),
                 left * state.weight / std::max(sum, 1.0f));
    }
    left -= left * std::min(sum, 1.0f);
  }
  mixer_.Apply();
}

// ---- Descriptions

void ClipState::Describe(TypeOf<ClipState>& type) {
  type.ForScripts("Engine")
      .Computed("name", [](const ClipState& state) { return state.name; })
      .Computed("length", &ClipState::Length)
      .Field<&ClipState::time>()
      .Field<&ClipState::speed>()
      .Field<&ClipState::weight>()
      .Field<&ClipState::wrap>()
      .Field<&ClipState::layer>()
      .Computed("isPlaying", &ClipState::IsPlaying);
}

// The casts pick one overload each, as the bare name of an overloaded method would be ambiguous.
void ClipPlayer::Describe(TypeOf<ClipPlayer>& type) {
  type.ForScripts("Engine")
      .Property("clips", &ClipPlayer::Clips, &ClipPlayer::SetClips)
      .Field<&ClipPlayer::first>()
      .Field("playsAtOnce", &ClipPlayer::plays_at_once)
      .Method<&ClipPlayer::Add>()
      .Method<&ClipPlayer::Remove>()
      .Method<&ClipPlayer::Find>()
      .Method<&ClipPlayer::States>()
      .Method("Play", static_cast<bool (ClipPlayer::*)()>(&ClipPlayer::Play))
      .Method("Play", static_cast<bool (ClipPlayer::*)(const std::string&)>(&ClipPlayer::Play))
      .Method<&ClipPlayer::CrossFade>()
      .Method<&ClipPlayer::Queue>()
      .Method("Stop", static_cast<void (ClipPlayer::*)()>(&ClipPlayer::Stop))
      .Method("Stop", static_cast<void (ClipPlayer::*)(const std::string&)>(&ClipPlayer::Stop))
      .Method("Rewind", static_cast<void (ClipPlayer::*)()>(&ClipPlayer::Rewind))
      .Method("Rewind", static_cast<void (ClipPlayer::*)(const std::string&)>(&ClipPlayer::Rewind))
      .Method("IsPlaying", static_cast<bool (ClipPlayer::*)() const>(&ClipPlayer::IsPlaying))
      .Method("IsPlaying", static_cast<bool (ClipPlayer::*)(const std::string&) const>(&ClipPlayer::IsPlaying));
}

}  // namespace engine
