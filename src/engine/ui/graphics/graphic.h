#pragma once

#include <memory>
#include <optional>

#include "engine/material/shape.h"
#include "engine/object/behaviour.h"
#include "engine/object/follower.h"
#include "engine/type/seen.h"

namespace engine {

class Area;
class Material;
struct Shown;

/// Something that a canvas shows in an object's area: a picture, a text.
class Graphic : public Behaviour, private Follower {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) { Change(color_, color); }
  Color Tint() const { return tint_; }  // laid over the color by the control that it belongs to
  void SetTint(Color tint) { Change(tint_, tint); }
  Seen<std::shared_ptr<Material>> material;
  bool catches_pointer = true;

  Area& area() const;

  /// What its content would fill, for the layout around it. The height may depend on the width that the area has.
  virtual float PreferredWidth() const { return 0; }
  virtual float PreferredHeight() const { return 0; }

  /// Its shapes in the object's own space, for a screen with so many pixels for one unit. Made anew only after a
  /// change.
  const std::vector<Shape>& Shapes(float pixels_per_unit = 1) { return *SharedShapes(pixels_per_unit); }
  std::shared_ptr<const std::vector<Shape>> SharedShapes(float pixels_per_unit);
  /// What its shapes stay within, if that can be told without making them.
  std::optional<Rect> Bounds() const;

  void Redraw();    // when something has changed that the picture depends on
  void Relayout();  // when the preferred size may be another

  static void Describe(TypeOf<Graphic>& type);

 protected:
  /// Fills the area, whose size may have changed since the last time.
  virtual void Build(std::vector<Shape>& shapes) = 0;
  /// A rectangle that Build won't leave. A graphic with such a rectangle isn't built before that can be seen.
  virtual std::optional<Rect> Reach() const { return {}; }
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
  friend class Canvases;
  void ObjectMoved() override;
  void ApplyTint(std::vector<Shape>& shapes) const;

  Color color_, tint_;
  std::shared_ptr<const std::vector<Shape>> shapes_;
  bool is_stale_ = true;
  Rect built_for_;
  float pixels_per_unit_ = 1;
  Shown* shown_ = nullptr;  // its entry among the canvases
};

}  // namespace engine
