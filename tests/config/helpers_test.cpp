/*
 * Checks a mixed set of small helpers: settings from the command line, times and texts, walks
 * through the object tree, chat files, web forms, and tools that measure or show what the client
 * does. Most are plain functions that are compared with tables of input and result. The panels,
 * the profiler and the log view are components, so their tests make an object, fill its fields and
 * let frames run before they look. Sending a form is a routine that ends in a callback, and the
 * test waits for the answer against a local server.
 */
#include <gmock/gmock.h>

#include "config/command_line_reader.h"
#include "config/data/expression_evaluator.h"
#include "config/data/string_joiner.h"
#include "config/data/utility_help.h"
#include "config/files/friend_chat_tools.h"
#include "config/log/code_timer.h"
#include "config/log/debug_log.h"
#include "config/log/log_view.h"
#include "config/log/pelm_profiler.h"
#include "engine/ui/graphics/text.h"
#include "script/panels/ui_test_full_panel.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace {

using engine::DateTime;
using engine::The;
using pelm::CommandLineReader;
using pelm::FriendChatTools;
using pelm::StringJoiner;
using pelm::UtilityHelp;

class Helpers : public tests::World {};
using ChatFiles = Helpers;

TEST_F(Helpers, TheCommandLineHoldsSettings) {
  const auto read = [](std::vector<std::string> arguments) { return CommandLineReader::GetCustomArguments(arguments); };
  using Settings = std::map<std::string, std::string>;
  // Quotes around the whole argument are stripped, then "+" separates the settings and "=" the
  // name from the value.
  EXPECT_EQ(read({"client", "\"-CustomArgs:level=3+mode=fast\""}), (Settings{{"level", "3"}, {"mode", "fast"}}));
  // Only a=1 is well formed. "b", "c=2=3" and the empty piece after the last "+" are each left out
  // with a warning, which makes the three counted below.
  EXPECT_EQ(read({"-CustomArgs:a=1+b+c=2=3+"}), (Settings{{"a", "1"}}));
  EXPECT_EQ(warnings.size(), 3u);
  // The prefix may be repeated inside one argument, but two separate arguments with it are refused
  // as a whole further down.
  EXPECT_EQ(read({"-CustomArgs:a=1+-CustomArgs:b=2"}), (Settings{{"a", "1"}, {"b", "2"}}));
  EXPECT_EQ(read({"client"}), Settings());
  ExpectLogged("[client]");
  EXPECT_EQ(read({"-CustomArgs:a=1", "-CustomArgs:b=1"}), Settings());
  ExpectLogged("2 arguments");
  EXPECT_EQ(CommandLineReader::GetCustomArgument("b", "none", {"-CustomArgs:a=1"}), "none");
  EXPECT_EQ(CommandLineReader::GetCommandLineArgs().empty(), false);
}

TEST_F(Helpers, TimesAreWrittenInSeveralWays) {
  struct {
    int seconds;
    // The columns stand in the order of the calls below. 86405 seconds are a day and 5 seconds:
    // the first three forms leave out the zero hours but keep the minutes, "present" names only
    // parts that aren't zero, and "largest" stops after the two biggest units. For 0 seconds
    // "present" is empty and "largest" is "0".
    const char *colon, *units, *all, *present, *largest;
  } rows[] = {{3725, "01:02:05", "01h02m05s", "1h2m5s", "1h2m5s", "1h2m"},
              {86405, "1:00:05", "1d00m05s", "1d0m5s", "1d5s", "1d"},
              {90061, "1:01:01:01", "1d01h01m01s", "1d1h1m1s", "1d1h1m1s", "1d1h"},
              {125, "02:05", "02m05s", "2m5s", "2m5s", "2m5s"},
              {3600, "01:00:00", "01h00m00s", "1h0m0s", "1h", "1h0m"},
              {0, "00:00", "00m00s", "0m0s", "", "0"}};
  for (const auto& row : rows) {
    EXPECT_EQ(UtilityHelp::GetDetailTimeSringWithDHMS_colon(row.seconds, false), row.colon);
    EXPECT_EQ(UtilityHelp::GetDetailTimeSringWithDHMS_colon(row.seconds, true), row.units);
    EXPECT_EQ(UtilityHelp::GetDetailTimeSringWithDHMS(row.seconds), row.all);
    EXPECT_EQ(UtilityHelp::GetDetailTimeSringWithChineseDHMS(row.seconds), row.present);
    EXPECT_EQ(UtilityHelp::GetDetailTimeSringWithHMS(row.seconds), row.largest);
  }
}

