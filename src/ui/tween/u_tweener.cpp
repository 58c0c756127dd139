#include "ui/tween/u_tweener.h"

#include <cmath>

#include "engine/base/clock.h"

namespace pelm {

using engine::Callable;

void Describe(engine::TypeOf<EaseType>& type) {
  static constexpr const char* kNames[] = {
      "none",           "easeInQuad",     "easeOutQuad",      "easeInOutQuad",  "easeInCubic", "easeOutCubic",
      "easeInOutCubic", "easeInQuart",    "easeOutQuart",     "easeInOutQuart", "easeInQuint", "easeOutQuint",
      "easeInOutQuint", "easeInSine",     "easeOutSine",      "easeInOutSine",  "easeInExpo",  "easeOutExpo",
      "easeInOutExpo",  "easeInCirc",     "easeOutCirc",      "easeInOutCirc",  "linear",      "spring",
      "easeInBounce",   "easeOutBounce",  "easeInOutBounce",  "easeInBack",     "easeOutBack", "easeInOutBack",
      "easeInElastic",  "easeOutElastic", "easeInOutElastic", "punch"};
  type.ForScripts("uTools");
  for (int i = 0; const char* name : kNames) type.Constant(name, EaseType(i++));
}

// ---- The clock

float uTweener::Speed() const {
  if (speed_for_ != duration) {
    speed_for_ = duration;
    speed_ = duration > 0 ? 1 / duration : 1000;
  }
  return is_reversed_ ? -speed_ : speed_;
}

void uTweener::Advance() {
  const auto& clock = engine::The<engine::Clock>();
  const double now = ignoreTimeScale ? clock.UnscaledTime() : clock.Time();
  if (!std::exchange(has_started_, true)) start_time_ = now + delay;
  if (now < start_time_) return;

  factor_ += Speed() * (ignoreTimeScale ? clock.UnscaledFrameTime() : clock.FrameTime());
  const bool is_beyond = factor_ > 1 || factor_ < 0;
  if (style == Style::Once && (is_beyond || duration == 0)) return Finish();
  if (style == Style::Loop && factor_ > 1) factor_ -= std::floor(factor_);
  if (style == Style::PingPong && is_beyond) {
    const float passed = std::abs(factor_) - std::floor(std::abs(factor_));
    factor_ = factor_ > 1 ? 1 - passed : passed;
    is_reversed_ = !is_reversed_;
  }
  Sample(factor_, false);
}

void uTweener::Sample(float factor, bool is_finished) {
  factor = std::clamp(factor, 0.0f, 1.0f);
  if (method == EaseType::none)
    factor = animationCurve.At(animationCurve.At(factor));  // templates are made for a curve that acts twice
  else if (method != EaseType::linear)
    factor = Eased(static_cast<engine::Ease>(method), factor);
  ApplyFactor(factor, is_finished);
  if (onUpdate) onUpdate();
}

void uTweener::Finish() {
  if (duration == 0) factor_ = is_reversed_ ? 0 : 1;  // there may not have been any time
  SetFactor(factor_);
  Sample(factor_, true);
  SetEnabled(false);
  if (current == this) return;  // a listener that is being told of its end has played it

  struct Telling {
    engine::Ref<uTweener> before;
    ~Telling() { current = before; }
  } telling{std::exchange(current, this)};
  onFinished.Raise();
  engine::Guard("The end of a tween", [this] { onActionWhenFinished(); });
  const engine::Value self = this;
  if (eventReceiver && !callWhenFinished.empty()) eventReceiver->Send(callWhenFinished, {&self, 1});
}

// ---- Playing

void uTweener::Play(bool forward) {
  is_reversed_ = !forward;
  SetEnabled(true);
  Advance();
}

void uTweener::Play(bool forward, bool reset) {
  if (reset) ResetToBeginning();
  Play(forward);
}

void uTweener::Toggle() {
  is_reversed_ = factor_ > 0 && !is_reversed_;
  SetEnabled(true);
}

void uTweener::ResetToBeginning() {
  has_started_ = false;
  factor_ = is_reversed_ ? 1 : 0;
  Sample(factor_, false);
}

void uTweener::SetFactor(float factor) { factor_ = std::clamp(factor, 0.0f, 1.0f); }

void uTweener::Renew(float new_duration, float new_delay) {
  has_started_ = false;
  duration = new_duration;
  delay = new_delay;
  factor_ = 0;
  is_reversed_ = false;
  style = Style::Once;
  animationCurve = StraightCurve();
  eventReceiver = nullptr;
  callWhenFinished.clear();
  SetEnabled(true);
}

void uTweener::SetOff() {
  if (duration > 0) return;
  Sample(1, true);
  SetEnabled(false);
}

// ---- Listeners

void uTweener::AddOnFinished(Callable listener) {
  if (listener) listeners_.emplace_back(listener, onFinished.Subscribe([listener] { listener(); }));
}

void uTweener::RemoveOnFinished(const Callable& listener) {
  const auto known = std::ranges::find(listeners_, listener, &decltype(listeners_)::value_type::first);
  if (known != listeners_.end()) listeners_.erase(known);
}

void uTweener::SetOnFinished(Callable listener) {
  listeners_.clear();
  onFinished = {};
  onFinished.RemoveAll();
  AddOnFinished(std::move(listener));
}

void uTweener::SetOnFinished(engine::ComponentEvent<>& event) {
  SetOnFinished([event = engine::Ref(event)] {
    if (event) event->Raise();
  });
}

// ---- For templates and scripts

void uTweener::Describe(engine::TypeOf<uTweener>& type) {
  type.ForScripts("uTools")
      .Field<&uTweener::method>()
      .Field<&uTweener::style>()
      .Field<&uTweener::animationCurve>()
      .Field<&uTweener::ignoreTimeScale>()
      .Field<&uTweener::delay>()
      .Field<&uTweener::duration>()
      .Field<&uTweener::steeperCurves>()
      .Field<&uTweener::tweenGroup>()
      .Field<&uTweener::onFinished>()
      .Field<&uTweener::onUpdate>()
      .Field<&uTweener::eventReceiver>()
      .Field<&uTweener::callWhenFinished>()
      .Field<&uTweener::onActionWhenFinished>()
      .StaticField("current", &uTweener::current)
      .Computed("amountPerDelta", &uTweener::Speed)
      .Computed("tweenFactor", &uTweener::Factor, &uTweener::SetFactor)
      .Computed("direction", &uTweener::GetDirection);
  type.Method("SetOnFinished", [](uTweener& self, Callable listener) { self.SetOnFinished(std::move(listener)); })
      .Method("SetOnFinished", [](uTweener& self, engine::ComponentEvent<>& event) { self.SetOnFinished(event); })
      .Method<&uTweener::AddOnFinished>()
      .Method<&uTweener::RemoveOnFinished>()
      .Method<&uTweener::SetActionOnFinished>()
      .Method<&uTweener::Sample>()
      .Method<&uTweener::PlayForward>()
      .Method<&uTweener::PlayReverse>()
      .Method("Play", [](uTweener& self, bool forward) { self.Play(forward); })
      .Method("Play", [](uTweener& self, bool forward, bool reset) { self.Play(forward, reset); })
      .Method<&uTweener::ResetToBeginning>()
      .Method<&uTweener::Toggle>()
      .Method<&uTweener::SetStartToCurrentValue>()
      .Method<&uTweener::SetEndToCurrentValue>()
      .Method<&uTweener::SetCurrentValueToStart>()
      .Method<&uTweener::SetCurrentValueToEnd>();
}

}  // namespace pelm
