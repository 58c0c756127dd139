#include "text/ui_char_limit.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/input_field.h"

namespace pelm {

/// The bytes of the character that begins here: one of its bytes tells.
static size_t Length(unsigned char first) { return first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4; }

/// Three bytes or more and not of Thai or Vietnamese: the wide scripts begin at U+1100.
static int Width(std::string_view character) {
  if (character.size() < 3) return 1;
  const auto first = static_cast<unsigned char>(character[0]), second = static_cast<unsigned char>(character[1]);
  const bool is_below_wide = first == 0xE0 || (first == 0xE1 && second < 0x84);
  const bool is_vietnamese = first == 0xE1 && (second == 0xBA || second == 0xBB);
  return is_below_wide || is_vietnamese ? 1 : 2;
}

/// The bytes that fit, and what they count.
static std::pair<size_t, int> Measure(std::string_view text, int limit) {
  size_t end = 0;
  int count = 0;
  while (end < text.size()) {
    const std::string_view character = text.substr(end, Length(static_cast<unsigned char>(text[end])));
    if (count + Width(character) > limit) break;
    count += Width(character);
    end += character.size();
  }
  return {end, count};
}

int UICharLimit::Count(std::string_view text) { return Measure(text, std::numeric_limits<int>::max() - 2).second; }

std::string UICharLimit::Cut(std::string_view text, int limit) {
  return std::string(text.substr(0, Measure(text, limit).first));
}

void UICharLimit::OnCreate() {
  auto* field = object().Get<engine::InputField>();
  if (!field) return;
  typing_ = field->on_changed.Subscribe([this, field](const std::string& text) {
    if (Count(text) > limit) field->SetText(Cut(text, limit));
  });
}

void UICharLimit::Describe(engine::TypeOf<UICharLimit>& type) {
  type.ForScripts().Field<&UICharLimit::limit>().Static("Count", [](const std::string& text) { return Count(text); });
}

}  // namespace pelm
