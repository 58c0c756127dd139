/*
 * Checks where a line of the log ends up: on the console, in files in the log folder, and in a
 * numbered list for the screen. DebugLog formats and filters the lines, and FileLogDebug writes
 * the files and moves the log of an earlier run out of the way. Most tests first set the state of
 * the log, then write lines and compare the console, the file or OutStr. The tests on files depend
 * on that order, because the state decides which folder is used.
 */
#include "config/log/debug_log.h"

#include <gmock/gmock.h>

#include <sstream>
#include <thread>

#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::ColorEnum;
using pelm::DebugLog;
using pelm::FileLogDebug;
using pelm::FLTEnum;

class ClientLog : public tests::World {
 protected:
  // Reads a file of the log folder under the data folder. The editor test below can't use it, as
  // its log lies elsewhere.
  std::string File(const std::string& name = "SysLog.log") {
    return engine::ReadFile(The<engine::Folders>().data + "/log/" + name).bytes;
  }
};

TEST_F(ClientLog, WritesEachLineToTheConsoleAndTheFile) {
  FileLogDebug::SetIsEditorState(false, true);
  DebugLog::LogFormat("{0} of {1} files", 3, 7);
  // A broken placeholder is written as it stands instead of failing, and so are the braces of the
  // next line, which has no arguments to fill them.
  DebugLog::LogWarningFormat("{0", 1);
  DebugLog::LogErrorFormat("no {braces} here\n");
  EXPECT_EQ(info, std::vector<std::string>{"3 of 7 files"});
  ExpectLogged("{0");
  ExpectLogged("no {braces} here\n");
  // The file opens with a line of date, version and build. The error text brings its own line end,
  // and no second one is added.
  EXPECT_THAT(File(), testing::MatchesRegex("[0-9: -]+, client 1.0.0 \\(build 1\\)\n"
                                            "\\[Normal:[0-9.]+\\]3 of 7 files\n"
                                            "\\[Warning:[0-9.]+\\]\\{0\n"
                                            "\\[Error:[0-9.]+\\]no \\{braces\\} here\n"));
}

TEST_F(ClientLog, KeepsTheEnginesLinesTooAndThoseOfTheRunBefore) {
  // The old file must be there before the log is switched on, since that is when it is renamed to
  // SysLog_former.log.
  ASSERT_EQ(engine::WriteFile(The<engine::Folders>().data + "/log/SysLog.log", "the run before"), "");
  DebugLog::SwitchOn();
  The<engine::Log>().Warning("a script failed");
  DebugLog::LogWarningFormat("the client's own");
  // A line of the client also passes through the engine's log, yet it may stand in the file only
  // once. A second copy at the end would break this match.
  EXPECT_THAT(File(), testing::MatchesRegex(".*\n\\[Warning:[0-9.]+\\]a script failed\n"
                                            "\\[Warning:[0-9.]+\\]the client's own\n"));
  EXPECT_EQ(File("SysLog_former.log"), "the run before");
}

TEST_F(ClientLog, ALongRunDoesNotFillTheDisk) {
  FileLogDebug::SetIsEditorState(false, true);
  constexpr size_t kMegabyte = 1 << 20;
  // 100 MB are written in all. The current file has to stay below 40 MB and only one former file
  // is kept, so older parts are dropped and the folder never holds more than these two for NetLog.
  for (int i = 0; i < 100; ++i) FileLogDebug::WriteLogFile(FLTEnum::NetLog, std::string(kMegabyte, 'a'));
  EXPECT_LT(File("NetLog.log").size(), 40 * kMegabyte);
  EXPECT_GT(File("NetLog_former.log").size(), 20 * kMegabyte);
  EXPECT_EQ(engine::FilesIn(The<engine::Folders>().data + "/log").size(), 2);
}

TEST_F(ClientLog, IsSilentWhileItIsOffButForTheFile) {
  FileLogDebug::SetIsEditorState(false, true);
  DebugLog::SetEnableState(false, false);
  DebugLog::LogErrorFormat("unheard");
  // FileLog writes even while the log is off, and its lines carry no type or time in front.
  DebugLog::FileLog(FLTEnum::NetLog, "{0} packets", 2);
  EXPECT_EQ(DebugLog::OutStr(), "");
  EXPECT_EQ(File(), "");
  EXPECT_EQ(File("NetLog.log"), "2 packets\n");
}

