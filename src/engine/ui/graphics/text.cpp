/*
 * Lays out a text in two steps and keeps both results: the ready text depends on text and style,
 * the layout on the box as well. Changed drops the ready text, which makes the layout void too.
 * Drawing asks for the area's size and the preferred sizes ask for boxes without a limit, all
 * through the same LaidOut.
 */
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
  Changed();
}

TextStyle& Text::EditStyle() {
  // Comes before the caller has written anything, so the reference is for use at once. A later
  // write through it would go unnoticed after the next layout.
  Changed();
  return style_;
}

void Text::Changed() {
  ready_.reset();
  preferred_ = {};
  Redraw();
  Relayout();
}

// There is one layout, and a call with another box overwrites it. A reference from before then
// shows the new one, for example after a preferred size was asked for.
const TextLayout& Text::LaidOut(Vector2 box) const {
  if (ready_ && box == layout_box_) return layout_;
  if (!ready_) ready_.emplace(text_, style_, FindGaps());
  layout_ = TextLayout(*ready_, box);
  layout_box_ = box;
  return layout_;
}

const TextLayout& Text::LaidOut() const { return LaidOut(area().Size()); }

float Text::PreferredWidth() const {
  if (std::isnan(preferred_.width)) preferred_.width = LaidOut({TextLayout::kNoLimit, TextLayout::kNoLimit}).Size().x;
  return preferred_.width;
}

float Text::PreferredHeight() const {
  const float width = area().Width();
  // NaN equals nothing, so the first call after a change always measures; later ones do so only
  // for another width.
  if (preferred_.height_for != width) {
    preferred_.height = LaidOut({width, TextLayout::kNoLimit}).Size().y;
    preferred_.height_for = width;
  }
  return preferred_.height;
}

void Text::Build(std::vector<Shape>& shapes) {
  Rect rect = area().GetRect();
  // SharedShapes sets the pixel density before it builds, so it is the current one here.
  LaidOut().Draw(shapes, {rect.x, rect.y}, GetColor(), PixelsPerUnit());
}

/// Lines that are broken and left out by the box reach over its edge by a letter at most.
std::optional<Rect> Text::Reach() const {
  // Markup can make letters larger than the style says, and then no bound can be told.
  bool may_be_larger = style_.rich && text_.find("<size") != text_.npos;
  if (!style_.wrap || !style_.cut || may_be_larger) return {};
  // Twice the size is allowed on each side: 40 units for a size of 20. With best fit the largest
  // size may count instead.
  float letter = 2 * std::max(style_.size, style_.best_fit ? style_.largest_size : 0);
  Rect rect = area().GetRect();
  return Rect{rect.x - letter, rect.y - letter, rect.width + 2 * letter, rect.height + 2 * letter};
}

// Setting a style from a script goes through EditStyle, so it counts as a change even if the value
// is the same.
template <auto member>
static void AddStyle(TypeOf<Text>& type, const char* name) {
  type.Property(
      name, [](const Text& text) { return text.Style().*member; },
      [](Text& text, auto value) { text.EditStyle().*member = std::move(value); });
}

void Text::Describe(TypeOf<Text>& type) {
  type.ForScripts("Engine.UI")
      .Base<Graphic>()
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
