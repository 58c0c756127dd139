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
  float acceleration = 8;       // metres per second, each second
  float angular_speed = 120;    // degrees per second
  float stopping_distance = 0;  // metres from the destination; it comes to rest a little nearer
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
  bool Locate();                  // false if it stands on no ground; if it was pushed, it finds its way anew
  void Leave();                   // it stands on no ground any more
  bool FindWayTo(Vector3 point);  // false if there is no ground near the point
  void FindWay();                 // from its place to the destination
  void DropWay();
  void Walk(float seconds);
  Vector3 Advance(float distance);  // returns the direction
  void Turn(Vector3 direction, float seconds);
  void Put(Vector3 position);

  Ref<WalkMap> map_;        // of the ground that it stands on; null before it has found one
  WalkMap::Spot spot_;      // its place on the map
  Vector3 place_{0, 0, 0};  // its place in the world

  Vector3 destination_{0, 0, 0};  // the point that was set
  WalkMap::Spot goal_;            // the place on the map nearest to the destination
  std::vector<Vector3> way_;      // the corners of its way; empty without a destination
  size_t next_ = 0;               // the corner that it walks to
  Vector3 at_{0, 0, 0};           // how far it is on the line between two corners
  uint32_t map_version_ = 0;      // of the map when the way was found
  float remaining_ = 0;           // metres to the end of the way
  float pace_ = 0;                // metres per second right now
  bool is_stopped_ = false;
};

}  // namespace engine
