/*
 * Checks how texts are looked up, laid out, measured and edited. Components under test are put on
 * a canvas in an area of 400 x 100 units, and then asked for their layout, their shapes or their
 * text, or tapped with a finger. The lookup of localized texts needs no canvas; it reads tables
 * from bundles that the test supplies.
 */
#include "engine/asset/resources.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/input_field.h"
#include "tests/support/bundles.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"
#include "text/caret_pos_recorder.h"
#include "text/language_service.h"
#include "text/text_pic.h"
#include "text/ui_char_limit.h"
#include "text/ui_image_text.h"

namespace {

using engine::The;
using engine::Value;
using pelm::LanguageService;
using pelm::TextType;

class Texts : public tests::World {
 protected:
  std::map<std::string, std::string> files;  // of the package, by path
  engine::SceneObject& canvas = Make("canvas");

  Texts() {
    canvas.Add<engine::Area>();
    canvas.Add<engine::Canvas>();
    // The map is searched at each request, so files may be added later. Folders are reported as
    // empty.
    The<engine::Resources>().AddSource({[this](const std::string& path) -> std::optional<std::string> {
                                          auto file = files.find(path);
                                          return file == files.end() ? std::nullopt : std::optional(file->second);
                                        },
                                        [](const std::string&) { return std::vector<std::string>(); }});
  }

