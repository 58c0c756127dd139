#pragma once

#include <string>
#include <vector>

#include "framework/game_module.h"
#include "net/messages/login.pb.h"

namespace pelm {

/// The roles that the account has on the server. The first one enters the game. Without any, the scripts
/// let the player make one.
class RoleController : public GameModule {
 public:
  static RoleController& Instance();

  // ---- Questions to the server.
  void ListRole();
  void CreateRole(const std::string& nickname, int role);  // with its profession
  void RemoveRole(uint64_t id);

  // ---- And its answers.
  using RoleInfo = Packet::ListRoleRep::RoleInfo;
  void OnListRoleResponse(std::vector<RoleInfo> roles);
  void OnCreateRoleResponse(uint64_t id) { EnterRole(id); }
  void OnRemoveRoleResponse(uint64_t id);

  static void Describe(engine::TypeOf<RoleController>& type);

 private:
  void EnterRole(uint64_t id);

  std::vector<RoleInfo> roles_;
};

}  // namespace pelm
