/*
 * Plays the client by pressing buttons that are named by their path, against a local game server.
 * Construction starts the server, points the client at it, loads the launcher scene and goes on
 * past the notice from the login panel. Later steps wait through Until, which runs frames until
 * its condition holds. Press leaves the latest refusal in refusal_, so that a wait in vain can
 * tell why.
 */
#include "tests/support/played_client.h"

#include <ctime>
#include <span>

#include "config/client/client.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/base/loading_time.h"
#include "engine/scene/scene_files.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/commands.h"

namespace tests {

using engine::The;

PlayedClient::PlayedClient() {
  engine::LoadingTime::most = engine::LoadingTime::kUsual;
  UseSample();
  server = std::make_unique<GameServer>(The<engine::Folders>().package);
  pelm::PackageCustomCfgMgr::GetInst();  // the package's own settings come first
  // The address contains the server's port, so the server has to be made before.
  pelm::Client::Client_Config().FileServerUrl = "http://127.0.0.1:" + std::to_string(server->content_port) + "/";
  The<engine::SceneFiles>().Load("Scenes_Launcher");
  ExpectLoginPanel();
  Press("UI_ServerNotice2_Panel/Node_Notice/Button_Goto");
}

void PlayedClient::Until(const std::function<bool()>& condition) {
  const auto end = std::clock() + 30 * CLOCKS_PER_SEC;
  while (!condition()) {
    Frames(1, frame_time);
    // Processor time counts here. The limit is looked at after the frame, so a condition that
    // comes true only in the frame that passes the limit still throws.
    if (std::clock() > end) throw std::runtime_error("Waited in vain. " + refusal_ + Situation());
  }
}

std::string PlayedClient::Situation() const {
  std::string text = "\nThe log ends with\n";
  // A span can't give more lines than it has, hence the smaller of its size and 20.
  for (const std::string& line : std::span(info).last(std::min<size_t>(info.size(), 20))) text += line + "\n";
  return text + "There is\n" + Tell("tree");
}

void PlayedClient::Press(const std::string& button) {
  Expect(button);
  Seconds(0.3f);  // two presses at once count as one
  // An empty answer means that the press worked; after any other, the next frame is followed by
  // another try.
  Until([&] { return (refusal_ = Tell("press " + button)).empty(); });
  Frames(2);
}

std::string PlayedClient::TextOf(const std::string& path) {
  const engine::SceneObject* object = Find(path);
  return object ? object->Get<engine::Text>()->GetText() : "none";
}

std::string PlayedClient::Answer(const std::string& button) {
  Expect("UI_MessageBox_Local");
  // Read before the press, as that closes the box.
  const std::string text = TextOf("UI_MessageBox_Local/Node_Dialog/Text_Content");
  Press("UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_" + button);
  return text;
}

void PlayedClient::Choose(int number) {
  Press("ui_login_panel/Node_SwitchServer/Button_SelectServer");
  Press("Grid_Servers/" + std::to_string(number));
}

void PlayedClient::EnterAs(const std::string& name) {
  Press(kEnter);
  TakeRole(name);
}

void PlayedClient::TakeRole(const std::string& name) {
  Expect("UI_Captain_Panel");
  Tell("type UI_Captain_Panel/Paper/Name " + name);
  Press("UI_Captain_Panel/Paper/Button_Ok");
  Expect("UI_Evening_Panel/Sign");
  Frames(10);
}

}  // namespace tests
