/*
 * Gathers the registration of the client's folders behind one call. RegisterClient runs the
 * folders' functions in a fixed order, the engine's first and the game's own last. The game's part
 * adds its types, ties START_UP to StartUpCommand, and hands StartGame and ResetGame to the launch
 * and the update as function objects, which those call without including the game.
 */
#include "game/register.h"

#include "actor/register.h"
#include "assets/register.h"
#include "battle/register.h"
#include "config/register.h"
#include "engine/register.h"
#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"
#include "framework/register.h"
#include "game/developer/adventure_scene_test.h"
#include "game/developer/cells.h"
#include "game/developer/dialogue_scene_test.h"
#include "game/developer/test_battle.h"
#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "game/main.h"
#include "game/start.h"
#include "game/start_up_command.h"
#include "launch/after_launch.h"
#include "launch/register.h"
#include "login/register.h"
#include "net/register.h"
#include "render/register.h"
#include "scene/register.h"
#include "script/register.h"
#include "sdk/register.h"
#include "state/register.h"
#include "text/register.h"
#include "ui/register.h"
#include "update/above_update.h"
#include "update/register.h"

namespace pelm {

static void RegisterGame() {
  engine::Type::Register<GameManager, LuaHelper>();
  engine::Type::Register<Main>();  // for scenes
  engine::Type::Register<TestBattle, TestGame, DialogueSceneTest, AdventureSceneTest, TestScript, TestScript2>();
  AppFacade::Instance().RegisterCommand<StartUpCommand>(NotiConst::START_UP);
  // GoToLogin skips an empty start_game, so without this line it would go on to the login with no
  // scripts started.
  engine::The<AfterLaunch>().start_game = &StartGame;
  engine::The<AboveUpdate>().reset_game = &ResetGame;
}

void RegisterClient() {
  // The initialiser of a local static runs once, even if threads call together. If a step throws,
  // the next call begins again with the first step.
  static const bool once = [] {
    engine::RegisterEngine();
    RegisterConfig();
    RegisterFramework();
    RegisterAssets();
    RegisterRender();
    RegisterText();
    RegisterScript();
    RegisterUi();
    RegisterSdk();
    RegisterNet();
    RegisterState();
    RegisterUpdate();
    RegisterLaunch();
    RegisterLogin();
    RegisterActor();
    RegisterScene();
    RegisterBattle();
    RegisterGame();
    return true;
  }();
  static_cast<void>(once);
}

}  // namespace pelm
