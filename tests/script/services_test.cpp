/*
 * A table of short scripts checks what the engine and the game offer to Lua, and a second test
 * checks the local time against Greenwich. The first test sets the screen, device, configuration
 * and frame time that its rows read back. Rows share one script state and run in order, so a later
 * row may rely on what an earlier one left.
 */
#include "config/servers/debug_config.h"
#include "engine/device/device.h"
#include "engine/render/screen.h"
#include "tests/support/script_world.h"

namespace {

class Services : public tests::ScriptWorld {};

TEST_F(Services, AreThereForScripts) {
  engine::The<engine::Screen>().Resize(640, 480);
  engine::The<engine::Device>().language = "ChineseSimplified";
  pelm::DebugConfig::Instance().Load(R"({"gm_view_flag": 1})");
  Make("Lamp");
  // One frame of 0.25 s, which the first row reads as deltaTime.
  Frames(1, 0.25f);
  // Results are compared as text: strings stand in quotes, and \"none\" means that nothing came
  // back. Some rows build on others: the trigger added to the lamp is found by a later row, and a
  // time scale of 0/0 isn't taken, so the 0.5 of the second row remains. Lists count from 1, hence
  // Count 1 plus the element 7 gives 8.
  const struct {
    const char *script, *result;
  } rows[] = {
      {"return Engine.Time.deltaTime", "0.25"},
      {"Engine.Time.timeScale = 0.5 return Engine.Time.timeScale", "0.5"},
      {"Engine.Time.deltaTime = 1", "none"},  // can't be set
      {"return Engine.Screen.width / Engine.Screen.height", "1.3333333333333333"},
      {"return Engine.Scenes.Find('Lamp').name", "\"Lamp\""},
      {"return Engine.Scenes.Find('Table')", "none"},
      {"return LuaFramework.LuaHelper.GetPlatformFlag()", "2"},
      {"return LuaFramework.LuaHelper.GetSystemLanguageName()", "\"ChineseSimplified\""},
      {"return LuaFramework.LuaHelper.GetServerDebugFileContent()", "\"{\"gm_view_flag\": 1}\""},
      {"return LuaFramework.LuaHelper.GetType('LuaFramework.LuaManager')", "\"LuaManager\""},
      {"return LuaFramework.LuaHelper.GetLuaManager():GetType()", "none"},  // nothing that a class describes
      {"return LuaFramework.LuaHelper.New, type(LuaFramework.Util.New)", "none"},
      {"LuaFramework.LuaHelper.OnCallLuaFunc('a\\0b', function(bytes) got = #bytes end) return got", "3"},
      {"return FileCacheManager.Instance:GetChildFolders('nowhere')", "none"},
      {"LuaFramework.LuaHelper.ShowLogForGM() return Engine.Scenes.Find('LogView').childCount", "1"},
      {"return select('#', DebugConfig.Instance:GetResLoadingShowBtnState())", "4"},
      {"return SoundType.SE + SoundType.IntToEnum(1)", "2"},
      {"return Engine.Input.WentDown(2000000000)", "False"},
      {"return tostring(Client.ZoneName) .. tostring(Client.GetFileDESKey())", "\"nilnil\""},
      {"Client.ZoneName = '' local empty = Client.ZoneName Client.ZoneName = nil return empty", "\"\""},
      {"return tostring(Client.Client_Config):sub(1, 4)", "\"ver[\""},
      {"return LuaFramework.Util.CallMethod('string', 'rep', 'ab', 2)[1]", "\"abab\""},
      {"return LuaFramework.LuaHelper.GetLuaManager():CallFunction('nobody')", "none"},
      {"local list = System.Collections.Generic.List_int.New() list:Add(7) return list.Count + list[1]", "8"},
      {"return System.Action_int_float(function(self, a) return self.x + a end, { x = 1 })(2)", "3"},
      {"return tostring(System.DateTime.New(2024, 2, 28):AddDays(2))", "\"2024-03-01 00:00:00\""},
      {"return tostring(System.DateTime.New(2024, 5, 6, 7, 8, 9).Date)", "\"2024-05-06 00:00:00\""},
      {"return tostring(2 * Engine.Vector3.New(1, 2, 3):Cross(Engine.Vector3.New(0, 1, 0)))", "\"(-6, 0, 2)\""},
      {"local turn = Engine.Quaternion.New(0, 1, 0, 0) return turn * turn * Engine.Vector3.New(1, 2, 3)", "(1, 2, 3)"},
      {"local trigger = Engine.Scenes.Find('Lamp'):Add('PointerTrigger') local count = 0 "
       "local function Count() count = count + 1 end "
       "trigger.OnClick:Add(Count) trigger:OnPointerClick(nil) trigger.OnClick:Remove(Count) "
       "trigger:OnPointerClick(nil) return count",
       "1"},
      {"return Engine.Scenes.Find('Lamp'):GetBelow('PointerTrigger') ~= nil", "True"},
      {"return pcall(System.DateTime.Now.AddDays, System.DateTime.Now, 1e300)", "False"},
      {"DailyFlag.BeginTime = System.DateTime.New(2024, 5, 6) return DailyFlag.BeginTime.Day", "6"},
      {"return LuaFramework.LuaHelper.GetServerPackageConfigContent()", "none"},
      {"return LuaFramework.LuaHelper.GetGameTownSceneControl()", "none"},
      {"Engine.Time.timeScale = 0/0 return Engine.Time.timeScale", "0.5"},
      {"LuaFramework.LuaHelper.RegisterNormalTimePoint(1)", "none"},
  };
  // Worked examples from the rows: (1, 2, 3) cross (0, 1, 0) is (-3, 0, 1), doubled (-6, 0, 2).
  // The quaternion is a half turn about y, so applying it twice leaves the vector as it was. Two
  // days after 28 February 2024 is 1 March, as that year has a 29th.
  for (const auto& row : rows) EXPECT_EQ(Run(row.script).ToText(), row.result) << row.script;
  // Rows that end in \"none\" don't tell why, so the reasons are looked up in the log.
  ExpectLogged("Engine.Time.deltaTime can't be set");
  ExpectLogged("attempt to call method 'GetType'");
  ExpectLogged("the game hasn't started");
  // The zero byte in the middle counts: a string from a script is passed on by its length and
  // isn't cut off at the zero.
  ExpectLogged("OnCallLuaFunc length:>>3");
}

/// Two hours east of Greenwich.
struct EastClock : engine::Clock {
  // In seconds, and the same for every moment, so no change to summer time can disturb the test.
  int LocalOffset(Moment) const override { return 7200; }
};

TEST_F(Services, KnowTheTimeHereAndInGreenwich) {
  engine::Replaced<engine::Clock, EastClock> clock;
  // The remainder keeps the difference right across midnight: with 1 o'clock here and 23 in
  // Greenwich, (1 - 23) % 24 is 2, since Lua's remainder takes the sign of the divisor.
  EXPECT_EQ(Run("local here, there = System.DateTime.Now, System.DateTime.UtcNow "
                "return (here.Hour - there.Hour) % 24")
                .ToText(),
            "2");
}

}  // namespace
