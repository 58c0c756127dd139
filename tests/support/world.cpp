/*
 * Gives a test its own data folder, log and resources, and moves time by running engine frames.
 * The constructor sends the engine's log into three lists and lets resources be read from a map;
 * the destructor undoes this and turns the error lines that are left into failures. Between the
 * two, ExpectLogged takes out the lines that a test has provoked.
 */
#include "tests/support/world.h"

#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <limits>
#include <stdexcept>
#include <thread>

#include "config/log/debug_log.h"
#include "engine/base/loading_time.h"
#include "engine/device/device.h"
#include "engine/frame/run_frame.h"
#include "engine/scene/scene_files.h"

/// Fontconfig keeps its fonts for good, and OpenGL what its drivers share, in forms that the leak checker doesn't see.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus\nleak:libfontconfig\nleak:libgallium"; }
// Else the leak checker would list the suppressions that it has used.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
/// Else the leak checker of g++ 12 may look for a driver's thread-local values at a wrong address, and crash.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

namespace tests {

using engine::The;

World::World() {
  engine::LoadingTime::most = std::numeric_limits<double>::infinity();  // or frames would depend on the machine
  auto& folders = The<engine::Folders>();
  // The process id keeps tests apart that run at the same time in several processes. An earlier
  // process may have had the same id, so the folder is emptied first.
  folders.data = testing::TempDir() + "client-test-" + std::to_string(getpid());
  EXPECT_EQ(engine::DeleteFolder(folders.data), "");
  The<engine::Device>().browser.clear();
  pelm::DebugLog::SetEnableState(true, false);
  The<engine::Log>().SetSink([this](engine::LogLevel level, const std::string& line) {
    (level == engine::LogLevel::Error ? errors : level == engine::LogLevel::Warning ? warnings : info).push_back(line);
  });
  auto read = [this](const std::string& path) {
    auto file = files.find(path);
    return file == files.end() ? std::nullopt : std::optional(file->second);
  };
  // Lists only what lies directly in the folder: "ui/a.json" is "a.json" in "ui", while
  // "ui/b/c.json" isn't listed there. A path without a slash is in no list.
  auto list = [this](const std::string& folder) {
    std::vector<std::string> names;
    for (const auto& [path, bytes] : files) {
      size_t slash = path.rfind('/');
      if (slash != path.npos && path.substr(0, slash) == folder) names.push_back(path.substr(slash + 1));
    }
    return names;
  };
  // Both functions look into the map when they are called, so a test can add files at any time.
  resources_->AddSource({read, list});
}

// Loading is given up before the scenes are cleared, and one more frame runs while the log is
// still caught, so errors from the teardown count too. The sink refers to this object and has to
// go before it does.
World::~World() {
  The<engine::SceneFiles>().GiveUpAll();
  The<engine::Scenes>().Clear();
  Frames();
  The<engine::Log>().SetSink(nullptr);
  EXPECT_EQ(engine::DeleteFolder(The<engine::Folders>().data), "");
  for (const std::string& error : errors) ADD_FAILURE() << "in the log: " << error;
}

void World::Frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) engine::RunFrame(seconds);
}

void World::Seconds(float seconds) {
  // The margin of 1e-4 absorbs rounding: without it, a sum of frame times just short of the end
  // would cost one frame more.
  for (double end = The<engine::Clock>().UnscaledTime() + seconds; The<engine::Clock>().UnscaledTime() < end - 1e-4;) {
    Frames();
  }
}

void World::WaitUntil(const std::function<bool()>& condition) {
  // By the processor's time, as a busy machine takes longer.
  for (const auto end = std::clock() + 10 * CLOCKS_PER_SEC; !condition(); std::this_thread::yield()) {
    if (std::clock() > end) throw std::runtime_error("Waited in vain");
    Frames(1, 0);
  }
}

engine::SceneObject& World::Make(std::string name, engine::SceneObject* parent) {
  return parent ? parent->AddChild(std::move(name)) : The<engine::Scenes>().Active().Create(std::move(name));
}

// Errors are searched before warnings, and one call removes one line, so a message that is logged
// twice needs two calls.
void World::ExpectLogged(const std::string& text) {
  for (auto* lines : {&errors, &warnings}) {
    auto found = std::ranges::find_if(*lines, [&](const std::string& line) { return line.find(text) != line.npos; });
    if (found == lines->end()) continue;
    lines->erase(found);
    return;
  }
  ADD_FAILURE() << "no error or warning says \"" << text << '"';
}

}  // namespace tests
