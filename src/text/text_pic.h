#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/event/component_event.h"
#include "engine/input/pointer.h"
#include "engine/material/sprite.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

/// A text with pictures and links in it: `You got <img=coin size=30> from <a href=mail>the king</a>`.
class TextPic : public engine::Text, public engine::PointerClickHandler {
 public:
  engine::ComponentEvent<std::string> onHrefClick;        // with the clicked link's name
  std::vector<std::shared_ptr<engine::Sprite>> pictures;  // by their names; others are looked for in the package

  void OnPointerClick(engine::PointerEvent& event) override;

  static void Describe(engine::TypeOf<TextPic>& type);

 protected:
  /// What stands in the place of a part of the text.
  struct Picture {
    size_t begin, end;
    std::string name;
    float size;  // its height
  };
  virtual std::vector<Picture> FindPictures() const;

 private:
  struct Link {
    size_t begin, shown, shown_end, end;  // with its tags, and without
    std::string name;
  };
  struct Place {
    Picture picture;
    std::shared_ptr<engine::Sprite> sprite;
  };

  std::vector<engine::TextGap> FindGaps() const override;
  void FindPlaces() const;
  void FindLinks() const;
  std::shared_ptr<engine::Sprite> FindSprite(const std::string& name) const;
  void Build(std::vector<engine::Shape>& shapes) override;
  std::optional<engine::Rect> Reach() const override;

  // Of the text as it is laid out.
  mutable std::vector<Place> places_;
  mutable std::vector<Link> links_;
};

/// A text in which short codes like [smile] become little pictures, as the table "ui/UIEmojiConfig" says.
class EmojiText : public TextPic {
 public:
  static void Describe(engine::TypeOf<EmojiText>& type);

 private:
  std::vector<Picture> FindPictures() const override;
};

}  // namespace pelm
