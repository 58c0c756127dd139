/*
 * Drives a text field the way a player does, with taps, typed characters and edit keys, and
 * compares the text it holds, the events it raises and the pixels it paints. The fixture puts one
 * field on a canvas, stretches a text over it as its display and logs both of its events in one
 * string. Input goes through the engine's input service and reaches the field only when frames
 * run, so the Type helpers run them at once. A field takes typing only while it is selected, which
 * is why the tests begin editing with a tap, a selection or a request to edit.
 */
#include "engine/ui/controls/input_field.h"

#include "engine/draw/painter.h"
#include "engine/input/pointers.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/raw_image.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::EditKey;
using engine::InputField;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using Content = InputField::Content;
using tests::Finger;

/// A field of 200 x 40 around the pixel (500, 500).
class InputFields : public tests::World {
 protected:
  // The screen size comes first, since the tests address the field by pixel: centred, it spans 400
  // to 600 across and 480 to 520 up. The field is switched off and on last, so that it is enabled
  // anew with its display already set.
  InputFields() {
    The<engine::Screen>().Resize(1000, 1000);
    canvas.Add<engine::Canvas>();
    field.object().Add<engine::TouchArea>().area().SetSize({200, 40});
    Area& area = text.area();
    area.SetAnchors({0, 0}, {1, 1});
    area.SetOffsets({0, 0}, {0, 0});
    field.display = text;
    field.SetEnabled(false);
    field.SetEnabled(true);
  }
  // Empties the log while handing it out, so each expectation sees just the events since the
  // previous call.
  std::string Heard() { return std::exchange(heard, {}); }
  void Type(std::string what) {
    The<engine::Input>().Type(std::move(what));
    Frames();
  }
  void Type(EditKey key) {
    The<engine::Input>().Type(key);
    Frames();
  }

  SceneObject& canvas = Make("canvas");
  InputField& field = Make("field", &canvas).Add<InputField>();
  engine::Text& text = Make("text", &field.object()).Add<engine::Text>();
  // Declared before the subscriptions, whose callbacks write to it: members are destroyed in
  // reverse order, so the log outlives both of them.
  std::string heard;
  engine::Subscription changes = field.on_changed.Subscribe([this](std::string now) { heard += now + ";"; });
  engine::Subscription ends = field.on_end_edit.Subscribe([this](std::string now) { heard += "end " + now + ";"; });
};

// One Type call raises one change, however many characters it brings. Two steps left from the end
// of "Säge" put the caret behind "ä", so Backspace leaves "Sge" and "o" lands behind the "S".
// Moving the caret raises nothing. Enter ends editing and clears the selection, while a text set
// by code still counts as a change.
TEST_F(InputFields, TakeWhatIsTypedWhileTheyAreSelected) {
  Type("lost");
  Finger().Tap({500, 500});
  Type("Säge");
  EXPECT_EQ(text.GetText(), "Säge");
  Type(EditKey::Left);
  Type(EditKey::Left);
  Type(EditKey::Backspace);
  EXPECT_EQ(Heard(), "Säge;Sge;");
  Type("o");
  Type(EditKey::Enter);
  EXPECT_EQ(Heard(), "Soge;end Soge;");
  EXPECT_EQ(The<engine::Pointers>().Selected(), nullptr);
  Type("lost");
  EXPECT_EQ(Heard(), "");
  field.SetText("by code");
  EXPECT_EQ(Heard(), "by code;");
}

// The cover is made later, so it lies on top of the field and reaches from pixel 50 to 950. Three
// calls of Edit and two frames make two looks, so requests are gathered and checked once per
// frame. The request outlasts the waiting: it is granted after the cover has gone and the finger,
// pressed outside the cover at (10, 10), is up again.
TEST_F(InputFields, TakeWhatIsTypedByThemselvesOnceNothingCoversThem) {
  SceneObject& cover = Make("cover", &canvas);
  cover.Add<engine::TouchArea>().area().SetSize({900, 900});
  struct : engine::Raycaster {
    void FindHits(Vector2, std::vector<engine::PointerHit>&) override { ++looks; }
    int looks = 0;
  } watch;
  The<engine::Pointers>().Add(watch);
  for (int i = 0; i < 3; ++i) field.Edit();
  Frames(2);
  EXPECT_EQ(watch.looks, 2) << "scripts may ask in every frame";
  Type("lost");
  Finger finger;
  finger.Press({10, 10});
  cover.SetActive(false);
  Frames(2);
  Type("lost");
  finger.Release();
  Frames(2);
  Type("Ada");
  EXPECT_EQ(field.GetText(), "Ada");
}

