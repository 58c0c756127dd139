/*
 * Reads a chart of states and exits from a file and describes the fields that it is made of. Exits
 * name their goals as text, so reading checks each name once, before a state machine has to follow
 * it.
 */
#include "engine/animation/state_chart.h"

#include <algorithm>

#include "engine/asset/asset_readers.h"

namespace engine {

float StateChart::State::Seconds() const {
  float seconds = clip ? clip->Length() : length;
  // A clip of 3 seconds at speed 2 lasts 1.5. At a speed of 0 or less the plain length counts,
  // which avoids dividing by 0.
  return speed > 0 ? seconds / speed : seconds;
}

const StateChart::State* StateChart::Find(const std::string& state) const {
  // Of two states with the same name the first is found. The pointer leads into the vector and
  // holds only until that changes.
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
  type.Field<&Exit::to>().Field<&Exit::when>().Field("atEnd", &Exit::at_end).Field<&Exit::fade>();
}

void StateChart::State::Describe(TypeOf<State>& type) {
  type.Field<&State::name>()
      .Field<&State::clip>()
      .Field<&State::length>()
      .Field<&State::speed>()
      .Field<&State::exits>();
}

void StateChart::Describe(TypeOf<StateChart>& type) {
  type.Field<&StateChart::name>().Field<&StateChart::states>().Field<&StateChart::triggers>();
}

}  // namespace engine