  // The area gets its size before the component is added. Positions in the tests below rely on
  // these 400 x 100 units.
  template <class T>
  T& Show(const char* name) {
    engine::SceneObject& object = Make(name, &canvas);
    object.Add<engine::Area>().SetSize({400, 100});
    return object.Add<T>();
  }
};

TEST_F(Texts, ComeFromTheTableOfTheirKind) {
  // "Bad {" opens a placeholder and doesn't close it, so filling it in must fail with the red
  // error text. Reading it without parameters wouldn't show that.
  tests::StartBundles({{"lua_config_string/hint.json", R"({"id": [3, 4], "text": ["Wait {0} s", "Bad {"]})"}});
  auto& service = LanguageService::Instance();
  EXPECT_EQ(service.GetFromFile(TextType::HINT, 3), "Wait {0} s");
  EXPECT_EQ(service.GetFromFileWithParam(TextType::HINT, 3, std::vector<Value>{5}), "Wait 5 s");
  EXPECT_EQ(service.GetFromFile(TextType::HINT, 9), "ERROR_TEXT");
  ExpectLogged("HINT Localization ID Not Found : 9");
  EXPECT_EQ(service.GetFromFileWithParam(TextType::HINT, 4, std::vector<Value>{5}),
            "<color=red>GetFromFileWithParam Error:HINT,4</color>");
  ExpectLogged("GetFromFileWithParam Error:HINT,4");
  EXPECT_EQ(service.GetFromFile(TextType::SKILL, 1), "ERROR_TEXT");
  ExpectLogged("Localization Type Not Found : SKILL");

  tests::StartBundles({{"lua_config_string/hint.json", R"({"id": [3], "text": ["Warte"]})"}});  // another language
  // Makes the service forget the table it has read, so that id 3 comes from the new bundle.
  service.Clear();
  EXPECT_EQ(service.GetFromFile(TextType::HINT, 3), "Warte");
}

TEST_F(Texts, TellWhichLinkWasClicked) {
  auto& text = Show<pelm::TextPic>("text");
  std::vector<std::string> clicked;
  text.onHrefClick.Add([&](const std::string& name) { clicked.push_back(name); });
  text.SetText("<a href=one>MMMMMMMM</a>      <a href=two>MMMMMMMM</a>");
  Frames();
  const engine::TextLayout& layout = text.LaidOut();
  // Half of 400 x 100 is taken from the center, which gives the corner that the boxes of the
  // layout are measured from.
  const engine::Vector2 corner = text.area().OnScreen(nullptr).Center() - engine::Vector2(200, 50);
  tests::Finger finger;
  // The second link comes first, so that an answer which is merely the first link, or the order in
  // the text, would be noticed.
  for (const char* name : {"two", "one"}) {
    // Positions count the tags as well. "one" is found at 8, and its three letters and the ">"
    // make 12, where the eight letters of the link begin.
    const size_t shown = text.GetText().find(name) + 4;
    finger.Tap(corner + layout.BoxesOf(shown, shown + 8).at(0).Center());
  }
  // Near the right edge of the area and away from both links, so the list must stay as it is.
  finger.Tap(corner + engine::Vector2(390, 10));
  EXPECT_EQ(clicked, (std::vector<std::string>{"two", "one"}));
}

TEST_F(Texts, LeaveRoomForPictures) {
  auto& text = Show<pelm::TextPic>("text");
  // Twice as wide as high, so a size of 30 makes the picture 60 wide, as is expected below.
  auto coin = std::make_shared<engine::Sprite>(std::make_shared<engine::Texture>(20, 10));
  coin->name = "coin";
  text.pictures = {coin};
  text.SetText("a<img=coin size=30>b");
  // The range is all that stands between "a" and "b", that is, the whole tag. It must give a
  // single box, the room for the picture.
  const std::vector<engine::Rect> boxes = text.LaidOut().BoxesOf(1, text.GetText().size() - 1);
  ASSERT_EQ(boxes.size(), 1u);
  EXPECT_NEAR(boxes[0].width, 60, 1);
  EXPECT_EQ(text.Shapes().back().texture, coin->texture);
  text.EditStyle().size = 50;
  text.SetText("<img=coin>");
  for (float size : {50.0f, 25.0f}) {
    text.EditStyle().size = size;
    // The copy is made anew for each size, so it has to take over the pictures as well as the
    // style. Without a size in the tag the letters' size counts: 50 gives a width of 100, and 25
    // gives 50.
    for (pelm::TextPic* each : {&text, text.object().Copy(&canvas).Get<pelm::TextPic>()}) {
      EXPECT_NEAR(each->PreferredWidth(), 2 * size, 1) << "as large as the letters, in copies too";
      EXPECT_EQ(each->Shapes().back().texture, coin->texture);
    }
  }
  // Unfinished, empty or absurd tags. No result is expected of them, only that laying them out
  // comes to an end without a crash.
  for (const char* broken :
       {"<img=", "<a href=x>", "<a href=</a>", "<img=coin size=>", "</a><a href=>", "[", "<img=coin size=-1e38>"}) {
    text.SetText(broken);
    text.Shapes();
  }
  std::string many;
  // Each name is different, so the single warning can't come from leaving out repeated names.
  for (int i = 0; i < 100; ++i) many += "<img=none" + std::to_string(i) + ">";
  warnings.clear();
  text.SetText(many);
  text.Shapes();
  EXPECT_EQ(warnings.size(), 1u) << "one line says that pictures are missing";
}

TEST_F(Texts, WideCharactersCountTwice) {
  // Chinese and Korean characters count 2, Thai and Vietnamese ones 1. "a中文字" is 1 + 3 * 2 = 7.
  // Cut to 4 it keeps "a中", which is 3, as the next character would make 5: none is split, and the
  // result may be shorter than the limit.
  struct {
    const char* text;
    int count;
    const char* cut_to_4;
  } rows[] = {{"abcdef", 6, "abcd"},
              {"a中文字", 7, "a中"},
              {"한글이", 6, "한글"},
              {"ไทยนะ", 5, "ไทยน"},
              {"Việt Nam", 8, "Việt"}};
  for (const auto& row : rows) {
    EXPECT_EQ(pelm::UICharLimit::Count(row.text), row.count) << row.text;
    EXPECT_EQ(pelm::UICharLimit::Cut(row.text, 4), row.cut_to_4);
  }
}

TEST_F(Texts, SmileysLandWhereThePlayerWroteLast) {
  auto& field = Show<engine::InputField>("field");
  field.display = Show<engine::Text>("display");
  auto& recorder = field.object().Add<pelm::CaretPosRecorder>();
  field.SetText("good morning");
  field.OnSelect(true);
  field.Select(4, 4);
  // The recorder gets a frame in which to see the caret at 4, before the field loses the
  // selection.
  Frames();
  field.OnSelect(false);
  recorder.Insert("[hi]");
  // The remembered place moves along with what is inserted: "[hi]" goes in at 4, so "!" goes in at
  // 8.
  recorder.Insert("!");
  EXPECT_EQ(field.GetText(), "good[hi]! morning");
}

TEST_F(Texts, NumbersCanBePictures) {
  auto& number = Show<pelm::UIImageText>("number");
  engine::SceneObject& digit = Make("digit", &number.object());
  digit.Add<engine::Area>();
  number.base = digit.Add<engine::Image>();
  // Eleven sprites, for ten digits and the sign. Their widths differ, from 10 to 20.
  for (int i = 0; i < 11; ++i) {
    number.atlas.push_back(std::make_shared<engine::Sprite>(std::make_shared<engine::Texture>(10 + i, 20)));
  }
  number.SetValue(-13);
  std::vector<engine::Image*> shown = number.object().AllBelow<engine::Image>();
  // One image each for the sign, 1 and 3. The sign comes first, so index 1 is the digit 1.
  ASSERT_EQ(shown.size(), 3u);
  EXPECT_EQ(shown[1]->GetSprite(), number.atlas[1]);
  EXPECT_GT(shown[2]->area().AnchoredPosition().x, shown[1]->area().AnchoredPosition().x);
  number.SetValue(7);
  // A shorter number must not leave images of the longer one behind.
  EXPECT_EQ(number.object().AllBelow<engine::Image>().size(), 1u);
}

}  // namespace
