/*
 * Starts the client and runs its frames until it is told to quit. main reads the options, sets
 * folders and screen, registers the client's types, opens what devices there are and loads the
 * first scene; RunFrames then does the rest. A window or sound card that can't be opened only
 * costs a warning, while other exceptions end the program with a message and code 1.
 */
#include <sys/stat.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <memory>
#include <stdexcept>
#include <thread>

#include "app/options.h"
#include "app/package_look.h"
#include "config/log/debug_log.h"
#include "engine/audio/sound_card.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/control/control_channel.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/draw/painter.h"
#include "engine/draw/window.h"
#include "engine/frame/run_frame.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_files.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvases.h"
#include "game/register.h"
#include "sdk/local_account_service.h"

using engine::The;

// The signal handler does nothing but set this, as little else is allowed there. RunFrames reads
// it once a frame.
static volatile std::sig_atomic_t was_asked_to_end = 0;

/// Null where there is no display: everything else works without one too.
static std::unique_ptr<engine::Window> OpenWindow(const pelm::Options& options) {
  try {
    auto& screen = The<engine::Screen>();
    // A size given in the options is kept as it is; otherwise it is fitted to the room there is.
    const engine::Vector2 size = options.width ? screen.Size() : engine::Window::WithRoomFor(screen.Size());
    screen.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    return std::make_unique<engine::Window>(pelm::ReadPackageLook(), options.painter);
  } catch (const std::exception& error) {
    The<engine::Log>().Warning(std::string("Running without a window: ") + error.what());
    return nullptr;
  }
}

static std::unique_ptr<engine::SoundCard> OpenSoundCard() {
  try {
    return std::make_unique<engine::SoundCard>();
  } catch (const std::exception& error) {
    The<engine::Log>().Warning(std::string("Running without sound: ") + error.what());
    return nullptr;
  }
}

/// Until there is something to look at, frames follow each other without a pause. That ends soon, whatever happens.
static bool IsBlack(std::chrono::steady_clock::duration passed) {
  constexpr std::chrono::seconds kMost(5);
  // Black means no active camera and no canvas, for at most five seconds from the start.
  return passed < kMost && engine::Camera::AllActive().empty() && The<engine::Canvases>().BackToFront().empty();
}

static void RunFrames() {
  using Clock = std::chrono::steady_clock;
  constexpr int kFrameRateOfAPause = 10;
  auto& loop = The<engine::FrameLoop>();
  const Clock::time_point start = Clock::now();
  Clock::time_point last = start;
  bool is_starting = true;
  while (!loop.HasQuit()) {
    // The lower limit of 1 avoids a division by zero when the quality settings hold no usable
    // rate. While paused, a frame lasts a tenth of a second.
    const int frame_rate = loop.IsPaused() ? kFrameRateOfAPause : std::max(The<engine::Quality>().frame_rate, 1);
    auto length = std::chrono::duration<double>(1.0 / frame_rate);
    // Once false it stays false, so a later moment without cameras, as between scenes, doesn't
    // bring back frames without a pause.
    is_starting = is_starting && IsBlack(last - start);
    // Counts from the start of the last frame, so the time spent on it is part of its length. If
    // it took longer than that, there is no wait.
    if (!is_starting) std::this_thread::sleep_until(last + std::chrono::duration_cast<Clock::duration>(length));
    // The frame below still runs after this, and the loop ends at its next check.
    if (was_asked_to_end) loop.Quit();
    // Taken after the wait, so that the time passed to the frame includes it.
    Clock::time_point now = Clock::now();
    engine::RunFrame(std::chrono::duration<float>(now - last).count());
    last = now;
  }
}

// The try covers the whole body, so errors in the options or in a missing folder end up in the
// handler below too.
int main(int count, char** words) try {
  pelm::Options options = pelm::Options::Read(count, words);
  if (options.help) return std::fputs(pelm::Options::kHelp, stdout), 0;
  umask(077);  // what the client keeps is nobody else's business
  for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { was_asked_to_end = 1; });
  std::signal(SIGTTIN, SIG_IGN);  // in a shell's background it goes on without its input

  auto& folders = The<engine::Folders>();
  if (options.package) folders.package = *options.package;
  if (options.data) folders.data = *options.data;
  if (folders.data.empty())
    throw std::runtime_error("You have no home folder. Say where the client may keep its files: --data FOLDER");
  pelm::DebugLog::SwitchOn();
  // A width of 0 means that no size was given, and the screen keeps its own.
  if (options.width) The<engine::Screen>().Resize(options.width, options.height);
  pelm::RegisterClient();
  options.ChooseServers();
  // Null if another kind of account service is in use; the account option then has no effect here.
  if (auto* local = dynamic_cast<pelm::LocalAccountService*>(&The<pelm::AccountService>()))
    local->account = options.account;
  The<engine::Fonts>();    // begins to read them
  The<engine::Painter>();  // listens to the frames before the window does, which shows what it has painted

  auto& control = The<engine::ControlChannel>();
  control.Listen();
  if (!options.script.empty()) control.Play(options.script);
  // Destroyed in reverse order when main ends, the sound card before the window. Without a head
  // neither is opened, and the frames run all the same.
  std::unique_ptr<engine::Window> window = options.headless ? nullptr : OpenWindow(options);
  std::unique_ptr<engine::SoundCard> sound_card = options.headless ? nullptr : OpenSoundCard();
  The<engine::SceneFiles>().Load("Scenes_Launcher");
  RunFrames();
  // Lets whoever started the client with a script see from the exit code whether it failed.
  return control.HasFailed() ? 1 : 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
