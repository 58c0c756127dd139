/*
 * Starts, runs and closes the Lua runtime through its manager, mostly by running small scripts and
 * reading back their globals. Bundles made for a test supply the script files; InitStart loads
 * Main from them and calls its Main function. Errors go two ways: starting and reading files
 * throw, while failures inside called functions, beats and coroutines land in the log and leave
 * the caller running.
 */
#include "script/host/lua_manager.h"

#include <gmock/gmock.h>

#include "script/host/call_method.h"
#include "tests/support/bundles.h"
#include "tests/support/script_world.h"

namespace {

using engine::Value;
using testing::HasSubstr;
using testing::ThrowsMessage;

class LuaManagerTest : public tests::ScriptWorld {};

TEST_F(LuaManagerTest, StartsWithTheMainScript) {
  // The folder in a module's name picks the bundle: Base.Tools is read from lua_base_64.
  // MODULE_GAMECLIENT must be set before Main runs, since Double(nil) would fail; with it,
  // Double(2) gives 4.
  tests::StartBundles(
      {{"lua_64/Main.lua", "require 'Base.Tools' function Main() started = Double(MODULE_GAMECLIENT and 2) end"},
       {"lua_base_64/Tools.lua", "function Double(n) return 2 * n end"}});
  Run("leftover = 1");
  scripts.Close();
  scripts.DoString("error()");  // nothing runs it
  EXPECT_THROW(scripts.DoFile("Main"), std::logic_error);
  scripts.InitStart();
  EXPECT_EQ(Run("return started").As<int>(), 4);
  // InitStart builds a new state, so globals from before Close are gone.
  EXPECT_TRUE(Run("return leftover").IsNone());
}

TEST_F(LuaManagerTest, SaysWhyItCantStart) {
  tests::StartBundles({{"lua_64/Main.lua", ""}});
  EXPECT_THAT([&] { scripts.InitStart(); }, ThrowsMessage<std::runtime_error>(HasSubstr("global 'Main'")));
  tests::StartBundles({{"lua_64/Other.lua", ""}});
  EXPECT_THAT([&] { scripts.InitStart(); },
              ThrowsMessage<std::runtime_error>(HasSubstr("cannot open Main.lua: No such file or directory")));
}

TEST_F(LuaManagerTest, MayBeClosedByTheScriptThatStarts) {
  // The first script closes the runtime while its file is still running, the second from inside
  // Main; InitStart must return normally either way.
  for (const char* script : {"LuaFramework.LuaHelper.GetLuaManager():Close() function Main() end",
                             "function Main() LuaFramework.LuaHelper.GetLuaManager():Close() end"}) {
    tests::StartBundles({{"lua_64/Main.lua", script}});
    scripts.InitStart();
    EXPECT_TRUE(scripts.CallFunction("tostring", std::vector<Value>{1}).empty()) << script;
    Frames(2);
  }
}

TEST_F(LuaManagerTest, ReadsNoScriptsOfServers) {
  // The endings _GS, _S, _LS and _C2S are refused, and a .lua after them doesn't help, while _C is
  // read.
  for (std::string name : {"Base/Game_GS", "Base/Game_S", "Game_LS", "Game_C2S.lua"}) {
    EXPECT_THAT([&] { scripts.DoFile(name); },
                ThrowsMessage<std::runtime_error>(HasSubstr("can't read " + name + ": invalid client file")));
  }
  tests::StartBundles({{"lua_base_64/Game_C.lua", ""}});
  scripts.DoFile("Base/Game_C");
}

TEST_F(LuaManagerTest, CallsFunctionsOfModules) {
  scripts.DoString(
      "Game = { Add = function(a, b) return a + b, 'done' end, Nothing = function() end,"
      "         Fail = function() Helper() end }");
  EXPECT_EQ(pelm::CallMethod("Game", "Add", {2, 3}), (std::vector<Value>{5, "done"}));
  EXPECT_TRUE(pelm::CallMethod("Game", "Nothing").empty());
  EXPECT_TRUE(pelm::CallMethod("Game", "Missing").empty());
  EXPECT_TRUE(pelm::CallMethod("Missing", "Add").empty());
  for (const char* name : {"Add", ""}) {
    EXPECT_TRUE(pelm::CallMethod("tostring", name, {2}).empty()) << "a function is no module";
  }
  // A script error is logged and gives the same empty result as a missing function, so the result
  // alone can't tell them apart.
  EXPECT_TRUE(pelm::CallMethod("Game", "Fail").empty());
  ExpectLogged("attempt to call global 'Helper'");
}

TEST_F(LuaManagerTest, AScriptMayEndItsOwnRuntime) {
  scripts.CallFunction("Keep");
  scripts.DoString("function Leave(manager) manager:Close() return 'last word' end");
  // The manager is closed while this call is still on the Lua stack; its return value must survive
  // that, and a later call finds nothing to run.
  EXPECT_EQ(scripts.CallFunction("Leave", std::vector<Value>{&scripts}), (std::vector<Value>{"last word"}));
  EXPECT_TRUE(scripts.CallFunction("Leave").empty());
}

TEST_F(LuaManagerTest, BeatsReachScriptsEveryFrame) {
  scripts.DoString(R"(
    frames, late, seconds = 0, 0, 0
    local function Broken() error('broken beat') end
    local counter = { Count = function(self, time) frames = frames + 1 seconds = seconds + time end }
    UpdateBeat:Add(Broken)
    UpdateBeat:Add(counter.Count, counter)
    LateUpdateBeat:Add(function() late = frames UpdateBeat:Remove(Broken) end)
  )");
  Frames(3, 0.1f);
  ExpectLogged("broken beat");
  // 3 + 3 shows that late beats follow update beats within a frame; the other way round `late`
  // would lag at 2 and give 5. Broken was added before the counter, so the count also shows that
  // its error doesn't stop the next listener.
  EXPECT_EQ(Run("return frames + late").As<int>(), 6);
  EXPECT_NEAR(Run("return seconds").As<double>(), 0.3, 1e-6);
}

// The list keeps duplicates and Remove takes out one entry, so one b stays. In the first frame a
// and b speak while Change edits the list; d, added during the beat, waits for the next frame.
// That gives "ab" and then "bd".
TEST_F(LuaManagerTest, BeatsKeepTheirOrderWhoeverComesAndGoes) {
  scripts.DoString(R"(
    said = ''
    local say = {}
    for _, name in ipairs { 'a', 'b', 'c', 'd' } do say[name] = function() said = said .. name end end
    local function Change()
      UpdateBeat:Remove(say.a)
      UpdateBeat:Remove(say.c)
      UpdateBeat:Add(say.d)
      UpdateBeat:Remove(Change)
    end
    for _, listener in ipairs { say.a, Change, say.b, say.c, say.b } do UpdateBeat:Add(listener) end
    UpdateBeat:Remove(say.b)
  )");
  Frames(2);
  EXPECT_EQ(Run("return said").As<std::string>(), "abbd");
}

TEST_F(LuaManagerTest, WhoHasWaitedItsTimeGoesOnFirst) {
  scripts.DoString(R"(
    said = ''
    for _, seconds in ipairs { 0.3, 0.1, 0.2, 0, 0.1 } do
      WrapLuaCoroutine(function()
        WaitForSeconds(seconds)
        said = said .. seconds .. ' '
      end)()
    end
  )");
  // Even a wait of 0 s doesn't go on within the call that started it.
  EXPECT_EQ(Run("return said").As<std::string>(), "");
  Frames(10, 0.05f);
  EXPECT_EQ(Run("return said").As<std::string>(), "0 0.1 0.1 0.2 0.3 ");
}

TEST_F(LuaManagerTest, CoroutinesWait) {
  scripts.DoString(R"(
    said = ''
    local Talk = WrapLuaCoroutine(function(name)
      said = said .. name
      WaitForSeconds(0.5)
      said = said .. '1'
      WaitForFixedUpdate()
      WaitForEndOfFrame()
      Yield()
      said = said .. '2'
      error('lost the thread')
    end)
    Talk('a')
    local stopped = Talk('b')
    StopCoroutine(stopped)
  )");
  Seconds(0.4f);
  // A coroutine runs to its first wait when called, so both names are there; b is stopped during
  // that wait and adds nothing more.
  EXPECT_EQ(Run("return said").As<std::string>(), "ab");
  Seconds(0.4f);
  EXPECT_EQ(Run("return said").As<std::string>(), "ab12");
  ExpectLogged("lost the thread");
}

TEST_F(LuaManagerTest, PrintsIntoTheLog) {
  Run("print('a', 1, nil)");
  EXPECT_THAT(info, testing::Contains("a\t1\tnil"));
}

TEST_F(LuaManagerTest, BringsNativeModules) {
  EXPECT_EQ(Run("return require('cjson').encode({1, 2})").As<std::string>(), "[1,2]");
  EXPECT_TRUE(Run("return require('cjson.safe').decode('{') == nil").As<bool>());
  EXPECT_EQ(Run("return require('lpeg').match(require('lpeg').P('ab'), 'abc')").As<int>(), 3);
  EXPECT_EQ(Run("return require('bit').bor(1, 4)").As<int>(), 5);
  EXPECT_TRUE(Run("return require('socket.core').gettime() > 0").As<bool>());
}

}  // namespace
