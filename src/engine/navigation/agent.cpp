/*
 * Walks an object along ways over a WalkMap. Locate ties it to a map and a spot on it,
 * SetDestination has a way found from there, and Walk follows it a little with each call. An empty
 * way_ means it has nowhere to go. place_ is where the object was last seen or put, so a move by
 * somebody else shows as a difference and the spot is looked up again. map_ has to be set before a
 * way is sought, which is why callers ask Locate first.
 */
#include "engine/navigation/agent.h"

#include "engine/base/service.h"
#include "engine/navigation/navigation.h"
#include "engine/object/scene_object.h"

namespace engine {

/// How far from the ground an agent or a destination may be.
static constexpr float kReach = 2;

void Agent::TurnedOn() { The<Navigation>().agents_.Join(*this); }

void Agent::TurnedOff() {
  The<Navigation>().agents_.Leave(*this);
  Leave();
}

void Agent::Leave() {
  // Makes the next Locate search again, even if the object hasn't moved.
  map_ = nullptr;
  DropWay();
}

bool Agent::Locate() {
  Vector3 position = object().Position();
  if (map_ && position == place_) return true;
  if (!IsActive()) return false;
  Navigation::Place found = The<Navigation>().Find(position, kReach);
  map_ = found.map;
  spot_ = found.spot;
  place_ = position;
  // Somebody moved it during a walk, so the way is found again from the new spot. It is given up
  // if there is no ground here or at the destination.
  if (!way_.empty() && !(map_ && FindWayTo(destination_))) DropWay();
  return found.map;
}

// ---- Finding the way

bool Agent::SetDestination(Vector3 point) {
  if (!Locate()) return false;
  // Asking for the same point in every frame costs no new search while the map stays as it is.
  const bool is_on_its_way = !way_.empty() && point == destination_ && map_->Version() == map_version_;
  return is_on_its_way || FindWayTo(point);
}

bool Agent::FindWayTo(Vector3 point) {
  WalkMap::Spot goal = map_->Nearest(point, kReach);
  // The old way is left alone, so a call with a point off the ground doesn't stop a walk.
  if (!goal) return false;
  destination_ = point;
  goal_ = goal;
  FindWay();
  return true;
}

Vector3 Agent::Destination() const { return way_.empty() ? object().Position() : destination_; }

std::vector<Vector3> Agent::FindPath(Vector3 point) {
  if (!Locate()) return {};
  WalkMap::Spot goal = map_->Nearest(point, kReach);
  return goal ? map_->FindPath(spot_, goal) : std::vector<Vector3>();
}

void Agent::FindWay() {
  // pace_ isn't touched, so a new way found during a walk goes on at the same speed.
  way_ = map_->FindPath(spot_, goal_);
  map_version_ = map_->Version();
  next_ = 0;
  at_ = spot_.position;
  remaining_ = 0;
  Vector3 last = at_;
  for (Vector3 corner : way_) remaining_ += glm::distance(std::exchange(last, corner), corner);
}

void Agent::DropWay() {
  way_.clear();
  remaining_ = pace_ = 0;
}

// ---- Walking

void Agent::Walk(float seconds) {
  if (way_.empty() || is_stopped_ || seconds <= 0) return;
  if (!Locate() || way_.empty()) return;           // it was put where there is no way
  if (map_->Version() != map_version_) FindWay();  // a door has opened or closed
  // It sets out only from the full stopping distance but walks on to 95 % of it. With 2 it starts
  // at 2 or more and ends at 1.9, so small changes at the edge don't make it start again.
  if (pace_ == 0 && remaining_ < stopping_distance) return;
  const float rest = 0.95f * stopping_distance;  // so that whoever asks finds it inside the distance
  const float distance = remaining_ - rest;
  if (distance <= 0) return void(pace_ = 0);

  // The last part of the way takes its time, or one that follows somebody would stop and go all the time.
  constexpr float kLanding = 0.1f, kThere = 0.001f;
  // The least of four: speeding up, the top speed, the speed from which it can still brake in
  // time, and a soft landing. With an acceleration of 8 and 1 to go braking allows 4; with 0.04 to
  // go the landing allows 0.4, less than the 0.8 of braking.
  pace_ =
      std::min({pace_ + acceleration * seconds, speed, std::sqrt(2 * acceleration * distance), distance / kLanding});
  float step = pace_ * seconds;
  // The landing makes steps ever smaller, so the last bit is taken at once.
  bool arrives = distance - step < kThere;
  Vector3 direction = Advance(arrives ? distance : step);
  remaining_ = arrives ? rest : remaining_ - step;
  if (arrives) pace_ = 0;
  if (turns) Turn(direction, seconds);
}

Vector3 Agent::Advance(float distance) {
  Vector3 start = at_;
  // A step can pass several corners. With 3 to go and legs of 2 and 5 it takes the first leg whole
  // and a fifth of the second; distance then falls below zero, which ends the loop.
  while (distance > 0 && next_ < way_.size()) {
    Vector3 to = way_[next_];
    float length = glm::distance(at_, to);
    if (length > distance)
      to = Lerp(at_, to, distance / length);
    else
      ++next_;
    distance -= length;
    spot_ = map_->Slide(spot_, to);
    at_ = to;
  }
  // The line between corners needn't follow the ground, so the height comes from the spot.
  Put({at_.x, spot_.position.y, at_.z});
  return at_ - start;
}

void Agent::Turn(Vector3 direction, float seconds) {
  direction.y = 0;
  Vector3 forward = object().Forward();
  float length = glm::length(direction);
  // Also true when there is no level direction at all, so nothing below divides by an angle of
  // zero.
  if (glm::dot(forward, direction) >= 0.99999f * length) return;
  float angle = AngleBetween(forward, direction);
  // At 120 degrees a second, 0.05 seconds turn 6 of 90 degrees, a part of 1/15. Slerp clamps the
  // part, so it doesn't turn too far.
  object().SetRotation(Slerp(object().Rotation(), LookRotation(direction), angular_speed * seconds / angle));
}

void Agent::Put(Vector3 position) {
  object().SetPosition(position);
  // Read back from the object, because Locate compares exactly.
  place_ = object().Position();
}

bool Agent::Warp(Vector3 point) {
  // A warp that fails leaves the agent where it is, but without its way.
  DropWay();
  Navigation::Place found = The<Navigation>().Find(point, kReach);
  if (!found.map) return false;
  map_ = found.map;
  spot_ = found.spot;
  Put(spot_.position);
  return true;
}

void Agent::Move(Vector3 offset) {
  if (!Locate()) return;
  spot_ = map_->Slide(spot_, place_ + offset);
  Put(spot_.position);
  // The old way starts from another spot.
  if (!way_.empty()) FindWay();
}

void Agent::Describe(TypeOf<Agent>& type) {
  type.ForScripts("Engine.Navigation")
      .Field<&Agent::speed>()
      .Field<&Agent::acceleration>()
      .Field("angularSpeed", &Agent::angular_speed)
      .Field("stoppingDistance", &Agent::stopping_distance)
      .Field<&Agent::turns>()
      .Field<&Agent::radius>()
      .Field<&Agent::height>()
      .Field<&Agent::avoidance>()
      .Computed("destination", &Agent::Destination)
      .Computed("remainingDistance", &Agent::RemainingDistance)
      .Computed("isStopped", &Agent::IsStopped)
      .Method<&Agent::SetDestination>()
      .Method<&Agent::Stop>()
      .Method<&Agent::Resume>()
      .Method<&Agent::Warp>()
      .Method<&Agent::Move>()
      .Method<&Agent::IsOnGround>()
      .Method<&Agent::FindPath>();
}

}  // namespace engine
