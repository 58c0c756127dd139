#include "update/files/content_folder.h"

#include <filesystem>
#include <utility>

#include "assets/bundles/bundle_folders.h"
#include "assets/files/content_version.h"
#include "assets/files/streaming_assets_loader.h"
#include "config/client/app_const.h"
#include "config/client/package_cipher.h"
#include "config/files/md5_job.h"
#include "config/log/debug_log.h"
#include "engine/base/log.h"
#include "engine/base/main_thread.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace pelm {

namespace fs = std::filesystem;

static constexpr const char* kLater = "New";  // behind the names of files that wait

static void LogProblem(const std::string& problem) {
  if (!problem.empty()) engine::The<engine::Log>().Error(problem);
}

std::string ContentFolder::Path(const std::string& name) { return BundleFolders::Downloads() + name; }

std::string ReadPackageText(const std::string& name) {
  const PackageCipher cipher;
  const bool is_enciphered = cipher.Covers(name);
  const std::string path = BundleFolders::Package() + cipher.NameOf(name);
  if (is_enciphered) DebugLog::LogFormat("加密后{0}的文件路径:{1}", name, path);
  const std::string text = engine::IsFile(path) ? StreamingAssetsLoader::LoadString(path, false).value_or("") : "";
  return is_enciphered && !text.empty() ? cipher.Decipher(text) : text;
}

// ---- Lists.

bool ContentFolder::HasServerList() { return engine::IsFile(Path(AppConst::FilesSizeName)); }

/// The digest file may have more lines.
static std::string_view DigestIn(std::string_view file) { return engine::Trim(file.substr(0, file.find('\n'))); }

/// None if it can't be read.
static std::optional<FileList> Read(const std::string& name, std::string_view text) {
  std::optional<FileList> list;
  engine::Guard(name.c_str(), [&] { list = FileList::Parse(text); });
  return list;
}

static bool Store(const std::string& name, std::string_view bytes) {
  const std::string problem = engine::WriteFile(ContentFolder::Path(name), bytes);
  LogProblem(problem);
  return problem.empty();
}

bool ContentFolder::ReadServerList() { return Check(engine::ReadFile(Path(AppConst::FilesMD5Name)).bytes); }

bool ContentFolder::Check(std::string_view digest) {
  if (!HasServerList()) return false;
  const std::string text = engine::ReadFile(Path(AppConst::FilesSizeName)).bytes, found = MD5Job::Md5Sum(text);
  DebugLog::LogFormat("ReadAndCheckFileListMD5:[{0}]----[{1}]", DigestIn(digest), found);
  const auto list = found == DigestIn(digest) ? Read(AppConst::FilesSizeName, text) : std::nullopt;
  if (!list) return false;
  server = *list;
  server_digest_ = found;
  return true;
}

bool ContentFolder::IsServerListNew(std::string_view digest) {
  if (!Check(digest)) return true;
  if (engine::ReadFile(Path(AppConst::FilesMD5Name)).bytes != digest) Store(AppConst::FilesMD5Name, digest);
  return false;
}

bool ContentFolder::StoreServerList(std::string_view digest, std::string_view text) {
  return MD5Job::Md5Sum(text) == DigestIn(digest) && Store(AppConst::FilesSizeName, text) &&
         Store(AppConst::FilesMD5Name, digest) && Check(digest);
}

void ContentFolder::ReadOwnLists() {
  const std::string of_package = ReadPackageText(AppConst::FilesSizeName);
  package = Read("The package's file list", of_package).value_or(FileList());

  const std::string path = Path(AppConst::FilesTextVerifyName);
  const std::string of_downloads = engine::IsFile(path) ? engine::ReadFile(path).bytes : "";
  downloads = FileList();
  const FileList known = Read(path, of_downloads).value_or(FileList());
  for (const AssetBundleMD5& file : known.Entries()) {
    std::error_code error;
    if (fs::file_size(Path(file.name), error) == static_cast<uintmax_t>(file.size) && !error) downloads.Set(file);
  }
}

// ---- Downloads.

void ContentFolder::Arrived(const AssetBundleMD5& file) {
  downloads.Set(file);
  has_changed_ = true;
}

std::set<std::string> ContentFolder::FindArrived(const std::vector<std::string>& names) {
  std::vector<std::string> candidates, paths;
  std::set<std::string> arrived;
  for (const std::string& name : names) {
    const AssetBundleMD5* wanted = server.Find(name);
    std::error_code error;
    if (!wanted || fs::file_size(Path(name), error) != static_cast<uintmax_t>(wanted->size) || error) continue;
    candidates.push_back(name);
    paths.push_back(Path(name));
  }
  const std::vector<std::string> digests = MD5Job::RunMD5Job(paths);
  for (size_t i = 0; i < digests.size(); ++i) {
    const AssetBundleMD5& wanted = *server.Find(candidates[i]);
    if (digests[i] != wanted.MD5) continue;
    Arrived(wanted);
    arrived.insert(wanted.name);
  }
  return arrived;
}

void ContentFolder::SaveDownloads() {
  if (!std::exchange(has_changed_, false)) return;
  if (saving_.valid()) saving_.wait();
  saving_ = std::async(std::launch::async, [folder = Path(""), text = downloads.ToText()] {
    engine::WaitForDisk(folder);  // what the list names is believed, also after a power cut
    const std::string problem = engine::WriteFile(folder + AppConst::FilesTextVerifyName, text);
    engine::The<engine::MainThread>().Post([problem] { LogProblem(problem); });
  });
}

void ContentFolder::RemoveLeftovers() {
  std::error_code error;
  std::vector<fs::path> leftovers;
  for (fs::recursive_directory_iterator file(Path(""), error), end; !error && file != end; file.increment(error)) {
    if (file->path().extension() == engine::kUnfinished) leftovers.push_back(file->path());
  }
  for (const char* name : {kVersion, engine::The<engine::Device>().platform.c_str()}) {
    leftovers.emplace_back(Path(std::string(name) + kLater));
  }
  for (const fs::path& path : leftovers) LogProblem(engine::DeleteFile(path));
}

void ContentFolder::DeleteAll() {
  for (const std::string& name : engine::FilesIn(Path(""))) LogProblem(engine::DeleteFile(Path(name)));
}

// ---- Version and manifest.

std::optional<std::string> ContentFolder::Version() {
  const std::string path = Path(kVersion);
  return engine::IsFile(path) ? ContentVersion::In(engine::ReadFile(path).bytes) : std::nullopt;
}

bool ContentFolder::KeepForLater(const std::string& name, std::string_view bytes) {
  return Store(name + kLater, bytes);
}

void ContentFolder::TakeOver() {
  if (!engine::IsFile(Path(engine::The<engine::Device>().platform + kLater))) return;  // nothing is newer
  for (const std::string& name : {engine::The<engine::Device>().platform, std::string(kVersion)}) {
    std::error_code error;
    if (!engine::IsFile(Path(name + kLater))) continue;
    fs::rename(Path(name + kLater), Path(name), error);
    if (error) LogProblem("can't replace " + Path(name) + ": " + error.message());
  }
}

}  // namespace pelm
