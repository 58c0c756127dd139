#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/animation/animated.h"
#include "engine/animation/mixer.h"
#include "engine/animation/state_chart.h"

namespace engine {

/// Moves its object as a StateChart says. Others only turn switches on and off and look at the state.
class StateMachine : public Animated {
 public:
  const std::shared_ptr<StateChart>& Chart() const { return chart_; }
  void SetChart(std::shared_ptr<StateChart> chart);  // begins anew, also with the same, and with all switches off

  void Restart() override;

  bool IsOn(const std::string& name) const { return switches_.contains(name); }
  void Switch(const std::string& name, bool on = true);

  const std::string& State() const { return state_.name; }  // empty without a chart
  float StateLength() const { return state_.Seconds(); }
  float StateTime() const { return time_; }

  float speed = 1;

  static void Describe(TypeOf<StateMachine>& type);

 protected:
  void Advance(float seconds) override;

 private:
  const StateChart::Exit* OpenExit() const;
  void Enter(const StateChart::State& state, float fade);
  void Pose();

  std::shared_ptr<StateChart> chart_;
  std::set<std::string> switches_;  // those that are on
  StateChart::State state_;
  float time_ = 0, fade_ = 0;  // seconds since it was entered, and until it has taken over
  Mixer mixer_;
  std::map<std::shared_ptr<Clip>, std::shared_ptr<const Mixer::Binding>> bindings_;
};

}  // namespace engine