TEST_F(Helpers, TimesAreReadFromTexts) {
  struct {
    const char* text;
    int want;
  } rows[] = {{"--", 0}, {"", 0}, {"2d", 172800}, {"3H", 10800}, {"5m", 300}, {"45", 45}, {"30s", 0}, {"99999d", 0}};
  for (const auto& row : rows) EXPECT_EQ(UtilityHelp::GetPeriodSeconds(row.text), row.want) << row.text;
  EXPECT_EQ(errors.size(), 2u);
  errors.clear();

  const DateTime morning = *DateTime::Of(2024, 1, 5, 8, 30);
  EXPECT_EQ(UtilityHelp::ConvertDateTime("2024-1-5", "8:30:00"), morning);
  // The date of the given moment is kept and only the time of day is replaced.
  EXPECT_EQ(UtilityHelp::ConvertDateTime(morning, "9:00:00"), *DateTime::Of(2024, 1, 5, 9));
  // A time without seconds isn't understood: the moment comes back unchanged and the text is
  // logged. A date that doesn't exist throws instead.
  EXPECT_EQ(UtilityHelp::ConvertDateTime(morning, "9:00"), morning);
  ExpectLogged("ConvertDateTime : 9:00");
  EXPECT_THROW(UtilityHelp::ConvertDateTime("2024-2-30", "8:30:00"), engine::BadValue);
}

TEST_F(Helpers, NumbersColoursAndTexts) {
  // A whole of 0 gives 0 instead of a division by zero. The result is a fraction that is capped at
  // 1, not a number up to 100.
  EXPECT_EQ(UtilityHelp::GetPercent(5, 0), 0);
  EXPECT_EQ(UtilityHelp::GetPercent(5, 4), 1);
  EXPECT_EQ(UtilityHelp::GetPercent(1, 4), 0.25f);
  EXPECT_EQ(UtilityHelp::RGB16Str(255, 0, 15), "FF0F");
  // The results fit a charge of three bytes for each UTF-16 unit. Three units make 9, and the "c"
  // would make 12, more than 10. An emoji takes two units, or 6 bytes, so a second one doesn't
  // fit.
  EXPECT_EQ(UtilityHelp::GetStringByteLenWithMaxLen("a字bc", 10), "a字b");
  EXPECT_EQ(UtilityHelp::GetStringByteLenWithMaxLen("ab", 10), "ab");
  EXPECT_EQ(UtilityHelp::GetStringByteLenWithMaxLen("😀😀😀", 10), "😀");

  StringJoiner joiner("A/B");
  // The + operator appends to the joiner itself, which is why joiner holds the whole path
  // afterwards.
  const std::string path = joiner + "/C" + 64;
  EXPECT_EQ(path, "A/B/C64");
  EXPECT_EQ(joiner.ToString(), path);
  // The last two numbers are start and length. Only positions 2 and 3 of "A/B/C64" are searched,
  // so the first slash at position 1 stays.
  EXPECT_EQ(joiner.Replace('/', '_', 2, 2).ToString(), "A/B_C64");
  EXPECT_EQ(joiner.ToLower().ToString(), "a/b_c64");
  // Length counts UTF-16 units: one for 字 and two for the emoji.
  EXPECT_EQ(StringJoiner("字😀").Length(), 3);
  // The text has 7 characters, so 9 from position 5 run past its end.
  EXPECT_THROW(joiner.Replace("a", "b", 5, 9), std::out_of_range);
}

TEST_F(Helpers, FormulasAreKnownByTheirCharacters) {
  // Only the characters are looked at, not the sense, so even "+-" passes. Brackets, blanks and a
  // capital X are enough to fail.
  for (const char* text : {"", "3.5*x^2", "a%b-1", "+-"}) EXPECT_TRUE(pelm::ExpressionEvaluator::IsExpression(text));
  for (const char* text : {"(1+2)", "1 + 2", "X+1", "é"}) EXPECT_FALSE(pelm::ExpressionEvaluator::IsExpression(text));
}

