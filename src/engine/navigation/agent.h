#pragma once

#include "engine/navigation/walk_map.h"
#include "engine/object/component.h"

namespace engine {

/// Walks over the scene's Ground: it finds the way to a destination and takes its object there.
///
/// Agents move before the updates of a frame, and walk through each other.
class Agent : public Component {
 public:
  float speed = 3.5f;           // metres per second
  float acceleration = 8;       // and per second
  float angular_speed = 120;    // degrees per second
  float stopping_distance = 0;  // it comes to rest a little nearer to the destination
  bool turns = true;            // faces the way that it walks

  /// False, and all stays as it is, if there is no ground where the agent stands or near the point. If there is no way
  /// to the point, the agent goes as near as it can.
  bool SetDestination(Vector3 point);
  /// The last one that was set, or the agent's own place if it has no way to go.
  Vector3 Destination() const;
  /// Along the way, which is known once the destination is set. 0 without one.
  float RemainingDistance() const { return remaining_; }

  void Stop() { is_stopped_ = true, pace_ = 0; }  // keeps the way
  void Resume() { is_stopped_ = false; }
  bool IsStopped() const { return is_stopped_; }

  /// Puts the object on the ground near a point and drops the way. False if there is no ground.
  bool Warp(Vector3 point);
  /// Moves the object as far as the ground goes.
  void Move(Vector3 offset);

  bool IsOnGround() { return Locate(); }
  /// The corners of the way to a point, beginning with the agent's place. Empty if there is none.
  std::vector<Vector3> FindPath(Vector3 point);

  // For those who ask. The Ground's walker decides where agents fit.
  float radius = 0.5f, height = 2;
  enum class Avoidance { None, Low, High } avoidance = Avoidance::High;

  static void Describe(TypeOf<Agent>& type);

 private:
  friend class Navigation;

  void TurnedOn() override;
  void TurnedOff() override;
  bool Locate();
  void Leave();    // the ground
  void FindWay();  // to the goal
  void DropWay();
  void Walk(float seconds);
  Vector3 Advance(float distance);  // gives the direction
  void Turn(Vector3 direction, float seconds);
  void Put(Vector3 position);

  Ref<WalkMap> map_;        // where it stands,
  WalkMap::Spot spot_;      // on the map
  Vector3 place_{0, 0, 0};  // and in the world

  Vector3 destination_{0, 0, 0};  // as it was set,
  WalkMap::Spot goal_;            // and where that is on the map
  std::vector<Vector3> way_;      // its corners; empty without a destination
  size_t next_ = 0;               // the corner that it walks to,
  Vector3 at_{0, 0, 0};           // and how far it is on the line from the last one
  uint32_t map_version_ = 0;      // when the way was found
  float remaining_ = 0;           // metres
  float pace_ = 0;                // metres per second right now
  bool is_stopped_ = false;
};

}  // namespace engine