TEST_F(ClientLog, HidesTypesAndColorsLines) {
  DebugLog::SetEnableState(true, true);
  // A colour given with the call wins over the colour of the type, as "third" shows after Normal
  // has become blue. Log keeps its silver regardless.
  DebugLog::LogFormat(ColorEnum::red, "first");
  DebugLog::SetShowType(DebugLog::LogType::Warning, false);
  DebugLog::SetShowType(DebugLog::LogType::Num, false);
  DebugLog::LogWarningFormat("hidden");
  DebugLog::SetLogTypeColor(DebugLog::LogType::Normal, ColorEnum::blue);
  DebugLog::LogFormat("second");
  DebugLog::LogFormat(ColorEnum::red, "third");
  DebugLog::Log("fourth");
  EXPECT_EQ(info, (std::vector<std::string>{"<color=red>first</color>", "<color=blue>second</color>",
                                            "<color=red>third</color>", "<color=silver>fourth</color>"}));
  // The list for the screen has no colour tags, and a hidden line uses up no number: "second"
  // follows "first" directly.
  EXPECT_EQ(DebugLog::OutStr(),
            "<=========0=========>\nfirst\n<=========1=========>\nsecond\n"
            "<=========2=========>\nthird\n<=========3=========>\nfourth\n");
}

TEST_F(ClientLog, TheListForTheScreenBeginsAnewWhenItIsFull) {
  // Eleven lines take the numbers 0 to 10 and still fit. The twelfth empties the list and starts
  // again at 0.
  for (int i = 0; i < 11; ++i) DebugLog::LogFormat("line");
  EXPECT_THAT(DebugLog::OutStr(), testing::HasSubstr("<=========10=========>"));
  DebugLog::LogFormat("fresh");
  EXPECT_EQ(DebugLog::OutStr(), "<=========0=========>\nfresh\n");
}

TEST_F(ClientLog, TakesLinesFromAllThreads) {
  // This sink drops what it gets, so only the file is judged here.
  The<engine::Log>().SetSink([](engine::LogLevel, const std::string&) {});
  FileLogDebug::SetIsEditorState(false, true);
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([] {
      for (int line = 0; line < 200; ++line) DebugLog::LogFormat("a line that stays in one piece");
    });
  }
  for (std::thread& thread : threads) thread.join();
  std::istringstream lines(File());
  int whole = 0;
  for (std::string line; std::getline(lines, line);) {
    // A line torn apart by another thread fails one of the two ends. The heading of the file
    // doesn't count either, so 4 threads with 200 lines each must give exactly 800.
    whole += line.starts_with("[Normal:") && line.ends_with("]a line that stays in one piece");
  }
  EXPECT_EQ(whole, 800);
}

TEST_F(ClientLog, AnEditorKeepsTheLogOfTheRunBefore) {
  const std::string project = The<engine::Folders>().data + "/project";
  // In the editor the log folder lies beside the package folder, not in the data folder.
  The<engine::Folders>().package = project + "/package";
  ASSERT_EQ(engine::MakeFolder(The<engine::Folders>().package), "");
  ASSERT_EQ(engine::WriteFile(project + "/log/SysLog.log", "the run before"), "");
  FileLogDebug::SetIsEditorState(true, false);
  DebugLog::LogFormat("this run");
  const auto files = engine::FilesIn(project + "/log");
  ASSERT_EQ(files.size(), 2u);
  // The old log gets a name with date and time instead of "_former", so that several runs can be
  // kept. It is the second entry because "." sorts before "_".
  EXPECT_THAT(files[1], testing::MatchesRegex("SysLog_[0-9]{8}-[0-9]{6}\\.log"));
  EXPECT_EQ(engine::ReadFile(project + "/log/" + files[1]).bytes, "the run before");
}

TEST(Bytes, AreWrittenSixteenToALine) {
  // One byte more than a line holds, so the second line must begin with its own arrow.
  const std::string bytes(17, '\x0A');
  EXPECT_EQ(DebugLog::Bytes2Hex(bytes), "==> 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A 0A\n==> 0A");
  // 0xFF must be read as unsigned: as a signed char it would come out as -1.
  EXPECT_EQ(DebugLog::Bytes2HexStr("\xFF"), " 0xFF,");
  EXPECT_EQ(DebugLog::Bytes2DecStr("\xFF"), " 255,");
}

}  // namespace
