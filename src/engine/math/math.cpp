/*
 * Works out rotations, directions and smoothed movement. Directions go through Normalized, which
 * turns very short vectors into zero, and the functions built on it treat that as a case of its
 * own. Blends of rotations end in Arrived, so that repeated steps come to rest, and the Slerp of
 * vectors builds on that of rotations. The other forms of SmoothDamp lead back to the one for
 * single numbers.
 */
#include "engine/math/math.h"

#include <glm/geometric.hpp>

namespace engine {

Quaternion FromAxis(Vector3 axis, float degrees) { return glm::angleAxis(degrees / kDegrees, Normalized(axis)); }

Quaternion FromEuler(Vector3 degrees) {
  // ToEuler takes this very product apart, so a new order here needs new formulas there.
  return FromAxis(kUp, degrees.y) * FromAxis(kRight, degrees.x) * FromAxis(kForward, degrees.z);
}

static float Positive(float degrees) {
  // The result of fmod keeps the sign: -30 stays -30 and then becomes 330, while 725 becomes 5.
  float turned = std::fmod(degrees, 360.0f);
  return turned < 0 ? turned + 360.0f : turned;
}

Vector3 ToEuler(Quaternion q) {
  q = glm::normalize(q);
  // Rounding can push this a little past 1, where asin gives NaN.
  float sine = std::clamp(2 * (q.w * q.x - q.y * q.z), -1.0f, 1.0f);
  if (std::abs(sine) > 0.99999f) {  // looking straight up or down: yaw and roll are one turn
    float yaw = 2 * std::atan2(q.y, q.w) * kDegrees;
    return {Positive(std::copysign(90.0f, sine)), Positive(yaw), 0};
  }
  return {Positive(std::asin(sine) * kDegrees),
          Positive(std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)) * kDegrees),
          Positive(std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)) * kDegrees)};
}

Vector3 Normalized(Vector3 v) {
  float length = glm::length(v);
  return length > 1e-5f ? v / length : kZero;
}

Quaternion FromTo(Vector3 from, Vector3 to) {
  from = Normalized(from);
  to = Normalized(to);
  float cosine = glm::dot(from, to);
  // Opposite vectors have no cross product to turn about, so half a turn about an axis across them
  // is used. The second try is for vectors along kRight.
  if (cosine < -0.99999f) {
    Vector3 across = glm::cross(kRight, from);
    if (glm::length(across) < 1e-3f) across = glm::cross(kUp, from);
    return FromAxis(across, 180);
  }
  Vector3 axis = glm::cross(from, to);
  // This points to half the angle: at 90 degrees both 1 + cosine and the length of the axis are 1,
  // which normalized are the cosine and sine of 45. A zero vector leaves 1, 0, 0, 0, no turn.
  return glm::normalize(Quaternion(1 + cosine, axis.x, axis.y, axis.z));
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
  Vector3 z = Normalized(forward);
  if (z == kZero) return kNoRotation;
  Vector3 x = Normalized(glm::cross(up, z));
  // Forward lies along up, so up can't say where right is.
  if (x == kZero) return FromTo(kForward, z);
  return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

/// Returns the goal once nobody can see the difference. Ever smaller steps would never reach it: rounding changes their
/// last digits in every frame, and a camera that doesn't rest has the whole screen painted anew.
static Quaternion Arrived(Quaternion now, Quaternion goal) {
  constexpr float kUnseen = 3e-5f;  // a twentieth of a pixel
  if (glm::dot(now, goal) < 0) goal = -goal;  // which is the same rotation
  const Quaternion rest = goal - now;
  const bool is_there = std::max({std::abs(rest.x), std::abs(rest.y), std::abs(rest.z), std::abs(rest.w)}) < kUnseen;
  return is_there ? goal : now;
}

Quaternion Nlerp(Quaternion from, Quaternion to, float part) {
  part = std::clamp(part, 0.0f, 1.0f);
  // A quaternion and its negative are the same rotation, and the nearer of the two gives the
  // shorter way.
  if (glm::dot(from, to) < 0) to = -to;
  return Arrived(glm::normalize(from * (1 - part) + to * part), to);
}

Quaternion Slerp(Quaternion from, Quaternion to, float part) {
  return Arrived(glm::normalize(glm::slerp(from, to, std::clamp(part, 0.0f, 1.0f))), to);
}

float AngleBetween(Vector3 a, Vector3 b) {
  // A zero vector gives 90 degrees, as its dot product is 0.
  return std::acos(std::clamp(glm::dot(Normalized(a), Normalized(b)), -1.0f, 1.0f)) * kDegrees;
}

Vector3 Slerp(Vector3 from, Vector3 to, float part) {
  part = std::clamp(part, 0.0f, 1.0f);
  float length = glm::length(from) + (glm::length(to) - glm::length(from)) * part;
  // Length and direction are blended apart: halfway from (2, 0, 0) to (0, 0, 4) is 3 long at 45
  // degrees. A zero vector has no direction, so there the way is straight.
  if (Normalized(from) == kZero || Normalized(to) == kZero) return Lerp(from, to, part);
  Quaternion turn = Slerp(kNoRotation, FromTo(from, to), part);
  return turn * Normalized(from) * length;
}

bool Near(float a, float b) { return std::abs(a - b) <= std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-6f); }

bool Near(Vector3 a, Vector3 b) {
  Vector3 apart = a - b;
  return glm::dot(apart, apart) < 1e-10f;
}

bool Near(Quaternion a, Quaternion b) { return glm::dot(a, b) > 1 - 1e-6f; }

Color Lerp(Color from, Color to, float part) {
  return {Lerp(from.r, to.r, part), Lerp(from.g, to.g, part), Lerp(from.b, to.b, part), Lerp(from.a, to.a, part)};
}

float SmoothDamp(float current, float goal, float& velocity, float time, float delta, float max_speed) {
  if (delta <= 0) return current;
  time = std::max(0.0001f, time);
  float omega = 2 / time;
  float x = omega * delta;
  // Close to e to the power of -x, 0.368 for x = 1, and between 0 and 1 for long frames too, so
  // these don't make it swing.
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  // Limits the speed by acting as if the goal were no further away than this.
  float change = std::clamp(current - goal, -max_speed * time, max_speed * time);
  float reached = current - change;
  float pull = (velocity + omega * change) * delta;
  velocity = (velocity - omega * pull) * decay;
  float result = reached + (change + pull) * decay;
  // Both true means it came from below and passed the goal, both false that it came from above and
  // reached or passed it.
  if ((goal > current) == (result > goal)) {
    velocity = 0;
    return goal;
  }
  return result;
}

float DeltaAngle(float from, float to) {
  // From 350 to 10 gives 20, and from 10 to 350 gives 340, which becomes -20.
  float turn = Positive(to - from);
  return turn > 180 ? turn - 360 : turn;
}

float SmoothDampAngle(float current, float goal, float& velocity, float time, float delta, float max_speed) {
  // Aims for the nearest turn of the goal: from 350 to 10 it heads for 370, so results can leave
  // the range of 0 to 360.
  return SmoothDamp(current, current + DeltaAngle(current, goal), velocity, time, delta, max_speed);
}

Vector3 SmoothDamp(Vector3 current, Vector3 goal, Vector3& velocity, float time, float delta) {
  return {SmoothDamp(current.x, goal.x, velocity.x, time, delta),
          SmoothDamp(current.y, goal.y, velocity.y, time, delta),
          SmoothDamp(current.z, goal.z, velocity.z, time, delta)};
}

}  // namespace engine
