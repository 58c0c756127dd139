#pragma once

#include <string>
#include <vector>

#include "engine/type/ref.h"
#include "login/panel/server_choice.h"

namespace engine {
class Button;
class Image;
class SceneObject;
class Text;
}  // namespace engine

namespace pelm {

class LoginPanelControls;

/// Shows the servers on the login panel: the chosen one, and all that the player can choose.
class LoginServerList {
 public:
  explicit LoginServerList(LoginPanelControls& panel) : panel_(panel) {}

  /// Call it once. The server of the last visit is chosen at first. Returns false if there is no server.
  bool Build(const std::vector<ServerChoice::Server>& all);

  void Display();       // the servers of the option that is switched on
  void Choose(int id);  // does nothing if there is no such server
  const ServerChoice::Server* Chosen() const { return servers_.Chosen(); }

 private:
  void BuildOptions();
  void BuildRoleServers();
  void ShowLastServer();
  void ShowMyServers();
  void ShowGroup(int group);
  void FillHead(const ServerChoice::Server& server, bool is_highlighted);
  void FillMain(const ServerChoice::Server& server);

  LoginPanelControls& panel_;
  ServerChoice servers_;
  std::vector<engine::Ref<engine::SceneObject>> items_;  // of a group
};

}  // namespace pelm
