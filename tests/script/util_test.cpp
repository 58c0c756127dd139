/*
 * Checks the helpers that scripts call, for the most part through Lua itself, so that the
 * conversion of arguments and results is tested too. The first test compares the text of each
 * result with a table, the second builds and empties a small tree of objects, and the third works
 * on files in the data folder.
 */
#include "script/ui/util.h"

#include <gmock/gmock.h>

#include "engine/device/files.h"
#include "engine/render/camera.h"
#include "tests/support/script_world.h"

namespace {

using pelm::Util;

class UtilTest : public tests::ScriptWorld {};

TEST_F(UtilTest, AnswersScripts) {
  // Results are compared as text, in which strings keep their quotes. Versions are compared by
  // number and not by letter, so 10 is above 9, and the third argument limits how many parts
  // count. 90061 seconds are 1 day, 1 hour, 1 minute and 1 second, of which the two largest units
  // are shown; the format with HH drops the day. The lowest 32-bit number has no positive
  // counterpart in 32 bits, yet it must come out as 596523 hours, 14 minutes and 8 seconds.
  const struct {
    const char *expression, *result;
  } rows[] = {
      {"VersionCompare('1.2.10', '1.2.9', 3)", "1"},
      {"VersionCompare('1.2', '1.2.0', 3)", "-1"},
      {"VersionCompare('1.2.0', '1.2', 3)", "1"},
      {"VersionCompare('2.0.1', '2.0.3', 2)", "0"},
      {"ConvertSecondToString(90061, false)", "\"01D01H\""},
      {"ConvertSecondToString(3661, false)", "\"01H01M\""},
      {"ConvertSecondToString(3599, false)", "\"59M59S\""},
      {"ConvertSecondToString(59, false)", "\"59S\""},
      {"ConvertSecondToString(0, false)", "\"00:00:00\""},
      {"ConvertSecondToString(-3605, false)", "\"-01:00:05\""},
      {"ConvertSecondToString(-2147483648, false)", "\"-596523:14:08\""},
      {"ConvertSecondToFormatString('{0:HH:mm:ss}', 90061)", "\"01:01:01\""},
      {"EncryptBuff(LuaFramework.Util.EncryptBuff('a\\0b', 300), 300) == 'a\\0b'", "True"},
      {"EncryptBuff('ab', 256)", "\"ab\""},
      {"Uid('item_7')", "\"7\""},
      {"Uid('item')", "\"item\""},
      {"GetFileExtName('a.b.txt')", "\"txt\""},
      {"GetFileExtName('a.')", "\"\""},
      {"Int(2.5)", "2"},
      {"Int('12')", "12"},
      {"Float(1.239)", "1.24"},
      {"Float('1.256')", "1.26"},
      {"Random(3, 4)", "3"},
      {"md5('')", "\"d41d8cd98f00b204e9800998ecf8427e\""},
      {"ClientCode", "1"},
      {"GetUICamera().object.name", "\"UICamera\""},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(Run(std::string("return LuaFramework.Util.") + row.expression).ToText(), row.result) << row.expression;
  }
  // A part that isn't a number is logged, and the script goes on.
  Run("LuaFramework.Util.VersionCompare('1.x', '1.2', 2)");
  ExpectLogged("is no part of a version");
  // A file that isn't there gives an empty text and the size 0, which join to "0".
  EXPECT_EQ(Run("local text, size = LuaFramework.Util.md5file('/nothing') return text .. size").ToText(), "\"0\"");
}

TEST_F(UtilTest, FindsAndMakesObjects) {
  // One call makes the three objects of the path and the light on the last of them.
  Run("light = LuaFramework.Util.GetOrAddComponent('Stage/Left/Lamp', typeof(Engine.Light))");
  engine::SceneObject* stage = Util::GetOrCreateObjByPath("Stage");
  // The path exists by now, so no second Left is made; its parent is the very Stage found above.
  EXPECT_EQ(Util::GetOrCreateObjByPath("Stage/Left")->Parent(), stage);
  EXPECT_EQ(Run("return LuaFramework.Util.GetGameObjectNodePath(light)").ToText(), "\"Stage/Left/Lamp\"");
  EXPECT_TRUE(Run("return LuaFramework.Util.Child(light.object.parent, 'Lamp'):Get('Light') == light").As<bool>());
  // The two literals join without a space, which Lua accepts because the bracket ends the first
  // call. Both calls are given Left and must reach Lamp below it.
  Run("local util = LuaFramework.Util util.SetLayer(light.object.parent, 5)"
      "util.SetAllSubNodeComponentsState(light.object.parent, false, 'Light')");
  EXPECT_EQ(Util::FindObjectInChildren(stage, "Lamp")->layer, 5);
  EXPECT_FALSE(Run("return light.enabled").As<bool>());
  Util::ClearChild(stage);
  // The children are counted after a frame has run, by which time they have to be gone.
  Frames();
  EXPECT_EQ(stage->ChildCount(), 0);
  // The script still holds the light of a destroyed object; searching from it gives none and
  // raises no error.
  EXPECT_TRUE(Run("return LuaFramework.Util.FindInChildren(light, 'Lamp')").IsNone());
}

TEST_F(UtilTest, EmptiesAFolderButNotThoseInIt) {
  const std::string folder = Util::DataPath() + "cache";
  // WriteFile returns an empty text when it succeeds. It also has to make the folder inner on the
  // way.
  for (const char* file : {"/a", "/b.txt", "/inner/c"}) ASSERT_EQ(engine::WriteFile(folder + file, "text"), "");
  Util::CheckAndDeleteAllFilesInDir(folder);
  // FilesIn doesn't count what lies in folders further down, so it is empty although inner/c
  // survives, as the next line shows.
  EXPECT_TRUE(engine::FilesIn(folder).empty());
  EXPECT_EQ(Util::GetFileText(folder + "/inner/c"), "text");
  EXPECT_THROW(Util::GetFileText(folder + "/a"), std::runtime_error);
}

}  // namespace