TEST_F(InputFields, EraseWhatLooksLikeOneCharacter) {
  Finger().Tap({500, 500});
  for (const char* character : {"🇩🇪", "🏴󠁧󠁢󠁥󠁮󠁧󠁿", "👨‍👩‍👧", "👍🏽", "葛\U000E0100",
                                "e\u0301", "ß", "\r\n"}) {
    // The French flag in front is itself made of two code points, so with the German one behind it
    // four regional indicators stand in a row. Backspace must take just the last pair.
    field.SetText(std::string("a🇫🇷") + character + "z");
    Type(EditKey::Left);
    Type(EditKey::Backspace);
    EXPECT_EQ(field.GetText(), "a🇫🇷z") << character;
    field.SetText(std::string(character) + "z");
    // Right has to step over the whole character and Left back over it. Stopping inside would
    // leave a part behind when Delete runs.
    field.Select(0, 0);
    Type(EditKey::Right);
    Type(EditKey::Left);
    Type(EditKey::Delete);
    EXPECT_EQ(field.GetText(), "z") << character;
  }
  // Here the opposite holds: Backspace takes off the last combining sign and leaves its base
  // letter.
  for (const auto& [word, rest] : {std::pair("ที่", "ที"), {"नि", "न"}, {"بً", "ب"}}) {  // typed sign by sign
    field.SetText(word);
    Type(EditKey::Backspace);
    EXPECT_EQ(field.GetText(), rest);
  }
}

TEST_F(InputFields, ReplaceWhatIsSelected) {
  field.SetText("one two three");
  Finger().Tap({500, 500});
  field.Select(4, 7);
  Type("2");
  EXPECT_EQ(field.GetText(), "one 2 three");
  // The ends may come in either order. Places 1 to 5 of "one 2 three" hold "ne 2", so "o three"
  // remains, and the refused tab must not have replaced the selection.
  field.Select(5, 1);
  Type("\t");  // is refused
  Type(EditKey::Delete);
  EXPECT_EQ(field.GetText(), "o three");
  Finger finger;
  finger.Press({401, 500});
  finger.Move({450, 500});
  finger.Move({605, 500});  // over the whole text
  finger.Release();
  Type("x");
  EXPECT_EQ(field.GetText(), "x");
}

// Two fields share the place (0, 200), where "password" covers "covered", and "outside" lies off
// the screen. Tab skips both, so it goes from the field to "password" and then round to the field
// again. Enter presses the button only from the field that names it as its submit.
TEST_F(InputFields, LeadOnToTheNextAndToTheButton) {
  const auto add = [&](const char* name, float x) -> InputField& {
    auto& added = Make(name, &canvas).Add<InputField>();
    added.object().Add<engine::TouchArea>().area().SetAnchoredPosition({x, 200});
    return added;
  };
  add("covered", 0);
  InputField& password = add("password", 0);
  add("outside", 5000);
  auto& button = Make("button", &canvas).Add<engine::Button>();
  int clicks = 0;
  button.on_click.Add([&] { ++clicks; });
  password.submit = button;
  Finger().Tap({500, 500});
  Type("Ada");
  Type(EditKey::Tab);
  Type("secret");
  EXPECT_EQ(field.GetText(), "Ada");
  EXPECT_EQ(password.GetText(), "secret");
  Type(EditKey::Tab);
  EXPECT_TRUE(field.IsEditing()) << "after the last comes the first";
  Type(EditKey::Enter);
  EXPECT_EQ(clicks, 0);
  The<engine::Pointers>().Select(&password.object());
  Type(EditKey::Enter);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(password.IsEditing());
}

