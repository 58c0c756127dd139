/*
 * Plays one character at a time through the script module GL_DialogueCtrl. Both the first frame
 * with running scripts and the buttons end in Reload, which picks an id, notes it in the public
 * fields and passes them all on in one call. Step merely moves ids_ beforehand.
 */
#include "game/developer/dialogue_scene_test.h"

#include "engine/control/commands.h"
#include "engine/type/convert.h"
#include "game/game_manager.h"
#include "script/host/call_method.h"

namespace pelm {

void DialogueSceneTest::OnStart() {
  auto& commands = engine::The<engine::Commands>();
  commands.AddButton(this, "Reload", "shows the character again", [this] { Reload(); });
  commands.AddButton(this, "Pre", "shows the one before", [this] { Step(-1); });
  commands.AddButton(this, "Next", "shows the next one", [this] { Step(1); });
}

void DialogueSceneTest::Update() {
  // Waits for the scripts, then shows the first character by itself, once.
  if (GameManager::initialize && !std::exchange(is_started_, true)) Reload();
}

void DialogueSceneTest::Step(int by) {
  ids_.Step(by);
  Reload();
}

void DialogueSceneTest::Reload() {
  using engine::ToValue;
  // Step has moved ids_ even if nothing can be shown yet, so the first character may be a later
  // one.
  if (!GameManager::initialize) return;
  const int id = ids_.Pick(TamerMode ? "normal/Tamer" : "normal/Unit", ActorIDMin, ActorIDMax);
  // One of the two is always 0, which tells the script which kind is meant. If Pick finds nothing,
  // both are 0.
  ActorID = TamerMode ? 0 : id;
  TamerID = TamerMode ? id : 0;
  // The script gets these by position, so their order must stay. ActorPos goes as two numbers, the
  // other vectors whole.
  CallMethod("GL_DialogueCtrl", "CustomPlayStage",
             {ToValue(DialogueID), ToValue(ActorID), ToValue(ActorPos.x), ToValue(ActorPos.y), ToValue(ActorScale),
              ToValue(TamerID), ToValue(RawImageSize), ToValue(RawImageAnchoredPosition),
              ToValue(RenderTextureSizeRatio), ToValue(ModelPosToCamera), ToValue(ModelRotate), ToValue(antiAliasing)});
}

void DialogueSceneTest::Describe(engine::TypeOf<DialogueSceneTest>& type) {
  using Self = DialogueSceneTest;
  type.Field<&Self::DialogueID>()
      .Field<&Self::TamerMode>()
      .Field<&Self::ActorID>()
      .Field<&Self::TamerID>()
      .Field<&Self::ActorIDMin>()
      .Field<&Self::ActorIDMax>()
      .Field<&Self::ActorPos>()
      .Field<&Self::ActorScale>()
      .Field<&Self::RawImageSize>()
      .Field<&Self::RawImageAnchoredPosition>()
      .Field<&Self::RenderTextureSizeRatio>()
      .Field<&Self::ModelPosToCamera>()
      .Field<&Self::ModelRotate>()
      .Field<&Self::antiAliasing>()
      .Field<&Self::Config_Type>()
      .Field<&Self::language_Type>();
}

}  // namespace pelm
