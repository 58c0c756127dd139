/*
 * Turns text with mark-up into plain UTF-8 and spans, each with one look and the place in the
 * given text where it came from. ReadRichText collects and pairs the tags and drops those without
 * a partner, which thereby stay visible. It then feeds tags and gaps by position to a Reader,
 * which copies the text between them under a stack of looks. At and ToSource lead from the plain
 * text back to spans and to the given text.
 */
#include "engine/text/rich_text.h"

#include <glib.h>

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

constexpr std::string_view kUnreadable = "\uFFFD", kRoom = "\uFFFC";

enum class Kind { Color, Size, Bold, Italic };
constexpr int kKinds = 4;
// In the order of Kind, because ReadTag casts the position in this list to it.
constexpr std::string_view kNames[kKinds] = {"color", "size", "b", "i"};

struct Tag {
  size_t begin = 0, end = 0;
  Kind kind = Kind::Bold;
  bool closes = false;
  Color color;
  float size = 0;
  bool has_partner = false;
};

std::optional<Color> ReadColor(std::string_view text) {
  static constexpr std::pair<std::string_view, uint32_t> kColors[] = {
      {"aqua", 0x00ffff},   {"black", 0x000000},     {"blue", 0x0000ff},    {"brown", 0xa52a2a},  {"cyan", 0x00ffff},
      {"grey", 0x808080},   {"darkblue", 0x0000a0},  {"fuchsia", 0xff00ff}, {"green", 0x008000},  {"lime", 0x00ff00},
      {"navy", 0x000080},   {"lightblue", 0xadd8e6}, {"magenta", 0xff00ff}, {"maroon", 0x800000}, {"olive", 0x808000},
      {"orange", 0xffa500}, {"purple", 0x800080},    {"red", 0xff0000},     {"silver", 0xc0c0c0}, {"teal", 0x008080},
      {"white", 0xffffff},  {"yellow", 0xffff00}};
  uint32_t rgba = 0;
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), rgba, 16);
    // The end is compared because from_chars stops quietly at the first character that is no hex
    // digit, as in "12345g".
    if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8)) return {};
    // Opaque if no alpha is given: ff0000 becomes ff0000ff.
    if (text.size() == 6) rgba = rgba << 8 | 0xff;
  } else {
    auto found = std::ranges::find(kColors, text, &std::pair<std::string_view, uint32_t>::first);
    if (found == std::end(kColors)) return {};
    rgba = found->second << 8 | 0xff;
  }
  auto part = [&](int shift) { return static_cast<float>(rgba >> shift & 0xff) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

/// The tag that starts at `begin`, if there is one.
std::optional<Tag> ReadTag(std::string_view text, size_t begin) {
  constexpr size_t kLongest = 32;  // so that many "<" without a ">" don't cost more than their length
  std::string_view inside = text.substr(begin + 1, kLongest);
  size_t length = inside.find('>');
  if (length == inside.npos) return {};
  inside = inside.substr(0, length);

  // The 2 counts both brackets: "<b>" at 5 has length 1 and ends at 8.
  Tag tag{begin, begin + length + 2};
  if (inside.starts_with('/')) tag.closes = true, inside.remove_prefix(1);
  size_t equals = std::min(inside.find('='), inside.size());
  auto name = std::ranges::find(kNames, inside.substr(0, equals));
  if (name == std::end(kNames)) return {};
  tag.kind = static_cast<Kind>(name - kNames);

  bool wants_value = !tag.closes && (tag.kind == Kind::Color || tag.kind == Kind::Size);
  // A value must be there exactly when one is wanted, so "<b=1>", "<color>" and "</size=3>" remain
  // text.
  if (wants_value != (equals < inside.size())) return {};
  if (!wants_value) return tag;
  std::string_view value = inside.substr(equals + 1);
  if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
  if (tag.kind == Kind::Color) {
    std::optional<Color> color = ReadColor(value);
    if (!color) return {};
    tag.color = *color;
  } else {
    auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), tag.size);
    // Written this way round, the test also turns down NaN. Infinity passes, and DrawableSize
    // limits it later.
    if (error != std::errc() || end != value.data() + value.size() || !(tag.size > 0)) return {};
  }
  return tag;
}

/// All tags in order. A closing one belongs to the nearest open one of its kind; what was opened in between has lost
/// its partner.
std::vector<Tag> ReadTags(std::string_view text, std::span<const TextGap> gaps) {
  std::vector<Tag> tags;
  std::vector<size_t> open;
  // Tells at once whether a closing tag has a partner. The loop below relies on it: with a count
  // above zero it meets one before the stack is empty.
  size_t open_of_kind[kKinds] = {};
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at)) {
    while (!gaps.empty() && gaps.front().end <= at) gaps = gaps.subspan(1);
    if (!gaps.empty() && gaps.front().begin <= at) {
      // What lies in a gap isn't shown, so a "<" there can't start a tag.
      at = gaps.front().end;
      continue;
    }
    std::optional<Tag> tag = ReadTag(text, at);
    // After a failure the search goes on just one byte later, so "<<b>" still yields its tag.
    at = tag ? tag->end : at + 1;
    if (!tag) continue;
    size_t& count = open_of_kind[static_cast<int>(tag->kind)];
    if (!tag->closes) {
      open.push_back(tags.size());
      ++count;
    } else if (count > 0) {
      // In "<b><i></b></i>" the first closing tag takes <i> off and then <b>, which gets the
      // partner. No italic is open after that, so </i> stays alone as well.
      for (bool found = false; !found; open.pop_back()) {
        Tag& opened = tags[open.back()];
        --open_of_kind[static_cast<int>(opened.kind)];
        found = opened.has_partner = opened.kind == tag->kind;
      }
      tag->has_partner = true;
    }
    tags.push_back(*tag);
  }
  return tags;
}

