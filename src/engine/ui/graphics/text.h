#pragma once

#include <string>
#include <vector>

#include "engine/text/text_layout.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

/// Shows a text in its object's area.
class Text : public Graphic {
 public:
  explicit Text(TextStyle style = {}) : style_(std::move(style)) {}

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);

  const TextStyle& Style() const { return style_; }
  TextStyle& EditStyle();  // counts as a change

  /// The text as it stands in the area, whose lower left corner is the layout's.
  const TextLayout& LaidOut() const;
  float PreferredWidth() const override;   // of the longest line, without any wrapping
  float PreferredHeight() const override;  // at the area's width

  static void Describe(TypeOf<Text>& type);

 protected:
  /// For kinds of text that show more than characters: what of the text isn't shown, and the room that it leaves; in
  /// order. It is asked before a text is laid out that has changed.
  virtual std::vector<TextGap> FindGaps() const { return {}; }
  void Build(std::vector<Shape>& shapes) override;
  std::optional<Rect> Reach() const override;

 private:
  void Changed();
  const TextLayout& LaidOut(Vector2 box) const;

  std::string text_;
  TextStyle style_;

  mutable std::optional<ReadyText> ready_;  // until something changes
  mutable TextLayout layout_;               // the last that was asked for
  mutable Vector2 layout_box_{0, 0};
  struct Preferred {
    float width = NAN;  // NaN: it isn't known yet
    float height_for = NAN, height = 0;
  };
  mutable Preferred preferred_;
};

}  // namespace engine
