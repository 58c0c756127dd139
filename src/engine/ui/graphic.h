#pragma once

#include <memory>

#include "engine/draw/painter.h"
#include "engine/object/component.h"

namespace engine {

class Area;
class Material;

/// Something that a canvas shows in an object's area: a picture, a text.
class Graphic : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color);
  std::shared_ptr<Material> material;
  bool catches_pointer = true;

  Area& area() const;

  /// Its shapes in the object's own space. Made anew only after a change.
  const std::vector<Shape>& Shapes();
  /// To be called when something changed that the picture depends on.
  void Redraw() { is_stale_ = true; }

  static void Describe(TypeOf<Graphic>& type);

 protected:
  virtual void Build(std::vector<Shape>& shapes) = 0;

 private:
  Color color_;
  std::vector<Shape> shapes_;
  bool is_stale_ = true;
};

}  // namespace engine