TEST_F(Helpers, TheTreeIsWalkedDepthFirst) {
  auto& root = Make("root");
  // This one lies deeper than the other "wanted" but in the first branch, so a walk in depth meets
  // it first. A walk level by level would find the other.
  auto& inner = Make("wanted", &Make("first", &root));
  Make("wanted", &root);
  EXPECT_EQ(UtilityHelp::FindInChildren(root, "wanted"), &inner);
  // The search leaves out the root itself, while ForeachChildDo starts with it.
  EXPECT_EQ(UtilityHelp::FindInChildren(root, "root"), nullptr);
  std::string names;
  UtilityHelp::ForeachChildDo(root, [&](engine::SceneObject& object) { names += object.name + " "; });
  EXPECT_EQ(names, "root first wanted wanted ");
  UtilityHelp::SetChildrenActive(root, false);
  EXPECT_FALSE(inner.IsActiveSelf());

  FriendChatTools::DeleteAllChilds(root);
  Frames();
  EXPECT_EQ(root.ChildCount(), 0);
}

TEST_F(ChatFiles, KeepWhatIsWritten) {
  // Before the first chat is written there is no folder, and the optional is empty.
  EXPECT_FALSE(FriendChatTools::GetAllChatFolder());
  const std::string file = FriendChatTools::GetChatFileName("today.txt", "Ben", "Ann");
  FriendChatTools::WriteChatHistory(file, "one\ntwo\r\nthree");
  // Asking for the name again must not empty the file that is already there.
  EXPECT_EQ(FriendChatTools::GetChatFileName("today.txt", "Ben", "Ann"), file);
  EXPECT_EQ(FriendChatTools::ReadChatHistory(file), "onetwothree");
  // Asking for the list file makes it, together with its folder. That is why "Cid" turns up among
  // the folders without anything written to it.
  EXPECT_EQ(FriendChatTools::ReadChatHistory(FriendChatTools::GetListFileName("Cid")), "");
  EXPECT_EQ(*FriendChatTools::GetAllChatFolder(), (std::vector<std::string>{"Ann", "Cid"}));
  FriendChatTools::DeleteFolderByName("Ann");
  FriendChatTools::DeleteFolderByName("nobody");
  EXPECT_EQ(*FriendChatTools::GetAllChatFolder(), std::vector<std::string>{"Cid"});
  const std::string setting = FriendChatTools::GetGmFilePath("switches.txt");
  FriendChatTools::WriteChatHistory(setting, "on");
  EXPECT_EQ(FriendChatTools::ReadChatHistory(setting), "on");
  // "all" isn't the name of a friend here: it removes all the chat folders at once.
  FriendChatTools::DeleteFolderByName("all");
  EXPECT_FALSE(FriendChatTools::GetAllChatFolder());
}

TEST_F(ChatFiles, NamesCannotLeadElsewhere) {
  const std::string data = The<engine::Folders>().data;
  ASSERT_EQ(engine::WriteFile(data + "/precious", "kept"), "");
  // Needed for its effect: it makes the chatcache folder, in which the link below is placed.
  FriendChatTools::GetListFileName("Ann");
  for (const std::string name : {"", ".", "..", "a/b", "a\\b", "/etc"}) {
    EXPECT_THROW(FriendChatTools::GetListFileName(name), engine::BadValue) << name;
    EXPECT_THROW(FriendChatTools::GetChatFileName(name, "Ben", "Ann"), engine::BadValue) << name;
    EXPECT_THROW(FriendChatTools::DeleteFolderByName(name), engine::BadValue) << name;
  }
  // The second path begins inside the chat folder but climbs out of it, so the beginning of a path
  // proves nothing.
  for (const std::string& path : {data + "/precious", data + "/chatcache/../precious", std::string("/etc/hosts")}) {
    EXPECT_THROW(FriendChatTools::ReadChatHistory(path), engine::BadValue) << path;
    EXPECT_THROW(FriendChatTools::WriteChatHistory(path, "spoilt"), engine::BadValue) << path;
  }
  // The link has a harmless name inside the chat folder but points to the data folder. A check of
  // the path's text alone would miss that, so links have to be resolved.
  ASSERT_EQ(symlink(data.c_str(), (data + "/chatcache/link").c_str()), 0);
  EXPECT_THROW(FriendChatTools::ReadChatHistory(data + "/chatcache/link/precious"), engine::BadValue);
  EXPECT_THROW(FriendChatTools::DeleteFolderByName("link"), engine::BadValue);
  EXPECT_EQ(engine::ReadFile(data + "/precious").bytes, "kept");
}

