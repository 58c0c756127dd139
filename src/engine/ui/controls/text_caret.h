#pragma once

#include <vector>

#include "engine/ui/graphics/graphic_effect.h"

namespace engine {

/// Where the player writes in a text, and what is selected there. Boxes count from the corner of its area.
class TextCaret : public GraphicEffect {
 public:
  void Set(const Rect& caret, std::vector<Rect> selected, Color selection_color);
  void Show(bool visible);  // it blinks
  void Hide();              // the selection too

  void Apply(std::vector<Shape>& shapes) override;

 private:
  Rect caret_;
  std::vector<Rect> selected_;
  Color selection_color_;
  bool is_visible_ = false;
};

}  // namespace engine
