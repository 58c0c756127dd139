/*
 * Runs a state chart on its object. Each step adds time, poses the clip of the current state
 * through the mixer and then takes at most one open exit, which depends on the switches and on how
 * long the state has lasted.
 */
#include "engine/animation/state_machine.h"

#include <algorithm>

#include "engine/object/scene_object.h"

namespace engine {

void StateMachine::SetChart(std::shared_ptr<StateChart> chart) {
  chart_ = std::move(chart);
  switches_.clear();
  // Without a chart or states, an empty state takes over, which has no clip and no exits.
  Enter(chart_ && !chart_->states.empty() ? chart_->states.front() : StateChart::State(), 0);
}

void StateMachine::Restart() {
  SetChart(chart_);
  mixer_.Restore();
}

void StateMachine::Switch(const std::string& name, bool on) {
  if (on)
    switches_.insert(name);
  else
    switches_.erase(name);
}

void StateMachine::Enter(const StateChart::State& state, float fade) {
  state_ = state;
  time_ = 0;
  fade_ = fade;
}

const StateChart::Exit* StateMachine::OpenExit() const {
  bool is_over = time_ + 1e-5f >= state_.Seconds();  // frame times don't add up exactly
  auto is_open = [&](const StateChart::Exit& exit) {
    return (is_over || !exit.at_end) &&
           std::ranges::all_of(exit.when, [&](const auto& wanted) { return IsOn(wanted.first) == wanted.second; });
  };
  // The order of the exits decides between several open ones. One that asks for no switches and
  // not for the end is open at once.
  auto found = std::ranges::find_if(state_.exits, is_open);
  return found == state_.exits.end() ? nullptr : &*found;
}

void StateMachine::Advance(float seconds) {
  if (!chart_) return;
  time_ += seconds * speed;
  Pose();
  const StateChart::Exit* exit = OpenExit();
  if (!exit) return;
  for (const std::string& trigger : chart_->triggers) {
    // Only triggers that the taken exit mentions go off; others stay on for a later state.
    if (exit->when.contains(trigger)) switches_.erase(trigger);
  }
  if (const StateChart::State* next = chart_->Find(exit->to)) {
    // Enter overwrites state_, and with it the exit that is pointed to, so exit must not be used
    // after this.
    Enter(*next, exit->fade);
    Pose();  // this frame already shows how the new state begins
  }
}

void StateMachine::Pose() {
  if (!state_.clip) return;
  const Clip& clip = *state_.clip;
  // Binding once for each clip saves the search, and lets the mixer recognise a clip that goes on
  // by its binding.
  auto& binding = bindings_[state_.clip];
  if (!binding) binding = mixer_.Bind(state_.clip, object());
  // 0.1 seconds into a fade of 0.4 the weight is 0.25. A fade of 0 gives 1 without a division.
  mixer_.Add(binding, Wrapped(time_ * state_.speed, clip.Length(), clip.wrap), time_ < fade_ ? time_ / fade_ : 1);
  mixer_.Apply();
}

void StateMachine::Describe(TypeOf<StateMachine>& type) {
  type.ForScripts("Engine")
      .Property("chart", &StateMachine::Chart, &StateMachine::SetChart)
      .Field<&StateMachine::speed>()
      .Computed("state", &StateMachine::State)
      .Computed("stateLength", &StateMachine::StateLength)
      .Computed("stateTime", &StateMachine::StateTime)
      .Method<&StateMachine::IsOn>()
      .Method<&StateMachine::Switch>();
}

}  // namespace engine
