/*
 * Takes the launch from finished resources to running scripts, and back. StartGame has the
 * managers made, initialises the GameManager and waits for one of its two static flags. Meanwhile
 * OfferToBeginAnew watches for scripts that have got stuck behind the loading screen.
 */
#include "game/start.h"

#include <algorithm>
#include <stdexcept>

#include "config/texts/string_const.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/routine/beside.h"
#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "game/main.h"
#include "launch/launch_manager.h"
#include "script/ui/ui_manager.h"
#include "update/ask_to_try_again.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;

static bool IsOnlyLoadingScreenSeen() {
  const ResourceUpdateModule* update = ResourceUpdateModule::GetInst();
  if (!update || !update->Panel()) return false;
  const engine::SceneObject& loading = update->Panel()->object();
  return std::ranges::none_of(UIManager::GUIRoot()->Children(),
                              [&](const engine::SceneObject* panel) { return panel != &loading && panel->IsActive(); });
}

/// The scripts may ask the player something before they let them on. But one that fails on its way there leaves them
/// with the loading screen.
static engine::Routine OfferToBeginAnew() {
  constexpr float kPatience = 10;  // seconds
  // Only an unbroken wait counts: after 6 seconds of bare loading screen, one frame with another
  // active panel sets it back to 0, and the full 10 seconds are needed again.
  for (float waited = 0; waited < kPatience; co_await engine::NextFrame()) {
    waited = IsOnlyLoadingScreenSeen() ? waited + The<engine::Clock>().UnscaledFrameTime() : 0;
  }
  The<engine::Log>().Warning("The scripts have started, but GameManager.IsPrivacyOk isn't set: nobody can log in");
  co_await AskToTryAgain(StringConst::GetText(108));
  // Restart stops the launch, which is awaiting StartGame, so it runs as a routine of its own and
  // isn't awaited here.
  The<engine::Routines>().Start(LaunchManager::Instance().Restart());
}

engine::Routine StartGame() {
  // Both flags are static and outlast a run. Left set, they would end the wait below at once.
  GameManager::IsPrivacyOk = GameManager::has_failed = false;
  Main::CreateGameManagerObj();
  co_await engine::Until([] { return LuaHelper::GetGameManager() != nullptr; });
  if (!GameManager::has_failed) LuaHelper::GetGameManager()->Init();
  const engine::Beside offer(OfferToBeginAnew());
  co_await engine::Until([] { return GameManager::IsPrivacyOk || GameManager::has_failed; });
  // Tested after the wait, so a failure wins even if both flags are set.
  if (GameManager::has_failed) throw std::runtime_error("the game's scripts don't start");
}

engine::Routine ResetGame() {
  if (GameManager* game = LuaHelper::GetGameManager()) co_await game->Reset();
}

}  // namespace pelm
