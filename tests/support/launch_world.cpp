/*
 * Builds a package from a copy of the sample and offers it on a local web server, together with
 * the operators' files. The copied sources are what counts: Say and Publish change them on disk
 * first and then offer the results again. Run drives the client's frames while the server's
 * threads answer, and the other helpers look at the screen or at what was asked.
 */
#include "tests/support/launch_world.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "assets/pack/package_builder.h"
#include "engine/data/json.h"
#include "engine/scene/scene_files.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/commands.h"
#include "tests/support/places.h"
#include "update/files/content_folder.h"

namespace tests {

namespace fs = std::filesystem;
using engine::The;

static void Write(const std::string& path, const std::string& bytes) {
  // An ofstream makes no folders, so they have to exist first.
  fs::create_directories(fs::path(path).parent_path());
  std::ofstream(path, std::ios::binary) << bytes;
}

LaunchWorld::LaunchWorld() {
  sources = The<engine::Folders>().data + "/sources";
  package = The<engine::Folders>().package = The<engine::Folders>().data + "/package";
  fs::create_directories(sources);
  // A copy, because Say and Publish write into the sources and the sample has to stay as it is.
  fs::copy(Places::Sample(), sources, fs::copy_options::recursive);
  // The sample's own version rises with its releases.
  Write(sources + "/bundles/lua_config_client/client.json.bytes", R"({ "id": [1], "version": ["1.0.0.1"] })");
  Say("main/server_list.json", R"({"version_min": "1.0.0", "version_max": "1.0.0"})");
  // Written before the package is built from these sources. The address can't be a fixed file,
  // since the server's port is chosen when it starts.
  Write(sources + "/package/extra.json", R"({"FileServerUrl": ")" + server.Url("/") + R"("})");
  pelm::BuildPackage(sources, package);
  Offer(package + "/Android", "/main/assets/Android/");
}

LaunchWorld::~LaunchWorld() {
  while (pelm::ContentFolder::IsSaving()) std::this_thread::yield();  // into a folder that goes now
}

void LaunchWorld::Offer(const std::string& folder, const std::string& address) {
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    // A file a/b below the folder is offered at the address followed by "a/b". Offering it again
    // replaces the lasting answer, but replies set with AnswerOnce still go first.
    server.Answer(address + fs::relative(entry.path(), folder).string(), engine::ReadFile(entry.path()).bytes);
  }
}

void LaunchWorld::Say(const std::string& file, const std::string& members) {
  // The members named replace the old ones and the rest stay. If the file holds a list, only its
  // first entry changes.
  engine::Json said = engine::ParseJson(engine::ReadFile(sources + "/server/" + file).bytes);
  (said.is_array() ? said[0] : said).update(engine::ParseJson(members));
  Write(sources + "/server/" + file, engine::WriteJson(said, true));
  Offer(sources + "/server", "/");
}

std::string LaunchWorld::Publish(const std::map<std::string, std::string>& changes) {
  for (const auto& [path, bytes] : changes) Write(sources + "/bundles/" + path, bytes);
  const std::string version = pelm::PublishContent(sources, package);
  Offer(pelm::PublishedContent(package) + "/Android", "/main/assets/Android/");
  // Comes last, so that no client hears of the version before its files are on offer.
  Say("main/server_list.json", R"({"version_max": ")" + version + R"("})");
  return version;
}

void LaunchWorld::Start() { The<engine::SceneFiles>().Load("Scenes_Launcher"); }

void LaunchWorld::Run(const std::function<bool()>& until) {
  using Time = std::chrono::steady_clock;
  for (auto end = Time::now() + std::chrono::seconds(30); !until();) {
    if (Time::now() > end) throw std::runtime_error("Waited in vain");
    // Each round is 0.02 s for the client and about 1 ms of real time, hence twenty times as fast.
    // The sleep also leaves the other threads time to work.
    Frames(1, 0.02f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

void LaunchWorld::RunToLogin() {
  Run([] { return Find("ui_login_panel/Node_SwitchServer") != nullptr; });
  Frames(2);
}

std::vector<std::string> LaunchWorld::Asked() {
  const auto requests = server.Requests();
  std::vector<std::string> paths;
  // The index stays where the last call ended: after five requests it is 5, and the next call
  // starts with the sixth.
  for (; asked_ < requests.size(); ++asked_) paths.push_back(requests[asked_].path);
  return paths;
}

std::string LaunchWorld::TextOf(const std::string& path) {
  const engine::SceneObject* object = Find(path);
  return object ? object->Get<engine::Text>()->GetText() : "";
}

std::string LaunchWorld::Box() const { return TextOf("UI_MessageBox_Local/Node_Dialog/Text_Content"); }

void LaunchWorld::Press(const std::string& button) {
  Seconds(0.3f);  // clicks that follow each other too fast don't count
  // Tell gives errors back as text instead of throwing, so a press that went wrong shows up here
  // as an answer that isn't empty.
  EXPECT_EQ(Tell("press " + button), "");
  Frames(2);
}

}  // namespace tests
