/*
 * Puts copies of a graphic's shapes behind it, in one color. Shadow makes one copy and Outline
 * eight, both through AddBehind, which takes one offset for each. The copies become part of the
 * graphic's kept shapes, so the setters have to redraw.
 */
#include "engine/ui/graphics/shadow.h"

#include <iterator>

#include "engine/type/type_of.h"

namespace engine {

void Shadow::SetColor(Color color) {
  color_ = color;
  Redraw();
}

void Shadow::SetDistance(Vector2 distance) {
  distance_ = distance;
  Redraw();
}

// Copies whatever is there already, including what an earlier effect has added.
void Shadow::AddBehind(std::vector<Shape>& shapes, std::span<const Vector2> offsets) const {
  std::vector<Shape> behind;
  for (const Shape& shape : shapes) {
    // All copies of a shape go into one new shape, since they share its texture.
    Shape& copies = behind.emplace_back(Shape{{}, {}, shape.texture});
    for (Vector2 offset : offsets) {
      int first = static_cast<int>(copies.vertices.size());
      for (const Vertex& vertex : shape.vertices) {
        // Of the vertex only the opacity counts: 0.5 under a color of 0.5 gives 0.25.
        Color color{color_.r, color_.g, color_.b, color_.a * vertex.color.a};
        copies.vertices.push_back({vertex.position + offset, color, vertex.uv});
      }
      // Indices count within the joint shape: after a copy of 4 vertices the next begins at 4.
      for (int index : shape.indices) copies.indices.push_back(first + index);
    }
  }
  shapes.insert(shapes.begin(), std::move_iterator(behind.begin()), std::move_iterator(behind.end()));
}

void Outline::Apply(std::vector<Shape>& shapes) {
  // Keeps the slanted copies as far away as the straight ones when both distances are equal.
  constexpr float kSlanted = 0.7071f;
  std::vector<Vector2> offsets;
  for (Vector2 way : {Vector2(1, 0), Vector2(0, 1), Vector2(kSlanted), Vector2(kSlanted, -kSlanted)}) {
    offsets.push_back(way * Distance());
    offsets.push_back(-way * Distance());
  }
  AddBehind(shapes, offsets);
}

void Shadow::Describe(TypeOf<Shadow>& type) {
  type.ForScripts("Engine.UI")
      .Property("color", &Shadow::GetColor, &Shadow::SetColor)
      .Property("distance", &Shadow::Distance, &Shadow::SetDistance);
}

void Outline::Describe(TypeOf<Outline>& type) { type.ForScripts("Engine.UI").Base<Shadow>(); }

}  // namespace engine
