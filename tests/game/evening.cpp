#include "tests/game/evening.h"

#include <random>

#include "engine/render/camera.h"
#include "tests/support/commands.h"

namespace tests {

using engine::The;

/// Frames take less time here than they say, so the servers get a turn now and then. In one of so many turns they drop
/// the connection; 0: never.
static engine::Routine GiveTurns(GameServer& server, unsigned seed, int turns_between_drops) {
  std::mt19937 chance(seed);
  for (int frame = 0;; ++frame) {
    if (frame % 10 == 0) server.Tell(turns_between_drops && chance() % turns_between_drops == 0 ? "drop" : "slow 0");
    co_await engine::NextFrame();
  }
}

Evening::Evening() {
  frame_time = 0.05f;
  LetConnectionDrop(0, 0);
}

void Evening::LetConnectionDrop(unsigned seed, int turns_between) {
  servers_.Stop();
  servers_ = The<engine::Routines>().Start(GiveTurns(*server, seed, turns_between));
}

/// What leads on, or out of something. Whatever covers the rest can be pressed first.
static const char* const kWaysOn[] = {
    "UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_Ok",
    "UI_ServerNotice2_Panel/Node_Notice/Button_Goto",
    "UI_Captain_Panel/Paper/Button_Ok",
    "ui_login_panel/Node_Login/Paper/Button_Close",
    "ui_login_panel/Node_SelectServer/Paper/Button_Back",
    "ui_login_panel/Node_Account/Button_TryAgain",
    "ui_login_panel/Node_SwitchServer/Button_GameEnter",
    "UI_Question_Panel/Window/Buttons/No",
    "UI_Widgets_Panel/Window/Close",
    "UI_Office_Panel/Window/Close",
    "UI_Harbour_Panel/Leave",
    "UI_Bag_Panel/Window/Close",
    "UI_Crew_Panel/Window/Close",
    "UI_Talk_Panel/Answers/1",
    "UI_Talk_Panel/Next",
    "UI_Battle_Panel/Skills/First",
    "UI_Battle_Panel/Result/Window/Ok",
};

static bool TryToPress(const std::string& thing) {
  return The<engine::Scenes>().FindObject(thing) && Tell("press " + thing).empty();
}

bool Evening::Touch(const std::string& thing) {
  if (TryToPress(thing)) return true;
  const engine::SceneObject* there = Find(thing);
  const engine::Camera* eye = engine::Camera::Main();
  if (!there || !eye) return false;
  const bool lies_left = there->Position().x < eye->object().Position().x;
  if (Place() == "The coast")  // a map, which follows the finger
    Tell(lies_left ? "drag 400,300 900,300" : "drag 900,300 400,300");
  else
    Tell(lies_left ? "press 130,180" : "press 1200,180");
  return false;
}

void Evening::StepAside() {
  static const char* const kPlaces[] = {"900,200", "300,150", "667,60", "1150,250", "450,280"};
  Tell(std::string("press ") + kPlaces[turns_ / 10 % std::size(kPlaces)]);
}

void Evening::PlayOn() {
  Frames(6, frame_time);  // two presses at once count as one
  if (Find("UI_Captain_Panel")) Tell("type UI_Captain_Panel/Paper/Name Ada");
  if (TextOf("UI_Battle_Panel/Buttons/Pause/Label") == "Go on") TryToPress("UI_Battle_Panel/Buttons/Pause");
  if (std::ranges::any_of(kWaysOn, TryToPress)) return;

  if (++turns_ % 10 == 0) StepAside();  // somebody may stand in front of the goal

  const std::string place = Place(), wish = Hint();
  const bool looks_for_mira = wish.find("Mira") != std::string::npos;
  if (place == "The harbour") {
    Touch(looks_for_mira ? "Npc_1_doll" : "PF_AirShip");
  } else if (place == "The coast") {
    Touch("Coast/Beach");
  } else if (place == "Gull Beach" && !looks_for_mira) {
    Touch(Find("Events/Crab") ? "Events/Crab" : "Events/Fish");
  } else if (place != "none") {
    TryToPress("UI_Evening_Panel/Buttons/Back");
  }
}

void Evening::PlayToTheEnd() {
  while (!IsLighthouseLit()) {
    const std::string stage = Place() + Hint();
    Until([&] {
      PlayOn();
      return IsLighthouseLit() || Place() + Hint() != stage;
    });
  }
}

}  // namespace tests
