/*
 * Lets a developer drive the script module GL_AdventureLevelCtrl by hand. Update enters the level
 * once the scripts run and turns keypad presses into calls; the buttons move ids_ and end in Play,
 * which picks an id within the allowed range and has the script show it. The public fields go
 * along as arguments.
 */
#include "game/developer/adventure_scene_test.h"

#include "engine/control/commands.h"
#include "engine/input/input.h"
#include "engine/type/convert.h"
#include "game/game_manager.h"
#include "script/host/call_method.h"

namespace pelm {

using engine::Key;
using engine::ToValue;

static void Call(const char* function, const std::vector<engine::Value>& arguments = {}) {
  CallMethod("GL_AdventureLevelCtrl", function, arguments);
}

void AdventureSceneTest::OnStart() {
  auto& commands = engine::The<engine::Commands>();
  // The buttons below hold copies of this lambda, because the local one is gone when OnStart
  // returns.
  const auto step = [this](int by) {
    ids_.Step(by);
    Play();
  };
  commands.AddButton(this, "PlayBossShow", "shows the creature", [this] { Play(); });
  commands.AddButton(this, "Pre", "shows the one before", [step] { step(-1); });
  commands.AddButton(this, "Next", "shows the next one", [step] { step(1); });
}

void AdventureSceneTest::Update() {
  // The exchange is reached only when the scripts run, so the level is entered in the first such
  // frame and not again.
  if (GameManager::initialize && !std::exchange(is_entered_, true))
    Call("AdventureEnter", {engine::Value(), ToValue(AreaID), ToValue(CloneID)});
  const auto& input = engine::The<engine::Input>();
  const auto pressed = [&](int number) {
    // Counts on the keypad's keys being numbered in a row: 3 gives the key three after Keypad0.
    return input.WentDown(static_cast<Key>(static_cast<int>(Key::Keypad0) + number));
  };
  for (int scene : {1, 2, 3}) {
    if (pressed(scene)) Call("ChangeScene", {engine::Value(), ToValue(scene)});
  }
  if (pressed(4)) Call("Test");
  if (pressed(5)) Call("Test2");
}

void AdventureSceneTest::Play() {
  // Too early a press shows nothing, yet Pre and Next have already moved ids_ by then.
  if (!GameManager::initialize) return;
  ActorID = ids_.Pick("normal/Unit", ActorIDMin, ActorIDMax);
  if (BossShow)
    Call("DebugShowBossShow", {ToValue(ActorID), ToValue(YOffset), ToValue(NeedMask)});
  else
    Call("DebugLoadNode", {ToValue(ActorID), ToValue(ModelMove)});
}

void AdventureSceneTest::Describe(engine::TypeOf<AdventureSceneTest>& type) {
  using Self = AdventureSceneTest;
  type.Field<&Self::AreaID>()
      .Field<&Self::CloneID>()
      .Field<&Self::ActorID>()
      .Field<&Self::ActorIDMin>()
      .Field<&Self::ActorIDMax>()
      .Field<&Self::BossShow>()
      .Field<&Self::ModelMove>()
      .Field<&Self::YOffset>()
      .Field<&Self::NeedMask>()
      .Field<&Self::Config_Type>()
      .Field<&Self::language_Type>();
}

}  // namespace pelm
