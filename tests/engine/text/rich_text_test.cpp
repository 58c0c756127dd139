/*
 * Checks how text with tags becomes plain text and a row of spans, and how places in the plain
 * text lead back to the source. Spelled turns the result into one string, so that a table can
 * compare style and content together. Tags that are unknown or broken must remain visible as text.
 */
#include "engine/text/rich_text.h"

#include <gtest/gtest.h>

namespace {

using engine::ReadRichText;
using engine::RichText;

/// The spans in a form that a table can hold: what differs from plain is named before the text.
std::string Spelled(std::string_view text) {
  // The size 14 given here is the one that counts as plain below; the two must agree.
  RichText rich = ReadRichText(text, {.size = 14});
  std::string spelled;
  for (size_t i = 0; i < rich.spans.size(); ++i) {
    const RichText::Span& span = rich.spans[i];
    // A span stores just its beginning. It ends where the next begins, and the last one at the end
    // of the plain text.
    size_t end = i + 1 < rich.spans.size() ? rich.spans[i + 1].begin : rich.plain.size();
    if (i) spelled += '|';
    if (span.bold) spelled += "b:";
    if (span.italic) spelled += "i:";
    if (span.size != 14) spelled += std::to_string(static_cast<int>(span.size)) + ":";
    if (span.color) {
      char color[16];
      auto part = [](float value) { return static_cast<unsigned>(std::lround(value * 255)); };
      const engine::Color& c = *span.color;
      snprintf(color, sizeof color, "%02x%02x%02x%02x:", part(c.r), part(c.g), part(c.b), part(c.a));
      spelled += color;
    }
    spelled += rich.plain.substr(span.begin, end - span.begin);
  }
  return spelled;
}

TEST(RichTexts, ReadTagsAndShowWhatIsNone) {
  // In "<b><i>x</b></i>" the bold pair closes first, which leaves both italic tags without a
  // partner, so they are shown. Sizes end at 500. Each broken byte becomes a replacement character
  // in a span of its own. The literal with those bytes is split because "\xb8b" would be read as
  // one escape.
  struct {
    const char *text, *want;
  } rows[] = {
      {"plain", "plain"},
      {"", ""},
      {"a<b>b<i>c</i></b>d", "a|b:b|b:i:c|d"},
      {"<color=red>r</color><color=#00ff0080>g</color>", "ff0000ff:r|00ff0080:g"},
      {"<color=\"#0000FF\"><size=20>x</size></color>", "20:0000ffff:x"},
      {"<color=red>a<color=blue>b</color>c</color>", "ff0000ff:a|0000ffff:b|ff0000ff:c"},
      {"<size=100000>x</size>", "500:x"},
      // Unknown, broken or without a partner.
      {"1 < 2 > 0 <u>x</u>", "1 < 2 > 0 <u>x</u>"},
      {"<b>open", "<b>open"},
      {"closed</b>", "closed</b>"},
      {"<b><i>x</b></i>", "b:<i>x|</i>"},
      {"<color=nocolor>x</color>", "<color=nocolor>x</color>"},
      {"<color=#12345>x</color><size=-1>y</size>", "<color=#12345>x</color><size=-1>y</size>"},
      {"a\xff\xe4\xb8"
       "b",
       "a|\uFFFD|\uFFFD|\uFFFD|b"},
  };
  for (const auto& row : rows) EXPECT_EQ(Spelled(row.text), row.want) << row.text;
}

TEST(RichTexts, LeadBackToTheTextAsGiven) {
  // The plain text is a, b, a replacement character of three bytes, and c. So c is at 5 there but
  // at 10 in the source, and the ends are 6 and 11.
  std::string text = "a<b>b\xff</b>c";
  RichText rich = ReadRichText(text, {});
  EXPECT_EQ(rich.ToSource(rich.plain.find('b')), text.find("b\xff"));
  EXPECT_EQ(rich.ToSource(rich.plain.find('c')), text.size() - 1);
  EXPECT_EQ(rich.ToSource(rich.plain.size()), text.size());
}

}  // namespace
