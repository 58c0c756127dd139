/*
 * Shows pictures and clickable links within a text. FindGaps parses the text, stores the pictures
 * and links that it finds, and returns the stretches that the layout must replace with gaps of a
 * given size. Build then draws the sprites into the boxes of those gaps, and OnPointerClick
 * compares the pointer with the boxes of the links' labels. EmojiText adds bracketed codes to the
 * pictures, and the rest works the same for it.
 */
#include "text/text_pic.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <string_view>

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/visit.h"
#include "engine/base/log.h"
#include "engine/ui/area.h"

namespace pelm {

using engine::Sprite;

namespace {

/// A part of a text between brackets, such as <img=coin>.
struct Tag {
  // Byte offsets into the searched text, with end behind the closing bracket. The view points into
  // that text and mustn't outlive it.
  size_t begin, end;
  std::string_view inside;  // behind what all tags of the kind begin with
};

/// All tags that begin this way and end with that bracket. There are no brackets within a tag, so each part of the text
/// is looked at once, whatever players write.
std::vector<Tag> FindTags(std::string_view text, std::string_view start, char closing) {
  // The 0 ends the array as a C string, which find_first_of needs.
  const char brackets[] = {start.front(), closing, 0};
  std::vector<Tag> tags;
  size_t from = 0;
  for (size_t begin = text.find(start, from); begin != text.npos; begin = text.find(start, from)) {
    // The next search starts at the bracket that stopped this one, as it may open a tag itself. In
    // "<img=a<img=b>" the first try stops at 6, and the tag found is 6 to 13 with "b" inside.
    const size_t inside = begin + start.size(), last = from = text.find_first_of(brackets, inside);
    // Without another bracket, no later tag could be closed either.
    if (last == text.npos) break;
    if (text[last] == closing) tags.push_back({begin, last + 1, text.substr(inside, last - inside)});
  }
  return tags;
}

}  // namespace

std::vector<TextPic::Picture> TextPic::FindPictures() const {
  static constexpr std::string_view kSize = " size=";
  std::vector<Picture> found;
  for (const Tag& tag : FindTags(GetText(), "<img=", '>')) {
    // For "coin size=40" this is 4: the name is the 4 bytes before it, and the number starts at
    // 10.
    const size_t size = tag.inside.find(kSize);
    float height = Style().size;
    if (size != tag.inside.npos) {
      // Leaves the height at the font size if no number can be read, as in "size=big".
      std::from_chars(tag.inside.data() + size + kSize.size(), tag.inside.data() + tag.inside.size(), height);
    }
    found.push_back({tag.begin, tag.end, std::string(tag.inside.substr(0, size)), engine::DrawableSize(height)});
  }
  return found;
}

std::shared_ptr<Sprite> TextPic::FindSprite(const std::string& name) const {
  // The text's own pictures come before the shared ones. Empty slots in the list are skipped.
  auto own = std::ranges::find_if(pictures, [&](const auto& sprite) { return sprite && sprite->name == name; });
  if (own != pictures.end()) return *own;
  return std::static_pointer_cast<Sprite>(
      engine::The<engine::Resources>().Find("ui/inline/" + name, engine::Type::Of<Sprite>()));
}

/// Where a picture is missing, the text shows its tag.
void TextPic::FindPlaces() const {
  std::map<std::string, std::shared_ptr<Sprite>> known;
  std::string first_error;
  places_.clear();
  for (Picture& picture : FindPictures()) {
    // Enters the name with no sprite first, so a picture that can't be found is searched for once,
    // however often the text uses it.
    const auto [sprite, is_new] = known.try_emplace(picture.name);
    try {
      if (is_new) sprite->second = FindSprite(picture.name);
    } catch (const std::exception& error) {
      // Only the first error is kept, for one warning per pass instead of one per picture.
      if (first_error.empty()) first_error = error.what();
    }
    if (sprite->second) places_.push_back({std::move(picture), sprite->second});
  }
  if (!first_error.empty()) {
    engine::The<engine::Log>().Warning("The text of \"" + object().name + "\" lacks pictures: " + first_error);
  }
}

void TextPic::FindLinks() const {
  static constexpr std::string_view kEnd = "</a>";
  const std::string& text = GetText();
  links_.clear();
  size_t end = 0;
  for (const Tag& tag : FindTags(text, "<a href=", '>')) {
    // In "<a href=x>A<a href=y>B</a>" the first link reaches to the end, so the second tag is
    // passed over.
    if (tag.begin < end) continue;  // links don't hold others
    const size_t shown_end = text.find(kEnd, tag.end);
    // If no end tag follows this one, none follows the later ones either.
    if (shown_end == text.npos) return;
    end = shown_end + kEnd.size();
    links_.push_back({tag.begin, tag.end, shown_end, end, std::string(tag.inside)});
  }
}

// Refreshes places_ and links_ as well as returning the gaps. Build and OnPointerClick rely on
// both lists, whose offsets fit only the text that was parsed here.
std::vector<engine::TextGap> TextPic::FindGaps() const {
  FindPlaces();
  FindLinks();
  std::vector<engine::TextGap> gaps;
  for (const auto& [picture, sprite] : places_) {
    // Keeps the sprite's proportions: 64 by 32 at size 20 becomes 40 wide. A sprite without height
    // counts as square, which avoids a division by zero.
    const float aspect = sprite->rect.height > 0 ? sprite->rect.width / sprite->rect.height : 1;
    gaps.push_back({picture.begin, picture.end, {picture.size * aspect, picture.size}});
  }
  for (const Link& link : links_) {
    // Both tags of a link shrink to nothing, while the label between them stays ordinary text.
    gaps.push_back({link.begin, link.shown, {0, 0}});
    gaps.push_back({link.shown_end, link.end, {0, 0}});
  }
  // Pictures and links were gathered separately, so only sorting brings them into the order of the
  // text.
  std::ranges::sort(gaps, {}, &engine::TextGap::begin);
  return gaps;
}

/// Pictures may be larger than letters.
std::optional<engine::Rect> TextPic::Reach() const {
  // Either bracket may start a picture, so its mere presence gives up the bounds, without parsing.
  return GetText().find_first_of("<[") == std::string::npos ? Text::Reach() : std::nullopt;
}

void TextPic::Build(std::vector<engine::Shape>& shapes) {
  // The letters come first, so the pictures' shapes are appended behind theirs.
  Text::Build(shapes);
  const engine::Rect area = this->area().GetRect();
  for (const Place& place : places_) {
    for (engine::Rect box : LaidOut().BoxesOf(place.picture.begin, place.picture.end)) {
      box.x += area.x;
      // Centres the picture in its line: with a box 30 high and a picture of 20, it moves by 5.
      box.y += area.y + (box.height - place.picture.size) / 2;
      box.height = place.picture.size;
      engine::Shape& shape = shapes.emplace_back();
      shape.texture = place.sprite->texture;
      const engine::Vector2 whole = shape.texture ? shape.texture->Size() : engine::Vector2(1, 1);
      const engine::Rect& part = place.sprite->rect;
      // White leaves the sprite's own colours alone, and the text's alpha lets it fade along. The
      // sprite's part of the texture is given as fractions of the whole.
      shape.AddQuad(box, {1, 1, 1, GetColor().a},
                    {part.x / whole.x, part.y / whole.y, part.width / whole.x, part.height / whole.y});
    }
  }
}

void TextPic::OnPointerClick(engine::PointerEvent& event) {
  const auto point = area().LocalPoint(event.position, event.camera.Get());
  if (!point) return;
  const engine::Rect rect = area().GetRect();
  const engine::TextLayout& layout = LaidOut();
  for (const Link& link : links_) {
    for (const engine::Rect& box : layout.BoxesOf(link.shown, link.shown_end)) {
      // Boxes count from the corner of the area, so its offset is taken off the point, the reverse
      // of the shift in Build.
      if (!box.Contains(*point - engine::Vector2(rect.x, rect.y))) continue;
      // Passes a copy of the name and returns at once, since links_ and the layout may have been
      // replaced by then.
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
  // Set only once the file is there, so a missing file is asked for again next time. A file that
  // was found isn't read twice, even if its rows fail.
  table.is_read = true;
  engine::Guard("Reading the emoji", [&] {
    ConfigTable rows = JsonManager::ParseConfigRows(*file);
    for (const ConfigRow& row : rows) table.pictures[row.GetText("code")] = row.GetText("asset_name");
  });
  return table.pictures;
}

std::vector<TextPic::Picture> EmojiText::FindPictures() const {
  std::vector<Picture> found = TextPic::FindPictures();
  const std::string& text = GetText();
  // Spares texts without a bracket the loading of the table.
  if (text.find('[') == text.npos) return found;
  const auto& names = EmojiNames();
  for (const Tag& tag : FindTags(text, "[", ']')) {
    // The codes are looked up with their brackets. An unknown one, such as "[abc]" typed by a
    // player, stays as text.
    const auto emoji = names.find(text.substr(tag.begin, tag.end - tag.begin));
    if (emoji != names.end()) found.push_back({tag.begin, tag.end, emoji->second, Style().size});
  }
  return found;
}

void EmojiText::Describe(engine::TypeOf<EmojiText>& type) { type.ForScripts().Base<TextPic>(); }

}  // namespace pelm
