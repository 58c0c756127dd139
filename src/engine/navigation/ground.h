#pragma once

#include "engine/navigation/walk_map.h"
#include "engine/object/behaviour.h"

namespace engine {

class Obstacle;

/// Lets agents walk on the scenery below its object: on all solid colliders that are flat enough, around whatever is in
/// the way.
///
/// What comes or moves after the map was made is not on it; a door is an Obstacle.
class Ground : public Behaviour {
 public:
  WalkMap::Walker walker;           // has to fit wherever agents go
  std::shared_ptr<WalkMap> stored;  // the map, if it was made when the scene was packed

  /// Made when it is first needed, or before the first frame. Null, with a line in the log, if there is nothing to walk
  /// on.
  WalkMap* Map();
  /// What takes long about that. Throws std::runtime_error if there is nothing to walk on.
  std::shared_ptr<WalkMap> MakeMap() const;

  static void Describe(TypeOf<Ground>& type);

 private:
  friend class Navigation;
  friend class Obstacle;
  void TurnedOn() override;
  void TurnedOff() override;
  void OnStart() override { Map(); }
  void Open();
  void SetGate(const Obstacle& obstacle);

  bool is_made_ = false;
  std::shared_ptr<WalkMap> map_;
  std::vector<Ref<Obstacle>> obstacles_;  // each has the gate with its index
};

/// A box that blocks the way while it is active. It has to stand below the Ground, active or not, when the map is made,
/// and stays there.
class Obstacle : public Component {
 public:
  Vector3 center{0, 0, 0}, size{1, 1, 1};

  static void Describe(TypeOf<Obstacle>& type);

 private:
  friend class Ground;
  void TurnedOn() override;
  void TurnedOff() override;
  WalkMap::Gate MakeGate(const WalkMap::Walker& walker) const;
};

}  // namespace engine
