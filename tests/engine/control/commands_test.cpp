/*
 * Gives the client commands as text and compares the answers. Most tests use Tell, which runs one
 * line and returns what it says; the last two go through a ControlChannel, which takes lines from
 * a pipe or a script while the frames go on. Lamp describes its fields and one method, and these
 * descriptions are what the commands use to find, show, set and call things.
 */
#include "engine/control/commands.h"

#include <unistd.h>

#include <sstream>

#include <gmock/gmock.h>
#include "engine/control/control_channel.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"
#include "engine/ui/controls/input_field.h"

#include "tests/support/commands.h"
#include "tests/support/world.h"

namespace {

using engine::SceneObject;
using engine::The;

/// Has something of every kind that a command can touch.
class Lamp : public engine::Component {
 public:
  std::string text = "a lamp";
  bool is_on = false;
  engine::Color color;
  engine::Ref<SceneObject> switch_;
  int Sum(int a, int b) { return a + b; }

  // Fields take the name of their member unless another is given, as for is_on and switch_, whose
  // names differ from what users type.
  static void Describe(engine::TypeOf<Lamp>& type) {
    type.Field<&Lamp::text>()
        .Field("isOn", &Lamp::is_on)
        .Field<&Lamp::color>()
        .Field("switch", &Lamp::switch_)
        .Method<&Lamp::Sum>();
  }
};

using tests::Tell;

class Commands : public tests::World {};

TEST_F(Commands, ButtonsOfAComponentGoWithIt) {
  auto& lamp = Make("Lamp").Add<Lamp>();
  // The lamp is passed as the owner, so the command and its line in the help vanish when the lamp
  // is destroyed.
  The<engine::Commands>().AddButton(lamp, "blink", "lets the lamp blink", [&] { lamp.is_on = !lamp.is_on; });
  EXPECT_EQ(Tell("blink"), "");
  EXPECT_TRUE(lamp.is_on);
  EXPECT_THAT(Tell("help"), testing::EndsWith("lets the lamp blink"));
  lamp.DestroyNow();
  EXPECT_THAT(Tell("blink"), testing::StartsWith("error: there is no command \"blink\""));
  EXPECT_THAT(Tell("help"), testing::Not(testing::HasSubstr("lets the lamp blink")));
}

TEST_F(Commands, ShowAndSetWhatClassesDescribe) {
  SceneObject& lamp = Make("Lamp", &Make("Room"));
  lamp.Add<Lamp>();
  Make("Dark", &Make("Cellar")).Parent()->SetActive(false);
  // Two spaces mark each level and a dash an inactive object, below which the children are just
  // counted.
  EXPECT_EQ(Tell("tree"), "Room\n  Lamp: Lamp text=\"a lamp\" isOn=False\n- Cellar  (1 below)");

  // The rows run in this order on the same lamp, so a "get" shows what the "set" before it did.
  // The 12 becomes a text because the field is one, and a lamp that was made inactive can still be
  // found.
  struct {
    const char *line, *answer;
  } rows[] = {
      {"set Lamp isOn true", ""},
      {"get Lamp Lamp.isOn", "True"},
      {"set Lamp text 12", ""},
      {"get Lamp text", "\"12\""},
      {"set Lamp text \"a \\\"good\\\" lamp\"", ""},
      {"get Lamp text", "\"a \"good\" lamp\""},
      {"set Lamp color [1,0.5,0,1]", ""},
      {"get Lamp color", "(1, 0.5, 0, 1)"},
      {"set Lamp switch Cellar/Dark", ""},
      {"get Lamp switch", "Cellar/Dark"},
      {"set Lamp switch Cellar/Dork", "error: there is no \"Dork\" below \"Cellar\"; nearest: \"Dark\""},
      {"call Lamp Sum 2 3", "5"},
      {"call Lamp SetActive false", ""},
      {"get Lamp active", "False"},
      {"set Lamp isOn perhaps", "error: Lamp.isOn: a boolean was expected, not a text"},
      {"get Lamp tex", "error: \"Room/Lamp\" has no field \"tex\"; nearest: \"text\""},
      {"set Lamp isOn", "error: it is used like this: set <object> <field> <value>"},
      {"gett Lamp text", "error: there is no command \"gett\"; nearest: \"get\""},
      {"get \"Lamp text", "error: a quote isn't closed"},
      {"# nothing", ""},
  };
  // Only the beginning is compared, since an error may go on after what the row says.
  for (const auto& row : rows) EXPECT_THAT(Tell(row.line), testing::StartsWith(row.answer)) << row.line;
}

TEST_F(Commands, TellWhatClassesOffer) {
  // No object has a Lamp here, so the type must be registered to be known by name.
  engine::Type::Register<Lamp>();
  EXPECT_THAT(Tell("describe Lamp"), testing::StartsWith("Only templates know it by its name.\nLamp\n"
                                                         "  text: text\n  isOn: boolean\n  color: Color\n"
                                                         "  switch: SceneObject\n  Sum(number, number): number\n"
                                                         "Component\n"));
  EXPECT_THAT(Tell("describe Lump"), testing::HasSubstr("\"Lamp\""));
}

TEST_F(Commands, KeepPasswordsToThemselves) {
  auto& field = Make("Password").Add<engine::InputField>();
  field.SetContent(engine::InputField::Content::Password);
  field.SetText("secret");
  for (const char* line : {"tree", "show Password", "get Password text"}) {
    // The stars have to be there as well, or an answer without the field would pass.
    EXPECT_THAT(Tell(line), testing::AllOf(testing::HasSubstr("\"***\""), testing::Not(testing::HasSubstr("secret"))));
  }
}

// Answers a frame later, so whoever runs a command must let frames pass until its routine ends.
// From(0) is everything after the command's name.
engine::RoutineOf<std::string> Greet(engine::Words words) {
  co_await engine::NextFrame();
  co_return "hello " + words.From(0);
}

TEST_F(Commands, CanBeAddedByOthers) {
  The<engine::Commands>().Add("greet", "<name>...", "says hello", Greet);
  EXPECT_EQ(Tell("greet all of you"), "hello all of you");
  EXPECT_THAT(Tell("help"), testing::ContainsRegex("greet <name>... +says hello"));
}

TEST_F(Commands, WaitForObjectsAndTime) {
  // The number is how many seconds to wait; when they are over, the error tells what was still
  // wrong.
  EXPECT_EQ(Tell("expect Late 0.1"), "error: there is no \"Late\"");
  SceneObject& late = Make("Late");
  late.SetActive(false);
  EXPECT_EQ(Tell("expect Late 0.1"), "error: \"Late\" is there, but not active");
  Make("Alarm").Add<engine::Behaviour>().CallAfter(0.5f, [&] { late.SetActive(true); });
  double begin = The<engine::Clock>().Time();
  EXPECT_EQ(Tell("expect Late"), "");
  EXPECT_EQ(Tell("wait 1"), "");
  // Half a second until the alarm wakes the object, and one second of waiting.
  EXPECT_NEAR(The<engine::Clock>().Time() - begin, 1.5, 0.1);
}

TEST_F(Commands, ComeLineByLineFromAPipe) {
  Make("Lamp").Add<Lamp>();
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  auto type = [&](std::string_view text) { ASSERT_EQ(write(ends[1], text.data(), text.size()), std::ssize(text)); };
  std::ostringstream answers;
  engine::ControlChannel channel;
  channel.Listen(ends[0], answers);
  // Lets some frames pass so that the channel can read and answer, then returns the answers and
  // leaves an empty stream for the next time.
  auto take_answers = [&] {
    Frames(5);
    return std::exchange(answers, std::ostringstream()).str();
  };

  // Nothing has been typed yet, and reading the empty pipe mustn't hold up the frames.
  EXPECT_EQ(take_answers(), "");  // and the frames go on
  // The second command has no line end yet, so it has to wait; the rest of it comes with the next
  // piece.
  type("get Lamp text\nget La");
  EXPECT_EQ(take_answers(), "\"a lamp\"\nok\n");
  type("mp isOm\nset Lamp isOn true");
  EXPECT_THAT(take_answers(), testing::StartsWith("error: \"Lamp\" has no field \"isOm\"; nearest: \"isOn\""));
  // The last line has no line end either. Closing the pipe completes it, and it is carried out.
  close(ends[1]);
  EXPECT_EQ(take_answers(), "ok\n");
  close(ends[0]);
}

TEST_F(Commands, OfAScriptEndTheClientWithTheFirstError) {
  Make("Lamp").Add<Lamp>();
  const std::string script = The<engine::Folders>().data + "/commands_test.script";
  const char* lines = "# switch it on\nset Lamp isOn true\nset Lump isOn false\nset Lamp isOn false\n";
  ASSERT_EQ(engine::WriteFile(script, lines), "");
  engine::ControlChannel channel;
  testing::internal::CaptureStderr();
  channel.Play(script);
  Frames(5);
  EXPECT_EQ(testing::internal::GetCapturedStderr(), script + ":3: there is no \"Lump\"; nearest: \"Lamp\"\n");
  EXPECT_TRUE(channel.HasFailed());
  EXPECT_TRUE(The<engine::FrameLoop>().HasQuit());
  EXPECT_EQ(Tell("get Lamp isOn"), "True");
  // A script that can't be read is reported at once, not in a later frame.
  EXPECT_THROW(channel.Play("nowhere"), std::runtime_error);
}

}  // namespace
