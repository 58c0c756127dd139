#include "text/text_pic.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <string_view>

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/visit.h"
#include "engine/ui/area.h"

namespace pelm {

using engine::Sprite;

/// Calls `visit` with the place of each part of a text that begins and ends in a certain way.
template <class Visit>
static void ForEachPart(const std::string& text, std::string_view begin, std::string_view end, Visit visit) {
  size_t at = 0;
  while ((at = text.find(begin, at)) != text.npos) {
    const size_t last = text.find(end, at + begin.size());
    if (last == text.npos) return;
    visit(at, last + end.size());
    at += begin.size();
  }
}

std::vector<TextPic::Picture> TextPic::FindPictures(const std::string& text) const {
  static constexpr std::string_view kBegin = "<img=", kSize = " size=";
  std::vector<Picture> found;
  ForEachPart(text, kBegin, ">", [&](size_t begin, size_t end) {
    const std::string tag = text.substr(begin + kBegin.size(), end - 1 - begin - kBegin.size());
    const size_t size = tag.find(kSize);
    float height = Style().size;
    if (size != tag.npos) std::from_chars(&tag[size + kSize.size()], tag.data() + tag.size(), height);
    found.push_back({begin, end, tag.substr(0, size), engine::DrawableSize(height)});
  });
  return found;
}

std::shared_ptr<Sprite> TextPic::FindSprite(const std::string& name) const {
  auto own = std::ranges::find_if(pictures, [&](const auto& sprite) { return sprite && sprite->name == name; });
  return own != pictures.end() ? *own : ResourceManager::LoadFromLocalRes<Sprite>("ui/inline/" + name);
}

void TextPic::SetText(std::string text) {
  if (text == GetText()) return;
  std::vector<engine::TextGap> gaps;
  places_.clear();
  for (Picture& picture : FindPictures(text)) {
    std::shared_ptr<Sprite> sprite = FindSprite(picture.name);
    if (!sprite) continue;  // the text shows its tag, and the log says why
    const float aspect = sprite->rect.height > 0 ? sprite->rect.width / sprite->rect.height : 1;
    gaps.push_back({picture.begin, picture.end, {picture.size * aspect, picture.size}});
    places_.push_back({std::move(picture), std::move(sprite)});
  }

  static constexpr std::string_view kLink = "<a href=", kLinkEnd = "</a>";
  links_.clear();
  ForEachPart(text, kLink, kLinkEnd, [&](size_t begin, size_t end) {
    const size_t shown = text.find('>', begin) + 1, shown_end = end - kLinkEnd.size();
    if (shown > shown_end || (!links_.empty() && begin < links_.back().end)) return;  // links don't hold others
    gaps.push_back({begin, shown, {0, 0}});
    gaps.push_back({shown_end, end, {0, 0}});
    links_.push_back({shown, shown_end, text.substr(begin + kLink.size(), shown - 1 - begin - kLink.size())});
  });
  std::ranges::sort(gaps, {}, &engine::TextGap::begin);

  Text::SetText(std::move(text));
  SetGaps(std::move(gaps));
}

void TextPic::Build(std::vector<engine::Shape>& shapes) {
  Text::Build(shapes);
  const engine::Rect area = this->area().GetRect();
  for (const Place& place : places_) {
    for (engine::Rect box : LaidOut().BoxesOf(place.picture.begin, place.picture.end)) {
      box.x += area.x;
      box.y += area.y + (box.height - place.picture.size) / 2;
      box.height = place.picture.size;
      engine::Shape& shape = shapes.emplace_back();
      shape.texture = place.sprite->texture;
      const engine::Vector2 whole = shape.texture ? shape.texture->Size() : engine::Vector2(1, 1);
      const engine::Rect& part = place.sprite->rect;
      shape.AddQuad(box, {1, 1, 1, GetColor().a},
                    {part.x / whole.x, part.y / whole.y, part.width / whole.x, part.height / whole.y});
    }
  }
}

void TextPic::OnPointerClick(engine::PointerEvent& event) {
  const auto point = area().LocalPoint(event.position, event.camera.Get());
  if (!point) return;
  const engine::Rect rect = area().GetRect();
  for (const Link& link : links_) {
    for (const engine::Rect& box : LaidOut().BoxesOf(link.begin, link.end)) {
      if (!box.Contains(*point - engine::Vector2(rect.x, rect.y))) continue;
      onHrefClick.Raise(std::string(link.name));  // a listener may change the text
      return;
    }
  }
}

void TextPic::Describe(engine::TypeOf<TextPic>& type) {
  type.ForScripts().Base<engine::Text>().Field<&TextPic::onHrefClick>().Field<&TextPic::pictures>();
}

struct EmojiTable {
  bool is_read = false;
  std::map<std::string, std::string> pictures;  // by their codes
};

/// Without the table there are no emoji yet.
static const std::map<std::string, std::string>& EmojiNames() {
  auto& table = OfVisit<EmojiTable>();
  if (table.is_read) return table.pictures;
  const auto file = ResourceManager::LoadConfigBytes("ui/UIEmojiConfig");
  if (!file) return table.pictures;
  table.is_read = true;
  engine::Guard("Reading the emoji", [&] {
    ConfigTable rows = JsonManager::ParseConfigRows(*file);
    for (const ConfigRow& row : rows) table.pictures[row.GetText("code")] = row.GetText("asset_name");
  });
  return table.pictures;
}

std::vector<TextPic::Picture> EmojiText::FindPictures(const std::string& text) const {
  std::vector<Picture> found = TextPic::FindPictures(text);
  if (text.find('[') == text.npos) return found;
  const auto& names = EmojiNames();
  ForEachPart(text, "[", "]", [&](size_t begin, size_t end) {
    const auto emoji = names.find(text.substr(begin, end - begin));
    if (emoji != names.end()) found.push_back({begin, end, emoji->second, Style().size});
  });
  return found;
}

void EmojiText::Describe(engine::TypeOf<EmojiText>& type) { type.ForScripts().Base<TextPic>(); }

}  // namespace pelm
