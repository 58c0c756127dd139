#include "config/debug_config.h"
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
  Frames(1, 0.25f);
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
  };
  for (const auto& row : rows) EXPECT_EQ(Run(row.script).ToText(), row.result) << row.script;
  ExpectLogged("Engine.Time.deltaTime can't be set");
  ExpectLogged("attempt to call method 'GetType'");
  ExpectLogged("OnCallLuaFunc length:>>3");
}

}  // namespace
