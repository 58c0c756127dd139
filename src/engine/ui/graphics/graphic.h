#pragma once

#include <memory>

#include "engine/material/shape.h"
#include "engine/object/behaviour.h"

namespace engine {

class Area;
class Material;

/// Something that a canvas shows in an object's area: a picture, a text.
class Graphic : public Behaviour {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) { Change(color_, color); }
  Color Tint() const { return tint_; }  // laid over the color by the control that it belongs to
  void SetTint(Color tint) { Change(tint_, tint); }
  std::shared_ptr<Material> material;
  bool catches_pointer = true;

  Area& area() const;

  /// What its content would fill, for the layout around it. The height may depend on the width that the area has.
  virtual float PreferredWidth() const { return 0; }
  virtual float PreferredHeight() const { return 0; }

  /// Its shapes in the object's own space, for a screen with so many pixels for one unit. Made anew only after a
  /// change.
  const std::vector<Shape>& Shapes(float pixels_per_unit = 1);
  void Redraw() { is_stale_ = true; }  // to be called when something changed that the picture depends on,
  void Relayout();                     // and when the preferred size may be another

  static void Describe(TypeOf<Graphic>& type);

 protected:
  /// Fills the area, whose size may have changed since the last time.
  virtual void Build(std::vector<Shape>& shapes) = 0;
  float PixelsPerUnit() const { return pixels_per_unit_; }  // for pictures that are made as sharp as the screen

  template <class T>
  void Change(T& setting, T value) {
    if (setting == value) return;
    setting = std::move(value);
    Redraw();
  }

  void TurnedOn() override;
  void TurnedOff() override;

 private:
  void ApplyTint();

  Color color_, tint_;
  std::vector<Shape> shapes_;
  bool is_stale_ = true;
  Rect built_for_;
  float pixels_per_unit_ = 1;
};

}  // namespace engine
