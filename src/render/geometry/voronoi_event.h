#pragma once

namespace pelm {

/// Something that the VoronoiGenerator's line meets on its way down.
class IEvent {
 public:
  virtual ~IEvent() = default;
  virtual float X() const = 0;
  virtual float GetDistanceToLine() const = 0;  // the y at which the line is there
};

/// The place of an event in the queue.
struct FloatPair {
  explicit FloatPair(const IEvent& event) : x(event.X()), y(event.GetDistanceToLine()) {}
  float x, y;
};

/// From top to bottom, and from left to right.
struct FloatComparer {
  bool operator()(const FloatPair& a, const FloatPair& b) const { return a.y != b.y ? a.y > b.y : a.x < b.x; }
};

}  // namespace pelm
