/*
 * Starts the real client as a process of its own, kills it at random moments and looks at the
 * files it leaves. The fixture publishes crates with random contents and remembers the digests of
 * the present version and of former ones. After some kills the folder is compared with these
 * digests and the server's requests with the files that were whole before. At last a client runs
 * undisturbed and has to complete the folder without leftovers.
 */
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <set>
#include <thread>

#include "assets/pack/package_builder.h"
#include "config/files/md5_job.h"
#include "engine/base/random.h"
#include "tests/support/launch_world.h"
#include "tests/support/places.h"

extern char** environ;

namespace {

namespace fs = std::filesystem;

/// The client itself, which ends at any moment, while versions of many files follow each other on the server.
class KilledClient : public tests::LaunchWorld {
 protected:
  static constexpr int kCrates = 100;

  KilledClient() {
    Fill();
    std::ofstream(sources + "/package/PkgCustomCfg.json") << R"({"splashShowTime": 0})";
    pelm::BuildPackage(sources, package);
    PublishCrates();
  }

  /// All crates hold something new.
  void Fill() {
    for (int i = 0; i < kCrates; ++i) {
      const std::string folder = sources + "/bundles/crate_" + std::to_string(i);
      fs::create_directories(folder);
      std::ofstream file(folder + "/cargo.txt");
      // Counting down to zero inclusive writes at least one number, so even a draw of 0 leaves no
      // crate empty.
      for (int word = engine::The<engine::Random>().Whole(0, 5000); word >= 0; --word)
        file << engine::The<engine::Random>().Whole(0, 1 << 30);
    }
  }
  void PublishCrates() {
    Fill();
    Publish({});
    // Only the present digests are forgotten. The published ones pile up over the versions,
    // because a killed client may still hold files of an older one.
    latest_.clear();
    for (const auto& file : fs::directory_iterator(pelm::PublishedContent(package) + "/Android")) {
      const std::string name = file.path().filename();
      published_.insert(latest_[name] = Digest(file.path()));
    }
  }
  static std::string Digest(const std::string& path) { return pelm::MD5Job::Md5Sum(engine::ReadFile(path).bytes); }

  pid_t StartClient(const char* script) {
    const std::string program = tests::Places::Program("pelm");
    // The list has to end with a null pointer, by which the new process finds its end.
    const char* words[] = {program.c_str(), "--headless", "--package", package.c_str(), "--data",
                           data_.c_str(),  "--script",   script,      nullptr};
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // Input and both outputs lead nowhere, so the client neither waits for the terminal nor writes
    // between the test's lines.
    for (const int file : {0, 1, 2}) posix_spawn_file_actions_addopen(&files, file, "/dev/null", O_RDWR, 0);
    pid_t process = 0;
    EXPECT_EQ(posix_spawn(&process, program.c_str(), &files, nullptr, const_cast<char**>(words), environ), 0);
    posix_spawn_file_actions_destroy(&files);
    return process;
  }

  static void Sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

  /// The files that are as the server has them. Every other one must have been so once.
  std::set<std::string> WholeFiles() {
    std::set<std::string> whole;
    std::error_code error;
    // Before the first download the folder may not exist. With the error code this gives an empty
    // set instead of an exception.
    for (const auto& file : fs::directory_iterator(folder_, error)) {
      const std::string name = file.path().filename();
      if (!name.ends_with(".ormun3d")) continue;
      const std::string digest = Digest(file.path());
      EXPECT_TRUE(published_.contains(digest)) << name << " was never so";
      // A name the server no longer has gets an empty entry here, which equals no digest, so the
      // file doesn't count as whole.
      if (digest == latest_[name]) whole.insert(name);
    }
    return whole;
  }

  // Members are set after the base class is complete and before the constructor's body, which
  // already fills the maps below.
  const std::string data_ = engine::The<engine::Folders>().data + "/player";
  const std::string folder_ = data_ + "/pelmprj/assets/Android";
  std::map<std::string, std::string> latest_;  // digests by names
  std::set<std::string> published_;
};

TEST_F(KilledClient, HasOnlyWholeFilesAndDownloadsNoneTwice) {
  int versions = 1;
  for (int kill = 0; kill < 8; ++kill) {
    const std::set<std::string> whole = WholeFiles();
    // Nothing is left to interrupt, so this round publishes a new version and starts no client. It
    // still counts as one of the eight.
    if (whole.size() >= kCrates) {
      PublishCrates();
      ++versions;
      continue;
    }
    // The server keeps the requests of former rounds, so only those from this index on belong to
    // the new client.
    const size_t asked = server.Requests().size();
    const pid_t client = StartClient("/dev/null");
    const auto is_downloading = [&] { return server.Requests().size() > asked + 15; };
    // Rounds 0 and 4 skip this wait and kill the client within about 200 milliseconds of its
    // start. The others wait for more than 15 requests, but for 1000 steps of 10 milliseconds at
    // most.
    for (int wait = 0; kill % 4 != 0 && !is_downloading() && wait < 1000; ++wait) Sleep(10);
    Sleep(engine::The<engine::Random>().Whole(0, 200));
    ::kill(client, SIGKILL);
    // Once the process is reaped it can write and ask for nothing more, so the requests and files
    // hold still.
    waitpid(client, nullptr, 0);
    const auto requests = server.Requests();
    for (size_t i = asked; i < requests.size(); ++i) {
      const std::string name = fs::path(requests[i].path).filename();
      EXPECT_FALSE(name.starts_with("crate_") && whole.contains(name)) << name << " was there";
    }
  }
  RecordProperty("versions", versions);

  const std::string script = data_ + ".txt";
  std::ofstream(script) << "expect ui_login_panel\nquit\n";
  int result = 0;
  // The child gets this process's environment, so the variable has to be set before the start.
  setenv("ASAN_OPTIONS", "detect_leaks=0", 1);
  waitpid(StartClient(script.c_str()), &result, 0);
  EXPECT_EQ(result, 0);
  EXPECT_GE(WholeFiles().size(), kCrates);
  for (const auto& file : fs::directory_iterator(folder_)) {
    const std::string name = file.path().filename();
    EXPECT_FALSE(name.ends_with("New") || name.ends_with(engine::kUnfinished)) << name;
  }
}

}  // namespace
