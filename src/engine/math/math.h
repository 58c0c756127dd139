#pragma once

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

/// Space is left-handed: x to the right, y up, z forward. Angles are degrees; yaw 90 turns forward to the right, and a
/// positive pitch looks down.
namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;  // Quaternion(w, x, y, z)
using Matrix4 = glm::mat4;

inline constexpr Vector3 kZero{0, 0, 0}, kOne{1, 1, 1}, kRight{1, 0, 0}, kUp{0, 1, 0}, kForward{0, 0, 1};
inline constexpr Quaternion kNoRotation{1, 0, 0, 0};
inline constexpr float kDegrees = 57.29577951f;  // in one radian

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
};

/// x and y are the lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;

  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 point) const { return point.x >= x && point.x < Right() && point.y >= y && point.y < Top(); }
};

Quaternion FromEuler(Vector3 degrees);  // turns about z first, then x, then y
Vector3 ToEuler(Quaternion rotation);   // each in [0, 360)
Quaternion FromAxis(Vector3 axis, float degrees);
Quaternion FromTo(Vector3 from, Vector3 to);                   // the shortest way
Quaternion LookRotation(Vector3 forward, Vector3 up = kUp);    // no turn for a zero vector
Quaternion Nlerp(Quaternion from, Quaternion to, float part);  // the part is clamped to 0..1, here and below
Quaternion Slerp(Quaternion from, Quaternion to, float part);
Vector3 Slerp(Vector3 from, Vector3 to, float part);
float AngleBetween(Vector3 a, Vector3 b);

Vector3 Normalized(Vector3 v);  // zero stays zero
bool Near(float a, float b);    // equal but for rounding
bool Near(Vector3 a, Vector3 b);
bool Near(Quaternion a, Quaternion b);

template <class T>
T Lerp(T from, T to, float part) {
  return from + (to - from) * std::clamp(part, 0.0f, 1.0f);
}
Color Lerp(Color from, Color to, float part);

/// Moves `current` towards `goal` like a damped spring that gets there in about `time` seconds and never passes it.
float SmoothDamp(float current, float goal, float& velocity, float time, float delta, float max_speed = INFINITY);
float SmoothDampAngle(float current, float goal, float& velocity, float time, float delta, float max_speed = INFINITY);
Vector3 SmoothDamp(Vector3 current, Vector3 goal, Vector3& velocity, float time, float delta);

/// The angle in (-180, 180] that leads from one direction to another.
float DeltaAngle(float from, float to);

/// Rounds a half to the even neighbour.
inline float RoundEven(float value) { return std::nearbyint(value); }

}  // namespace engine
