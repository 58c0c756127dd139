/*
 * Sends the requests about roles and acts on the answers that the packet handlers pass in.
 * ListRole leads to OnListRoleResponse, which enters the first role or, without one, lets the
 * scripts take over; a newly created role is entered at once. Requests go out with retrans set, so
 * Net keeps them over a dropped connection. roles_ holds the ids of the last list, less those
 * removed since.
 */
#include "login/role_controller.h"

#include <algorithm>

#include "config/log/log_info.h"
#include "engine/type/type_of.h"
#include "login/answers.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/net.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "state/player.h"

namespace pelm {

RoleController& RoleController::Instance() {
  static const auto instance = std::make_shared<RoleController>();
  return *instance;
}

void RoleController::ListRole() {
  LogInfo("列举角色列表...");
  UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NETCONNECTING);
  Net::Instance().Send(Packet::LISTROLE_REQ, Packet::ListRoleReq(), true);
}

void RoleController::CreateRole(const std::string& nickname, int role) {
  LogInfo("创建角色{0}...", nickname);
  UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NETCONNECTING, 0);
  Packet::CreateRoleReq request;
  request.set_nickname(nickname);
  request.set_role(role);
  Net::Instance().Send(Packet::CREATEROLE_REQ, request, true);
}

void RoleController::RemoveRole(uint64_t id) {
  LogInfo("删除角色{0}...", id);
  Packet::RemoveRoleReq request;
  request.set_roleid(id);
  Net::Instance().Send(Packet::REMOVEROLE_REQ, request, true);
}

void RoleController::EnterRole(uint64_t id) {
  // Set before the request goes out, so that Player has its id when the answer leads to OnLogin.
  Player::Self().Id = id;
  LogInfo("登陆角色{0}...", id);
  Packet::EnterRoleReq request;
  request.set_roleid(id);
  Net::Instance().Send(Packet::ENTERROLE_REQ, request, true);
}

void RoleController::OnListRoleResponse(std::vector<uint64_t> roles) {
  // Replaces the former list. With ids 7 and 9, role 7 is entered; with none, the panel is hidden
  // before the scripts start.
  roles_ = std::move(roles);
  if (!roles_.empty()) return EnterRole(roles_.front());  // the display for waiting stays
  UI_Waiting_Panel_Manager::GetInstance().HideUI(FloatType::NETCONNECTING);
  HandOverToScripts(false);
}

void RoleController::OnRemoveRoleResponse(uint64_t id) {
  const auto role = std::ranges::find(roles_, id);
  if (role != roles_.end()) roles_.erase(role);
}

// EnterRole isn't offered to scripts; they get to it through the list and create responses.
void RoleController::Describe(engine::TypeOf<RoleController>& type) {
  type.ForScripts()
      .Base<GameModule>()
      .StaticProperty("Instance", &RoleController::Instance)
      .Method<&RoleController::ListRole>()
      .Method<&RoleController::CreateRole>()
      .Method<&RoleController::RemoveRole>()
      .Method<&RoleController::OnListRoleResponse>()
      .Method<&RoleController::OnCreateRoleResponse>()
      .Method<&RoleController::OnRemoveRoleResponse>();
}

}  // namespace pelm
