// An update of 2,000 files over the loopback address, until the game can start. It may take about twice as long as curl
// needs for the same files, all at once: the client first asks what is new, checks every digest, and stores what it has
// to know of the files. What a power cut could still take is written to the disk afterwards, beside the game.

#include <benchmark/benchmark.h>

#include <httplib.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "assets/bundles/bundle_folders.h"
#include "assets/pack/package_builder.h"
#include "bench/bound.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/frame/run_frame.h"
#include "engine/routine/routine.h"
#include "game/register.h"
#include "update/content_update.h"
#include "update/files/content_folder.h"

namespace {

namespace fs = std::filesystem;
using engine::The;

constexpr int kCrates = 2000;

/// The list of what has been downloaded is written beside the game.
void WaitForDisk() {
  while (pelm::ContentFolder::IsSaving()) std::this_thread::yield();
}

/// A package, and a server that has 2,000 bundles more than it.
class Harbour {
 public:
  Harbour() {
    pelm::RegisterClient();
    The<engine::Log>().SetSink([](engine::LogLevel, const std::string&) {});
    The<engine::Folders>().data = folder_;
    The<engine::Folders>().package = folder_ + "/package";
    const std::string sources = folder_ + "/sources";
    fs::create_directories(folder_);
    fs::copy(SAMPLE_FOLDER, sources, fs::copy_options::recursive);
    pelm::BuildPackage(sources, folder_ + "/package");
    for (int i = 0; i < kCrates; ++i) {
      const std::string crate = sources + "/bundles/crate_" + std::to_string(i);
      fs::create_directories(crate);
      std::ofstream file(crate + "/cargo.txt");
      for (int word = The<engine::Random>().Whole(500, 9000); word > 0; --word)
        file << The<engine::Random>().Whole(0, 1 << 30);
    }
    pelm::PublishContent(sources, folder_ + "/package");
    server_.set_mount_point("/", published);
    server_.new_task_queue = [] { return new httplib::ThreadPool(64); };
    server_.set_keep_alive_max_count(SIZE_MAX);
    server_.set_tcp_nodelay(true);
    int door = -1;
    server_.set_socket_options([&](int socket) { door = socket; });
    port_ = server_.bind_to_any_port("127.0.0.1");
    listen(door, 64);  // otherwise 5 may wait there, and the others try again after whole seconds
    thread_ = std::thread([this] { server_.listen_after_bind(); });
  }
  ~Harbour() {
    server_.stop();
    thread_.join();
    WaitForDisk();
    fs::remove_all(folder_);
  }
  std::string Url() const { return "http://127.0.0.1:" + std::to_string(port_); }

 private:
  const std::string folder_ = fs::temp_directory_path() / ("bench-update-" + std::to_string(getpid()));
  httplib::Server server_;
  int port_ = 0;
  std::thread thread_;

 public:
  const std::string published = pelm::PublishedContent(folder_ + "/package");
};

Harbour& TheHarbour() {
  static Harbour harbour;
  return harbour;
}

void CurlInParallel(benchmark::State& state) {
  const Harbour& harbour = TheHarbour();
  const std::string folder = pelm::BundleFolders::Downloads(), list = The<engine::Folders>().data + "/urls";
  std::ofstream file(list);
  for (int i = 0; i < kCrates; ++i) {
    const std::string name = "crate_" + std::to_string(i) + ".ormun3d";
    file << "url=" << harbour.Url() << "/Android/" << name << "\noutput=" << folder << name << "\n";
  }
  file.close();
  for (auto _ : state) {
    state.PauseTiming();
    fs::remove_all(folder);
    fs::create_directories(folder);
    state.ResumeTiming();
    if (std::system(("curl --parallel --config " + list + " 2> /dev/null").c_str()) != 0)
      state.SkipWithError("curl failed");
  }
}
BENCHMARK(CurlInParallel)->UseRealTime()->Unit(benchmark::kMillisecond);

engine::Routine Update(pelm::ContentUpdate& update) {
  co_await update.InitClientVersion();
  co_await update.TryDownloadClientVersionFile();
  co_await update.BringUpToDate();
  update.Finish();
}

void UpdatingTheClient(benchmark::State& state) {
  using Time = std::chrono::steady_clock;
  const auto servers = std::make_shared<pelm::HttpDownloader>(std::vector{TheHarbour().Url()});
  std::optional<pelm::ContentUpdate> update;
  for (auto _ : state) {
    state.PauseTiming();
    update.reset();
    WaitForDisk();
    fs::remove_all(pelm::BundleFolders::Downloads());
    update.emplace().server = {servers, ""};
    state.ResumeTiming();
    const auto run = The<engine::Routines>().Start(Update(*update));
    for (auto next = Time::now(); !run.IsDone(); std::this_thread::sleep_until(next)) {
      engine::RunFrame(1 / 60.0f);
      next += std::chrono::microseconds(16667);
    }
    if (!engine::IsFile(pelm::BundleFolders::Downloads() + "crate_7.ormun3d")) state.SkipWithError("a file is missing");
  }
}
BENCHMARK(UpdatingTheClient)->UseRealTime()->Unit(benchmark::kMillisecond);

const bench::Bound kUpdatingTheClient("UpdatingTheClient", 2.4, "CurlInParallel");  // 2.1 on some machines

}  // namespace