class Reader {
 public:
  Reader(std::string_view text, const TextStyle& style) : text_(text) {
    rich_.source_size = text.size();
    // The style's own look lies at the bottom. It is never taken off, as only tags with partners
    // reach Apply.
    look_.push_back({0, 0, style.size, style.bold, style.italic, std::nullopt, std::nullopt});
  }

  /// Shows the text from where it is up to `end`.
  void CopyTo(size_t end) {
    end = std::min(end, text_.size());
    while (at_ < end) {
      const char* valid_end = nullptr;
      // Stops at the first bad byte, and a zero byte counts as one. That byte becomes its own
      // span, which keeps the sources right although the sign shown takes three bytes: for "a", a
      // bad byte and "b" the spans begin at 0, 1 and 4, with sources 0, 1 and 2.
      g_utf8_validate(text_.data() + at_, static_cast<gssize>(end - at_), &valid_end);
      size_t valid = static_cast<size_t>(valid_end - text_.data()) - at_;
      if (valid > 0) Add(text_.substr(at_, valid));
      at_ += valid;
      if (at_ < end) {
        Add(kUnreadable);
        ++at_;
      }
    }
  }

  void Apply(const Tag& tag) {
    CopyTo(tag.begin);
    at_ = tag.end;
    if (tag.closes) {
      look_.pop_back();
      return;
    }
    // A copy, so that an inner tag changes one thing and inherits the rest.
    look_.push_back(look_.back());
    switch (tag.kind) {
      case Kind::Color:
        look_.back().color = tag.color;
        break;
      case Kind::Size:
        look_.back().size = DrawableSize(tag.size);
        break;
      case Kind::Bold:
        look_.back().bold = true;
        break;
      case Kind::Italic:
        look_.back().italic = true;
        break;
    }
  }

  void Leave(const TextGap& gap) {
    CopyTo(gap.begin);
    if (gap.size.x > 0) {
      Add(kRoom);
      // Only this span gets the gap; the look on the stack doesn't, so the text behind it is
      // normal again.
      rich_.spans.back().gap = gap.size;
    }
    // Gaps that overlap must not lead back to text that was already passed.
    at_ = std::max(at_, gap.end);
  }

  RichText Finish() {
    CopyTo(text_.size());
    // RichText::At needs a span at 0 even for an empty text.
    if (rich_.spans.empty()) Add({});
    return std::move(rich_);
  }

 private:
  void Add(std::string_view shown) {
    rich_.spans.push_back(look_.back());
    rich_.spans.back().begin = rich_.plain.size();
    // Callers must add before they move at_ on, or the source would point behind the text.
    rich_.spans.back().source = at_;
    rich_.plain += shown;
  }

  std::string_view text_;
  size_t at_ = 0;
  RichText rich_;
  std::vector<RichText::Span> look_;  // what the open tags say; the last one counts
};

}  // namespace

const RichText::Span& RichText::At(size_t index) const {
  // The search leaves out the first span, so there is always one before the result. With spans at
  // 0, 3 and 7, index 5 finds the one at 3.
  return *std::prev(std::ranges::upper_bound(spans.begin() + 1, spans.end(), index, {}, &Span::begin));
}

size_t RichText::ToSource(size_t index) const {
  // The end counts as behind all closing tags: in "<b>hi</b>" plain index 1 is source 4, but 2 is
  // 9.
  if (index >= plain.size()) return source_size;
  const Span& span = At(index);
  return span.source + (index - span.begin);
}

bool IsUtf8(std::string_view text) { return g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr); }

// NaN fails the comparison and becomes 1.
float DrawableSize(float size) { return size >= 1 ? std::min(size, 500.0f) : 1; }

RichText ReadRichText(std::string_view text, const TextStyle& style, std::span<const TextGap> gaps) {
  Reader reader(text, style);
  std::vector<Tag> tags = style.rich ? ReadTags(text, gaps) : std::vector<Tag>();
  std::erase_if(tags, [](const Tag& tag) { return !tag.has_partner; });
  for (const Tag& tag : tags) {
    // Gaps before the tag go first, so that they get the look which holds there.
    for (; !gaps.empty() && gaps.front().begin < tag.begin; gaps = gaps.subspan(1)) reader.Leave(gaps.front());
    reader.Apply(tag);
  }
  for (const TextGap& gap : gaps) reader.Leave(gap);
  return reader.Finish();
}

}  // namespace engine
