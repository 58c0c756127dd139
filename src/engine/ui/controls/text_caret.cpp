/*
 * Adds selection boxes and a caret to the shapes of the Graphic on the same object, which must
 * exist when Apply runs. Set, Show and Hide only store what to draw and ask for a redraw.
 */
#include "engine/ui/controls/text_caret.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

void TextCaret::Set(const Rect& caret, std::vector<Rect> selected, Color selection_color) {
  caret_ = caret;
  selected_ = std::move(selected);
  selection_color_ = selection_color;
  is_visible_ = true;
  Redraw();
}

void TextCaret::Show(bool visible) {
  is_visible_ = visible;
  Redraw();
}

void TextCaret::Hide() {
  selected_.clear();
  Show(false);
}

void TextCaret::Apply(std::vector<Shape>& shapes) {
  constexpr float kWidth = 2;
  const Graphic& text = *object().Get<Graphic>();
  Rect area = text.area().GetRect();
  Shape behind;
  for (const Rect& part : selected_) {
    behind.AddQuad({area.x + part.x, area.y + part.y, part.width, part.height}, selection_color_);
  }
  // In front of the text's own shapes in the list, while the caret goes to the back.
  shapes.insert(shapes.begin(), std::move(behind));
  if (is_visible_) {
    shapes.emplace_back().AddQuad({area.x + caret_.x, area.y + caret_.y, kWidth, caret_.height}, text.GetColor());
  }
}

}  // namespace engine
