/*
 * Checks the layout of text: line breaks in several scripts, alignment, fitting into a box, and
 * the way between characters and places on the screen. A TextLayout does its work when it is
 * constructed from a text, a style, a box and gaps; the tests then ask for its size, lines,
 * characters, boxes and carets. Indices count bytes of the source text, and y grows upwards.
 * Drawing is checked on the glyph corners and the texture pages.
 */
#include "engine/text/text_layout.h"

#include "engine/material/shape.h"
#include "engine/material/texture.h"
#include "tests/support/world.h"

namespace {

using engine::Rect;
using engine::TextGap;
using engine::TextLayout;
using engine::TextStyle;
using engine::Vector2;

constexpr float kNoLimit = TextLayout::kNoLimit;

class TextLayouts : public tests::World {
 protected:
  static float Width(std::string_view text, const TextStyle& style = {}) { return TextLayout(text, style).Size().x; }
  // The height has no limit, so no line is left out and the count depends on the width alone.
  static size_t LineCount(std::string_view text, float width, TextStyle style = {}) {
    return TextLayout(text, style, {width, kNoLimit}).Lines().size();
  }
};

TEST_F(TextLayouts, KnowEveryLanguageOfTheClient) {
  // The height of plain Latin text is the measure: whatever script a text mixes in must not make
  // its line higher.
  float height = TextLayout("Hi").Size().y;
  for (const char* text :
       {"登录游戏", "登入遊戲", "로그인", "เข้าสู่ระบบ", "Đăng nhập", "Größe", "12:30", "进入 game 게임 เกม"}) {
    TextLayout layout(text);
    EXPECT_GT(layout.Size().x, 20) << text;
    EXPECT_EQ(layout.Size().y, height) << text;  // labels beside each other share a baseline
  }
  EXPECT_TRUE(warnings.empty()) << warnings.front();
}

TEST_F(TextLayouts, GrowEvenlyWithTheSize) {
  // Twice the size is twice the width, so glyph widths can't be rounded to whole pixels; that
  // error would add up.
  EXPECT_NEAR(Width("Wave 游戏", {.size = 40}), 2 * Width("Wave 游戏", {.size = 20}), 0.1f);
  EXPECT_GT(Width("Wave", {.bold = true}), Width("Wave"));
}

TEST_F(TextLayouts, BreakLinesWhereTheLanguageAllows) {
  // Exactly the width of two words. The space at the break must not count, or "two" would move to
  // the next line.
  float one = Width("one two");
  EXPECT_EQ(LineCount("one two three", one), 2u);
  EXPECT_EQ(LineCount("one two three", one, {.wrap = false}), 1u);
  EXPECT_EQ(LineCount("one\ntwo", kNoLimit), 2u);
  EXPECT_EQ(LineCount("进入游戏", Width("进入")), 2u);
  EXPECT_EQ(LineCount("ยินดีต้อนรับ", Width("ต้อนรับ") + 1), 2u);  // two words without a space
  // A word wider than the box is broken inside.
  EXPECT_GT(LineCount("unbreakable", Width("unbr")), 2u);
  // Even without any width a line takes one character, so this ends. The space doesn't get a line
  // of its own: 进, 入 and a make three.
  EXPECT_EQ(LineCount("进入 a", 0), 3u);
  for (const char* text : {"one two three", "价格 100"}) EXPECT_EQ(LineCount(text, Width(text)), 1u) << text;
}

TEST_F(TextLayouts, BreakAlsoWhatRunsToTheLeft) {
  const std::string one = "one two three", left = "שלום עולם שלום";
  // The control character makes the Latin letters run from right to left. Breaks must still follow
  // the reading order.
  EXPECT_EQ(LineCount("\u202E" + one, Width("one two")), 2u);
  EXPECT_EQ(LineCount(one + " ש", Width("one two")), 2u);
  EXPECT_EQ(LineCount(left, Width("שלום עולם") + 1), 2u);

  const std::string mixed = "ab שלום cd";
  const TextLayout layout(mixed);
  const auto x_of = [&](const char* letter) {
    return layout.BoxesOf(mixed.find(letter), mixed.find(letter) + 1).at(0).x;
  };
  // The Hebrew word is stored as ש, ל, ו, ם but seen in reverse from the left, between Latin parts
  // that keep their direction.
  const char* seen[] = {"a", "b", "ם", "ו", "ל", "ש", "c", "d"};
  for (int i = 1; i < 8; ++i) EXPECT_LT(x_of(seen[i - 1]), x_of(seen[i])) << seen[i];
  const Rect first = layout.BoxesOf(mixed.find("ש"), mixed.find("ל")).at(0);
  // A letter that runs to the left begins at its right edge. A point near that edge gives the
  // letter itself, one near the left edge the letter that follows.
  EXPECT_EQ(layout.IndexAt({first.Right() - 1, 5}), mixed.find("ש"));
  EXPECT_EQ(layout.IndexAt({first.x + 1, 5}), mixed.find("ל")) << "the place behind it is on its left";
  EXPECT_EQ(layout.CaretAt(mixed.find("ש")).x, first.Right());
}

TEST_F(TextLayouts, LeaveOutLinesThatDontFitUnlessToldOtherwise) {
  float line = TextLayout("a").Size().y;
  // Room for two and a half lines, so two remain: a, b and the break after each make four
  // characters.
  Vector2 box{100, 2.5f * line};
  EXPECT_EQ(TextLayout("a\nb\nc", {}, box).Characters().size(), 4u);  // with the breaks
  EXPECT_EQ(TextLayout("a\nb\nc", {.cut = false}, box).Lines().size(), 3u);
  EXPECT_EQ(TextLayout("a\nb\nc", {}, {100, 1}).Lines().size(), 1u);  // a label in a flat box still says something
  // The first line counts once and the two others 1.5 times: 1 + 2 * 1.5 = 4.
  EXPECT_NEAR(TextLayout("a\nb\nc", {.line_spacing = 1.5f}).Size().y, 4 * line, 0.01f);
}

TEST_F(TextLayouts, AlignWithinTheBox) {
  // An align of 0 means left or bottom, 1 means right or top.
  auto place = [](Vector2 align) { return TextLayout("text", {.align = align}, {200, 100}).Lines().front().box; };
  Rect top_left = place({0, 1}), middle = place({0.5f, 0.5f}), bottom_right = place({1, 0});
  EXPECT_EQ(top_left.x, 0);
  EXPECT_FLOAT_EQ(top_left.Top(), 100);
  EXPECT_FLOAT_EQ(middle.Center().x, 100);
  EXPECT_FLOAT_EQ(middle.Center().y, 50);
  EXPECT_FLOAT_EQ(bottom_right.Right(), 200);
  EXPECT_NEAR(bottom_right.y, 0, 0.001f);
}

TEST_F(TextLayouts, BestFitTakesTheLargestSizeAtWhichAllIsInsideAndNoWordIsTorn) {
  TextStyle style{.best_fit = true, .least_size = 8, .largest_size = 60};
  auto size = [&](const char* text, Vector2 box) { return TextLayout(text, style, box).FontSize(); };
  // The largest size that fits: one more would be wider than the box.
  float fitting = size("Confirm", {100, 50});
  EXPECT_LE(Width("Confirm", {.size = fitting}), 100);
  EXPECT_GT(Width("Confirm", {.size = fitting + 1}), 100);
  EXPECT_LT(size("Confirm everything", {100, 50}), fitting);
  // A huge box ends at the largest size allowed, a tiny one at the least.
  EXPECT_EQ(size("Confirm", {2000, 1000}), 60);
  EXPECT_EQ(size("Confirm", {10, 10}), 8);
  EXPECT_LT(size("<size=28>Con</size>firm", {100, 50}), fitting);  // sizes within it shrink too
}

TEST_F(TextLayouts, TellWhereCharactersStand) {
  // The letters and the space take 3 bytes and the Thai characters 9, so the break is at 12, c at
  // 13 and the end at 14. The Thai letter and its marks count as one character.
  TextLayout layout("ab ที่\nc");
  ASSERT_EQ(layout.Characters().size(), 6u);  // one Thai letter with two marks
  EXPECT_EQ(layout.Lines()[1].begin, 13u);
  for (const auto& character : layout.Characters()) {
    Vector2 left = {character.box.x, character.box.Center().y};
    EXPECT_EQ(layout.IndexAt(left), character.index);
    EXPECT_EQ(layout.CaretAt(character.index).x, character.box.x);
  }
  // Far below the text the last line answers, far above it the first. To the right of a line comes
  // its end, but not the place behind its break, which belongs to the next line.
  EXPECT_EQ(layout.IndexAt({1000, -1000}), 14u);
  EXPECT_EQ(layout.IndexAt({1000, 1000}), 12u);  // before the break
  EXPECT_EQ(layout.CaretAt(14).x, layout.Lines()[1].box.Right());

  TextLayout empty("");
  EXPECT_EQ(empty.IndexAt({5, 5}), 0u);
  // An empty text still needs a caret as high as a line.
  EXPECT_EQ(empty.CaretAt(0).height, TextLayout("x").Size().y);
}

TEST_F(TextLayouts, DrawMarksOverTheirLetters) {
  // The last three glyphs are the letter and its two marks. The second text puts other letters
  // before them, so marks that ignore where their letter stands would be noticed.
  for (const char* text : {"ที่", "xxxx ที่"}) {
    std::vector<engine::Shape> shapes;
    TextLayout layout(text);
    layout.Draw(shapes, {0, 0}, {}, 1);
    Rect letter = layout.Characters().back().box;
    const auto& vertices = shapes.back().vertices;  // four for each glyph
    ASSERT_GE(vertices.size(), 12u);
    for (size_t i = vertices.size() - 12; i < vertices.size(); i += 4) {
      // Vertices i and i + 2 are opposite corners of a glyph.
      float center = (vertices[i].position.x + vertices[i + 2].position.x) / 2;
      EXPECT_GT(center, letter.x) << text;
      EXPECT_LT(center, letter.Right() + 1) << text;
    }
  }
}

/// A text in the world is often seen smaller than it was drawn. Then each pixel takes in some around it.
TEST_F(TextLayouts, KeepGlyphsApartInTheirTexture) {
  std::vector<engine::Shape> shapes;
  TextLayout("Over here! A word, please!").Draw(shapes, {0, 0}, {}, 1);
  for (const auto& [vertices, indices, page] : shapes) {
    for (size_t i = 0; i < vertices.size(); i += 4) {
      const Vector2 low = vertices[i].uv * page->Size(), high = vertices[i + 2].uv * page->Size();
      // The column of pixels just right of the glyph, held within the page. It must be empty, or a
      // neighbour would show at the edge when the text is drawn smaller.
      const int beside = std::min(static_cast<int>(high.x) + 1, page->Width() - 1);
      for (int y = static_cast<int>(low.y); y < high.y; ++y) ASSERT_EQ(page->Get(beside, y).a, 0) << i / 4;
    }
  }
}

TEST_F(TextLayouts, GiveBoxesOfLinksAndRoomForPictures) {
  std::string text = "see <a>the long rules</a> <img> now";
  size_t a = text.find("<a>"), end = text.find("</a>"), image = text.find("<img>");
  // Gaps name source ranges that are not shown as text: the tags take no room, and the picture
  // takes 30 by 50.
  TextGap gaps[] = {{a, a + 3, {0, 0}}, {end, end + 4, {0, 0}}, {image, image + 5, {30, 50}}};
  // The width breaks the line before "rules", within the link, so the link has two boxes and the
  // second starts at the left edge.
  TextLayout layout(text, {}, {Width("see the long"), kNoLimit}, gaps);
  std::vector<Rect> link = layout.BoxesOf(a, end);
  ASSERT_EQ(link.size(), 2u);
  EXPECT_NEAR(link[0].x, Width("see "), 1);
  EXPECT_EQ(link[1].x, 0);
  Rect room = layout.BoxesOf(image, image + 5).front();
  EXPECT_NEAR(room.width, 30, 0.01f);
  EXPECT_FLOAT_EQ(room.height, 50);
}

TEST_F(TextLayouts, MissingFontsAndCharactersAreSaidOnce) {
  // A missing font is replaced by the default one, hence the equal widths.
  EXPECT_EQ(Width("text", {.font = "No Such Font"}), Width("text"));
  Width("more", {.font = "No Such Font"});
  ExpectLogged("\"No Such Font\"");
  // Characters without a glyph still take up room.
  EXPECT_GT(Width("\U0010FFFD\U0010FFFC"), 0);
  ExpectLogged("U+10FFFD");
  EXPECT_TRUE(warnings.empty());
}

}  // namespace
