/*
 * Takes the server's answers about roles and decides what the player sees next. HandleRoleAnswers
 * registers the handlers, and MessageManager then calls them as answers arrive. A successful list
 * or creation goes to RoleController, which may ask to enter a role, and the answer to that leads
 * through HandOverToScripts into the game. Failures to list or enter end in ShowNoEntry, which
 * logs the player out once the box is closed, while a failed creation only shows a box and a
 * failed removal is only logged.
 */
#include <functional>
#include <utility>
#include <vector>

#include "config/log/log_info.h"
#include "engine/base/log.h"
#include "login/answers.h"
#include "login/role_controller.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "script/host/lua_manager.h"
#include "sdk/sdk_manager.h"
#include "state/player.h"
#include "text/language_service.h"
#include "update/resource_update_module.h"

namespace pelm {

using Packet::CreateRoleRep;
using Packet::EnterRoleRep;
using Packet::ListRoleRep;
using Packet::RemoveRoleRep;

static void EndWaiting() { UI_Waiting_Panel_Manager::GetInstance().HideUI(FloatType::NETCONNECTING); }

static void ShowFailure(
    int hint, std::function<void()> after_closing = [] {}) {
  // The box keeps this callback after ShowFailure has returned, so after_closing is captured by
  // value; a reference would dangle.
  const auto close = [after_closing] {
    UI_MessageBox_Manager::GetInst().CloseUI();
    after_closing();
  };
  UI_MessageBox_Manager::GetInst().ShowMessageBox_OK(
      {.ContentText = LanguageService::Instance().GetFromFileWithParam(TextType::HINT, hint), .OkFunc = close});
}

/// After it, players can log in again, also with another account.
static void ShowNoEntry() {
  EndWaiting();
  ShowFailure(38, [] { SDKManager::Instance().Logout(); });
}

void HandOverToScripts(bool has_role) {
  if (auto* update = ResourceUpdateModule::GetInst()) update->ReleaseModule();
  auto* scripts = LuaManager::Find();
  const auto enter = [&] { scripts->DoString(has_role ? "EnterGame.Enter(true)" : "EnterGame.Enter(false)"); };
  // The test for null has to stay on the left: enter uses scripts, and the short circuit keeps
  // Guard from running it without a LuaManager.
  if (!scripts || engine::Guard("The way into the game", enter)) return;
  UI_Waiting_Panel_Manager::GetInstance().CheckAndHideFloatUI();
  ShowFailure(38);
}

// The player waits for these answers, so one that can't be read counts as a refusal.

static void PacketHandlerListRoleRep(const ListRoleRep* answer) {
  if (answer && answer->errcode() == ListRoleRep::SUCCESS) {
    LogInfo("列举角色成功");
    std::vector<uint64_t> roles;
    for (const ListRoleRep::RoleInfo& role : answer->rolelist()) roles.push_back(role.id());
    return RoleController::Instance().OnListRoleResponse(std::move(roles));
  }
  LogInfo(answer && answer->errcode() == ListRoleRep::PARAM_ERROR ? "列举角色失败，参数错误"
                                                                  : "列举角色失败，未知错误");
  ShowNoEntry();
}

static void PacketHandlerCreateRoleRep(const CreateRoleRep* answer) {
  if (answer && answer->errcode() == CreateRoleRep::SUCCESS) {
    LogInfo("创建角色成功");
    // This sends the request to enter the new role, so the waiting panel from CreateRole is left
    // up.
    RoleController::Instance().OnCreateRoleResponse(answer->roleid());
    return SDKManager::Instance().OnRoleCreate(answer->roleid(), answer->nickname(), answer->create_time());
  }
  const bool is_refused = answer && answer->errcode() == CreateRoleRep::PARAM_ERROR;
  // PARAM_ERROR gives hint 42; any other code, or an answer that can't be read, gives 43. Closing
  // this box doesn't log the player out.
  ShowFailure(is_refused ? 42 : 43);
  LogInfo(is_refused ? "创建角色失败，参数错误" : "创建角色失败，未知错误");
  EndWaiting();
}

static void PacketHandlerEnterRoleRep(const EnterRoleRep* answer) {
  if (answer && answer->errcode() == EnterRoleRep::SUCCESS) {
    LogInfo("进入游戏成功");
    HandOverToScripts(true);
    Player::Self().OnLogin();
    return SDKManager::Instance().OnRoleLogin();
  }
  LogInfo(answer && answer->errcode() == EnterRoleRep::PARAM_ERROR ? "进入游戏失败，参数错误"
                                                                   : "进入游戏失败，未知错误");
  ShowNoEntry();
}

// Takes a reference, unlike the other handlers here, so MessageManager drops an unreadable answer.
// RemoveRole shows no waiting panel that would have to be closed.
static void PacketHandlerRemoveRoleRep(const RemoveRoleRep& answer) {
  if (answer.errcode() == RemoveRoleRep::SUCCESS) {
    LogInfo("删除角色成功");
    return RoleController::Instance().OnRemoveRoleResponse(answer.roleid());
  }
  LogInfo(answer.errcode() == RemoveRoleRep::PARAM_ERROR ? "删除角色失败，参数错误" : "删除角色失败，未知错误");
}

void HandleRoleAnswers() {
  MessageManager& messages = MessageManager::Instance();
  messages.Handle(Packet::LISTROLE_REP, PacketHandlerListRoleRep);
  messages.Handle(Packet::CREATEROLE_REP, PacketHandlerCreateRoleRep);
  messages.Handle(Packet::REMOVEROLE_REP, PacketHandlerRemoveRoleRep);
  messages.Handle(Packet::ENTERROLE_REP, PacketHandlerEnterRoleRep);
}

}  // namespace pelm
