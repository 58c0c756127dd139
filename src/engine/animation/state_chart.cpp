#include "engine/animation/state_chart.h"

#include <algorithm>

#include "engine/asset/asset_readers.h"

namespace engine {

float StateChart::State::Seconds() const {
  float seconds = clip ? clip->Length() : length;
  return speed > 0 ? seconds / speed : seconds;
}

const StateChart::State* StateChart::Find(const std::string& state) const {
  auto found = std::ranges::find(states, state, &State::name);
  return found == states.end() ? nullptr : &*found;
}

std::shared_ptr<StateChart> StateChart::Read(const AssetFile& file) {
  auto chart = std::make_shared<StateChart>();
  chart->name = file.name;
  detail::ReadFields(file, Type::Of<StateChart>(), *chart);
  for (const State& state : chart->states) {
    for (const Exit& exit : state.exits) {
      if (!chart->Find(exit.to)) throw BadValue(state.name + " leads to " + exit.to + ", which is no state");
    }
  }
  return chart;
}

void StateChart::Exit::Describe(TypeOf<Exit>& type) {
  type.Field("to", &Exit::to).Field("when", &Exit::when).Field("atEnd", &Exit::at_end).Field("fade", &Exit::fade);
}

void StateChart::State::Describe(TypeOf<State>& type) {
  type.Field("name", &State::name)
      .Field("clip", &State::clip)
      .Field("length", &State::length)
      .Field("speed", &State::speed)
      .Field("exits", &State::exits);
}

void StateChart::Describe(TypeOf<StateChart>& type) {
  type.Field("name", &StateChart::name).Field("states", &StateChart::states).Field("triggers", &StateChart::triggers);
}

}  // namespace engine
