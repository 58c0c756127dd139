#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/game_module.h"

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
  void OnListRoleResponse(std::vector<uint64_t> roles);  // by their ids
  void OnCreateRoleResponse(uint64_t id) { EnterRole(id); }
  void OnRemoveRoleResponse(uint64_t id);

  static void Describe(engine::TypeOf<RoleController>& type);

 private:
  void EnterRole(uint64_t id);

  std::vector<uint64_t> roles_;
};

}  // namespace pelm
