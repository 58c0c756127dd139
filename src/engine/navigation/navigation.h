#pragma once

#include <optional>
#include <vector>

#include "engine/navigation/walk_map.h"
#include "engine/object/active_list.h"

namespace engine {

class Agent;
class Ground;

/// The grounds and agents of all active scenes.
class Navigation {
 public:
  /// The point within a radius that is nearest, among those where one can stand.
  std::optional<Vector3> Nearest(Vector3 point, float radius);

  /// Lets all agents go on. Called by the frame loop.
  void Walk(float seconds);

  static void Describe(TypeOf<Navigation>& type);

 private:
  friend class Agent;
  friend class Ground;

  void Enter(Ground& ground) { grounds_.push_back(&ground); }
  void Leave(Ground& ground);
  struct Place {
    WalkMap* map = nullptr;
    WalkMap::Spot spot;
  };
  Place Find(Vector3 point, float radius);

  std::vector<Ground*> grounds_;
  ActiveList<Agent> agents_;
};

}  // namespace engine
