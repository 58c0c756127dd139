#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/clip.h"

namespace engine {

struct AssetFile;

/// What an animated thing can be doing, and what leads from one to the next: a door that is closed, opens, is open.
class StateChart : public SharedObject {
 public:
  struct Exit {
    std::string to;
    std::map<std::string, bool> when;  // switches of the StateMachine that must stand so
    bool at_end = false;               // not before the state has lasted its length
    float fade = 0;                    // seconds

    static void Describe(TypeOf<Exit>& type);
  };
  struct State {
    std::string name;
    std::shared_ptr<Clip> clip;
    float length = 0;  // seconds, if there is no clip
    float speed = 1;
    std::vector<Exit> exits;  // the first that is open is taken

    float Seconds() const;
    static void Describe(TypeOf<State>& type);
  };

  std::string name;
  std::vector<State> states;          // it begins with the first
  std::vector<std::string> triggers;  // switches that go off again when an exit has asked for them

  const State* Find(const std::string& state) const;

  /// Throws if an exit leads nowhere.
  static std::shared_ptr<StateChart> Read(const AssetFile& file);
  static void Describe(TypeOf<StateChart>& type);
};

}  // namespace engine