TEST_F(InputFields, LookAsBeforeOnceTheyAreLeft) {
  const auto picture = [] {
    const auto& pixels = The<engine::Painter>().PaintScreen().Pixels();
    // Copies the pixels, so that the first picture stays as it was when the screen is painted
    // again.
    return std::vector<engine::Pixel>(pixels.begin(), pixels.end());
  };
  field.SetText("one two");
  const auto before = picture();
  Finger().Tap({500, 500});
  field.Select(0, 3);
  Frames();
  EXPECT_FALSE(picture() == before);
  Finger().Tap({100, 100});
  Frames();
  EXPECT_TRUE(picture() == before);
}

// Refused characters are dropped one by one while the rest goes in: a minus counts only in front,
// and a second point or "@" is left out. The Pin row must stay last, because the check after the
// loop expects its two digits to be shown as stars.
TEST_F(InputFields, RefuseWhatDoesNotBelongIntoThem) {
  struct {
    Content content;
    const char *typed, *want;
  } rows[] = {
      {Content::Any, "a b\n\tc", "a bc"},       {Content::Whole, "-1-2.3x", "-123"},
      {Content::Decimal, "1.2.3", "1.23"},      {Content::LettersAndDigits, "a-1 ß", "a1"},
      {Content::Email, "a.b@c@d e", "a.b@cde"}, {Content::Pin, "1a2", "12"},
  };
  Finger().Tap({500, 500});
  for (const auto& row : rows) {
    field.SetText("");
    field.SetContent(row.content);
    Type(row.typed);
    EXPECT_EQ(field.GetText(), row.want);
  }
  EXPECT_EQ(text.GetText(), "**");

  field.SetContent(Content::Any);
  field.SetText("");
  // The limit counts characters, not bytes: three umlauts fit although they take six bytes.
  field.limit = 3;
  Type("äöüß");
  EXPECT_EQ(field.GetText(), "äöü");
  field.limit = 0;
  // What the function returns takes the character's place, and an empty string drops it. "x"
  // arrives at place 3 and becomes "x!", then "y" and "z" come at place 5 and vanish.
  field.validate = [](std::string, int place, std::string character) { return place == 3 ? character + "!" : ""; };
  Type("xyz");
  EXPECT_EQ(field.GetText(), "äöüx!");
  field.validate = nullptr;
  // Even with the limit at 0 a field stops at 10,000 characters. Five are there already in 8
  // bytes, and 9,995 more make 10,003.
  Type(std::string(1'000'000, 'x'));
  EXPECT_EQ(field.GetText().size(), 10'003u) << "of which three take two bytes";
}

// The field keeps its text itself, so it can be edited on after its display is destroyed. From
// then on the fixture's text reference must not be used.
TEST_F(InputFields, GoOnWithoutWhatShowsThem) {
  Finger().Tap({500, 500});
  text.object().DestroyNow();
  Seconds(1);
  Type("still there");
  EXPECT_EQ(field.GetText(), "still there");
}

TEST_F(InputFields, KeepTheCaretInViewOfALongText) {
  Finger().Tap({500, 500});
  Type("a text that is a good deal longer than the field in which it is written");
  // The left edge of the text plus the caret's place in it gives the caret's pixel. It has to stop
  // at the field's right edge, 500 + 200 / 2 = 600, so the text is shifted to the left. Start, and
  // leaving the field, bring it back to (0, 0).
  float right = text.area().Corners()[0].x + text.LaidOut().CaretAt(field.Caret()).x;
  EXPECT_NEAR(right, 600, 1);
  Type(EditKey::Start);
  EXPECT_EQ(text.area().AnchoredPosition(), Vector2(0, 0));
  Type(EditKey::End);
  Type(EditKey::Enter);
  EXPECT_EQ(text.area().AnchoredPosition(), Vector2(0, 0));
}

}  // namespace
