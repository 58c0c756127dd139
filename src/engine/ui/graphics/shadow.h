/*
 * Declares effects that repeat a graphic behind itself in one color. Both share the color, the
 * distance and the copying, and differ in the offsets that Apply hands over.
 */
#pragma once

#include <span>

#include "engine/ui/graphics/graphic_effect.h"

namespace engine {

/// Shows the graphic a second time behind itself.
class Shadow : public GraphicEffect {
 public:
  Color GetColor() const { return color_; }
  Vector2 Distance() const { return distance_; }
  void SetColor(Color color);
  void SetDistance(Vector2 distance);

  void Apply(std::vector<Shape>& shapes) override { AddBehind(shapes, {&distance_, 1}); }
  // The larger one is enough, as it widens the bounds on all four sides. It holds for the outline
  // too, whose offsets go no further along either axis.
  float Reach() const override { return std::max(std::abs(distance_.x), std::abs(distance_.y)); }

  static void Describe(TypeOf<Shadow>& type);

 protected:
  void AddBehind(std::vector<Shape>& shapes, std::span<const Vector2> offsets) const;

 private:
  Color color_{0, 0, 0, 0.5f};
  Vector2 distance_{1, -1};
};

/// The same to all sides.
class Outline : public Shadow {
 public:
  void Apply(std::vector<Shape>& shapes) override;

  static void Describe(TypeOf<Outline>& type);
};

}  // namespace engine
