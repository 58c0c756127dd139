#include "engine/ui/graphics/text.h"

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"

namespace engine {

void Text::SetText(std::string text) {
  if (text == text_) return;
  if (!IsUtf8(text)) {
    The<Log>().Warning("The text of \"" + object().name + "\" isn't UTF-8; what can't be read of it shows as \uFFFD");
  }
  text_ = std::move(text);
  gaps_.clear();
  Changed();
}

TextStyle& Text::EditStyle() {
  Changed();
  return style_;
}

void Text::SetGaps(std::vector<TextGap> gaps) {
  gaps_ = std::move(gaps);
  Changed();
}

void Text::Changed() {
  is_layout_old_ = true;
  Redraw();
  Relayout();
}

const TextLayout& Text::LaidOut(Vector2 box) const {
  if (is_layout_old_ || box != layout_box_) {
    layout_ = TextLayout(text_, style_, box, gaps_);
    layout_box_ = box;
    is_layout_old_ = false;
  }
  return layout_;
}

const TextLayout& Text::LaidOut() const { return LaidOut(area().Size()); }
float Text::PreferredWidth() const { return LaidOut({TextLayout::kNoLimit, TextLayout::kNoLimit}).Size().x; }
float Text::PreferredHeight() const { return LaidOut({area().Width(), TextLayout::kNoLimit}).Size().y; }

void Text::Build(std::vector<Shape>& shapes) {
  Rect rect = area().GetRect();
  LaidOut().Draw(shapes, {rect.x, rect.y}, GetColor(), PixelsPerUnit());
}

template <auto member>
static void AddStyle(TypeOf<Text>& type, const char* name) {
  type.Property(
      name, [](const Text& text) { return text.Style().*member; },
      [](Text& text, auto value) { text.EditStyle().*member = std::move(value); });
}

void Text::Describe(TypeOf<Text>& type) {
  type.ForScripts("Engine.UI").Base<Graphic>()
      .Property("text", &Text::GetText, &Text::SetText)
      .Computed("preferredWidth", &Text::PreferredWidth)
      .Computed("preferredHeight", &Text::PreferredHeight);
  AddStyle<&TextStyle::font>(type, "font");
  AddStyle<&TextStyle::size>(type, "fontSize");
  AddStyle<&TextStyle::bold>(type, "bold");
  AddStyle<&TextStyle::italic>(type, "italic");
  AddStyle<&TextStyle::align>(type, "align");
  AddStyle<&TextStyle::line_spacing>(type, "lineSpacing");
  AddStyle<&TextStyle::rich>(type, "rich");
  AddStyle<&TextStyle::wrap>(type, "wrap");
  AddStyle<&TextStyle::cut>(type, "cut");
  AddStyle<&TextStyle::best_fit>(type, "bestFit");
  AddStyle<&TextStyle::least_size>(type, "leastSize");
  AddStyle<&TextStyle::largest_size>(type, "largestSize");
}

}  // namespace engine
