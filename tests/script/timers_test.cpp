/*
 * Lua functions are called here by two kinds of timers: a component that counts seconds, and the
 * game manager, which counts logic frames. The callbacks append to the global `said`, so both the
 * choice of calls and their order can be checked after a stretch of time.
 */
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "script/timers/delay_time_remove.h"
#include "tests/support/script_world.h"

namespace {

class ScriptTimers : public tests::ScriptWorld {
 protected:
  // Reading also empties the string, so each check sees only what was said since the one before.
  std::string Said() { return Run("local all = said said = '' return all").As<std::string>(); }
};

TEST_F(ScriptTimers, CallAfterADelay) {
  Make("Timer").Add<pelm::DelayTimeRemove>();
  // Calls without a number stand side by side, but a number holds only one: `d` replaces `c` under
  // 1, so `c` is never said. After 0.7 s come `b` (0) and `e` (0.2), and by 1.7 s `a` (1) and `d`
  // (1.5).
  scripts.DoString(R"(
    said = ''
    local timer = Engine.Scenes.Find('Timer'):Get('DelayTimeRemove')
    local function Say(word) return function() said = said .. word end end
    timer:SetDelayCallBack(1, Say('a'))
    timer:SetDelayCallBack(0, Say('b'))
    timer:SetDelayCallBackById(0.5, Say('c'), 1)
    timer:SetDelayCallBackById(1.5, Say('d'), 1)
    timer:SetDelayCallBackById(0.2, Say('e'), 2)
    latest = timer.Func == timer.Func
  )");
  Seconds(0.7f);
  EXPECT_EQ(Said(), "be");
  Seconds(1);
  EXPECT_EQ(Said(), "ad");
  EXPECT_TRUE(Run("return latest").As<bool>());
}

TEST_F(ScriptTimers, CallInLogicFrames) {
  auto& game = scripts.object().Add<pelm::GameManager>();
  // The script helper works with the game manager, so it is registered under its name before the
  // script runs.
  pelm::AppFacade::Instance().AddManager("GameManager", game);
  // The callback writes its table's name, the frame and `s` or `n` for a scalable or normal point.
  // Registering returns the frame it was registered for, so 2 + 4 gives 6.
  scripts.DoString(R"(
    said = ''
    local helper = LuaFramework.LuaHelper
    helper.RegesiterTimerCallBack(System.Action_double_bool(function(self, frame, scalable)
      said = said .. self.name .. frame .. (scalable and 's' or 'n') .. ' '
    end, {name = '#'}))
    numbers = helper.RegisterNormalTimePoint(2) + helper.RegisterScalableTimePoint(4)
  )");
  EXPECT_EQ(Run("return numbers").As<int>(), 6);
  Seconds(0.25f);
  EXPECT_EQ(Said(), "#2n #4s ");
  Run("LuaFramework.LuaHelper.RegisterNormalTimePoint(1)");
  // Closed while a point is still due, so the callback's script is gone when its frame comes.
  scripts.Close();
  Seconds(0.1f);  // nobody is there to be called
}

}  // namespace
