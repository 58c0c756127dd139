/*
 * Keeps the script manual true: it runs the first Lua example of docs/scripts.md against a panel
 * built here, then encodes and decodes protobuf messages from Lua. The message test assembles its
 * own descriptor in Lua and loads it with pb.load. It then checks values that survive the round
 * trip and the errors logged for bad input.
 */
#include "engine/device/files.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/lua_behaviour.h"
#include "tests/support/places.h"
#include "tests/support/script_world.h"

namespace {

class ScriptManual : public tests::ScriptWorld {};

TEST_F(ScriptManual, ShowsAPanelThatWorks) {
  const std::string text = engine::ReadFile(tests::Places::Sources() + "/docs/scripts.md").bytes;
  // The opening fence with its line break is 7 characters long, so `begin` is where the code
  // starts; the closing fence is searched from there.
  const size_t begin = text.find("```lua\n") + 7;
  scripts.DoString(text.substr(begin, text.find("```", begin) - begin));

  engine::SceneObject& panel = Make("UI_Quay_Panel");
  engine::SceneObject& window = Make("Window", &panel);
  auto& label = Make("Count", &window).Add<engine::Text>();
  auto& arrive = Make("Arrive", &window).Add<engine::Button>();
  Make("Ship", &window);
  // Comes after the children, because Awake runs as soon as this is added and may look for them.
  panel.Add<pelm::LuaBehaviour>();
  for (int i = 0; i < 2; ++i) {
    Seconds(0.3f);
    arrive.Click();
  }
  EXPECT_EQ(label.GetText(), "2 ships");
  // Count, Arrive and Ship are children 0 to 2, so child 4 is the second one the script added.
  EXPECT_EQ(window.Child(4).LocalPosition().y, 80);
  Seconds(10);
  EXPECT_EQ(label.GetText(), "The tide turns");
}

// Field's length byte is the name's length plus 8: 2 bytes for the name's tag and length, and 3
// pairs of tag and value, so 'level' gives 13. The longer parts write their length as two bytes,
// low 7 bits first: 300 would become 172 and 2.
TEST_F(ScriptManual, ShowsHowMessagesAreWritten) {
  // What protoc makes of: package game; message Hero { int32 level = 1; repeated string names = 2; uint64 id = 3; }
  scripts.DoString(R"(
    pb = require 'pb'
    local function Field(name, number, label, type)
      return '\18' .. string.char(#name + 8) .. '\10' .. string.char(#name) .. name ..
             '\24' .. string.char(number) .. '\32' .. string.char(label) .. '\40' .. string.char(type)
    end
    local function Part(tag, bytes) return tag .. string.char(#bytes) .. bytes end
    -- map<int32, string> titles = 4; Hero friend = 5;
    local titles = Part('\10', 'TitlesEntry') .. Field('key', 1, 1, 5) .. Field('value', 2, 1, 9) .. Part('\58', '\56\1')
    local message = '\10\4Hero' .. Field('level', 1, 1, 5) .. Field('names', 2, 3, 9) .. Field('id', 3, 1, 4) ..
                    Part('\18', Part('\10', 'titles') .. '\24\4\32\3\40\11' .. Part('\50', '.game.Hero.TitlesEntry')) ..
                    Part('\18', Part('\10', 'friend') .. '\24\5\32\1\40\11' .. Part('\50', '.game.Hero')) ..
                    Part('\26', titles)
    local file = '\10\4file' .. '\18\4game' .. '\34' .. string.char(#message % 128 + 128, math.floor(#message / 128)) .. message
    pb.load('\10' .. string.char(#file % 128 + 128, math.floor(#file / 128)) .. file)
    bytes = pb.encode('game.Hero', { level = 7, names = { 'Ada', 'Eve' }, id = 9007199254740993LL })
    hero = pb.decode('game.Hero', bytes)
  )");
  EXPECT_EQ(Run("return hero.level .. hero.names[2]").ToText(), "\"7Eve\"");
  // This is 2^53 + 1, which a plain Lua number can't hold, so ids have to stay 64-bit integers all
  // the way.
  EXPECT_TRUE(Run("return hero.id == 9007199254740993LL").As<bool>());
  EXPECT_EQ(Run("local hero = { titles = { [7] = 'Captain' }, id = 2^63 + 0ULL } "
                "hero = require('protobuf.c').decode('game.Hero', pb.encode('game.Hero', hero)) "
                "return hero.titles[7] .. tostring(hero.id)")
                .ToText(),
            "\"Captain9223372036854775808ULL\"");
  // A table within itself would make encoding recurse without end, so it is refused.
  Run("local hero = {} hero.friend = hero pb.encode('game.Hero', hero)");
  ExpectLogged("holds itself");
  Run("pb.encode('game.Hero', { speed = 1 })");
  ExpectLogged("game.Hero has no field speed");
  Run("pb.encode('game.Hero', { friend = { level = 'high' } })");
  ExpectLogged("game.Hero.level: a number was expected, not a text");
  Run("pb.decode('game.Hero', 'x')");
  ExpectLogged("these bytes are no game.Hero");
  Run("pb.decode('game.Villain', '')");
  ExpectLogged("there is no message game.Villain");
}

}  // namespace