TEST_F(Helpers, FormsAreSentAndAnswersNotLogged) {
  tests::HttpServer server;
  server.Answer("/login", "a token");
  std::string answer;
  // The view serves only as a component that can run the routine.
  auto& sender = Make("sender").Add<pelm::LogView>();
  // Body and error are joined, so that the wait below ends whether the request succeeds or fails.
  const auto finish = [&](const engine::HttpRequest& request) { answer = request.Body() + request.Error(); };
  sender.StartRoutine(UtilityHelp::PostWWW(server.Url("/login"), {{"name", "Ann & Ben"}}, finish));
  WaitUntil([&] { return !answer.empty(); });
  EXPECT_EQ(answer, "a token");
  // The ampersand must be escaped, or the server would take " Ben" for another field.
  EXPECT_EQ(server.Requests().front().body, "name=Ann%20%26%20Ben");
  // The log tells the length of the answer, 7 bytes for "a token", and not its content.
  EXPECT_EQ(info.back(), "request result :7 bytes");

  answer.clear();
  sender.StartRoutine(UtilityHelp::PostWWW(server.Url("/missing"), {}, finish));
  WaitUntil([&] { return !answer.empty(); });
  EXPECT_THAT(info.back(), testing::StartsWith("error is :"));
}

TEST_F(Helpers, FramesAreCountedForScripts) {
  auto& profiler = Make("profiler").Add<pelm::PelmProfiler>();
  int refreshed = 0;
  profiler.RefreshAction = [&] { ++refreshed; };
  // 150 frames at about 60 a second last two and a half seconds, so the action has run once for
  // each full second.
  Frames(150);
  EXPECT_EQ(refreshed, 2);
  EXPECT_NEAR(profiler.Fps(), 60, 1);
  // One frame that lasts 2 seconds means half a frame a second.
  Frames(1, 2);
  EXPECT_EQ(profiler.Fps(), 0.5f);
  EXPECT_GT(pelm::PelmProfiler::ProcessMemory(), 1);
}

TEST_F(Helpers, CodeIsTimed) {
  int runs = 0;
  // The braces in the name must not be taken for a placeholder.
  pelm::CodeTimer::Time("{sorting}", 3, [&] { ++runs; });
  EXPECT_EQ(runs, 3);
  ASSERT_EQ(info.size(), 5u);
  EXPECT_EQ(info[0], "{sorting}");
  EXPECT_THAT(info[3], testing::MatchesRegex("\tCPU time:\t\t[0-9,]+ns"));
  const int timer = pelm::CodeTimer::StartTime("loading");
  pelm::CodeTimer::StopTime(timer);
  // Stopping the same timer again is allowed and writes nothing, so the count of lines stays at 6.
  pelm::CodeTimer::StopTime(timer);
  ASSERT_EQ(info.size(), 6u);
  EXPECT_THAT(info[5], testing::MatchesRegex("loading: [0-9.]+ms"));
}

TEST_F(Helpers, APanelSaysWhereItsButtonSits) {
  auto& panel = Make("panel").Add<pelm::UI_TestFull_Panel>();
  // The fields must be filled before the first frame. The button has no parent, so its position
  // "p" and its local position "lp" are the same.
  panel.Text_Desc = Make("label").Add<engine::Text>();
  panel.Button_Close = Make("close");
  panel.Button_Close->SetLocalPosition({1, 2.5f, 0});
  Frames();
  EXPECT_THAT(panel.Text_Desc->GetText(), testing::StartsWith("name[close]\np[1,2.5,0]\nlp[1,2.5,0]\nap[0,0]\nsize["));
}

TEST_F(Helpers, TheLogCanBeSeenOnTheScreen) {
  auto& view = Make("log").Add<pelm::LogView>();
  // The line is logged before the view has run a frame and while it shows nothing. It must still
  // appear once the view is switched on.
  pelm::DebugLog::LogFormat("land ahead");
  Frames();
  auto* text = view.object().GetBelow<engine::Text>();
  EXPECT_EQ(text->GetText(), "");
  view.SetShowMsgOnScreen(true);
  Frames();
  EXPECT_THAT(text->GetText(), testing::HasSubstr("land ahead"));
}

}  // namespace
