/*
 * Shows a texture, or a part of it, as a single quad stretched over the whole area, and describes
 * both this graphic and the invisible touch area to scripts.
 */
#include "engine/ui/graphics/raw_image.h"

#include "engine/type/type_of.h"
#include "engine/ui/area.h"

namespace engine {

void RawImage::Build(std::vector<Shape>& shapes) {
  Shape& shape = shapes.emplace_back();
  shape.texture = texture_;
  Rect frame = area().GetRect();
  // The part's corners are the uv as they are: {0.5, 0, 0.5, 1} runs from 0.5 to 1 across and
  // spreads the right half over the area.
  shape.AddQuad({{frame.x, frame.y}, GetColor(), {part_.x, part_.y}},
                {{frame.x, frame.Top()}, GetColor(), {part_.x, part_.Top()}},
                {{frame.Right(), frame.Top()}, GetColor(), {part_.Right(), part_.Top()}},
                {{frame.Right(), frame.y}, GetColor(), {part_.Right(), part_.y}});
}

std::optional<Rect> RawImage::Reach() const { return area().GetRect(); }

void RawImage::Describe(TypeOf<RawImage>& type) {
  type.ForScripts("Engine.UI")
      .Base<Graphic>()
      .Property("texture", &RawImage::GetTexture, &RawImage::SetTexture)
      .Property("part", &RawImage::Part, &RawImage::SetPart);
}

void TouchArea::Describe(TypeOf<TouchArea>& type) { type.ForScripts("Engine.UI").Base<Graphic>(); }

}  // namespace engine
