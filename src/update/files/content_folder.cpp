/*
 * Keeps downloaded content on disk together with three lists: what the server has, what the
 * package has, and which downloads are whole. Long reading is done by a Later on copies; the
 * routine waits for it and only then changes the members. RemoveLeftovers has to run before
 * ReadFileListJsonVerify, which would otherwise read a list in doubt, and before KeepForLater,
 * whose files it deletes. SaveDownloads writes the list of downloads on a thread of its own, and
 * RefreshDPathManifestFileAndClientJson comes last, when all content is there.
 */
#include "update/files/content_folder.h"

#include <filesystem>
#include <future>
#include <utility>

#include "assets/bundles/bundle_folders.h"
#include "assets/files/content_version.h"
#include "assets/files/streaming_assets_loader.h"
#include "config/client/app_const.h"
#include "config/client/package_cipher.h"
#include "config/files/md5_job.h"
#include "config/log/debug_log.h"
#include "engine/base/later.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"

namespace pelm {

namespace fs = std::filesystem;

// "client.json" waits as "client.jsonNew". FileList refuses content files with such names, so none
// can take their place.
static constexpr const char* kLater = "New";  // behind the names of files that wait

static void LogProblem(const std::string& problem) {
  if (!problem.empty()) engine::The<engine::Log>().Error(problem);
}

std::string ContentFolder::Path(const std::string& name) { return BundleFolders::Downloads() + name; }

bool ContentFolder::SaveBytesToFile(const std::string& name, std::string_view bytes) {
  const std::string problem = engine::WriteFile(Path(name), bytes);
  LogProblem(problem);
  return problem.empty();
}

std::string ReadPackageText(const std::string& name) {
  const PackageCipher cipher;
  const bool is_enciphered = cipher.Covers(name);
  const std::string path = BundleFolders::Package() + cipher.NameOf(name);
  if (is_enciphered) DebugLog::LogFormat("加密后{0}的文件路径:{1}", name, path);
  const std::string text = engine::IsFile(path) ? StreamingAssetsLoader::LoadString(path, false).value_or("") : "";
  return is_enciphered && !text.empty() ? cipher.Decipher(text) : text;
}

// ---- Lists. Whatever is called by a Later may outlive the folder, and has copies of all that it needs.

bool ContentFolder::ExistsDPathFileList() { return engine::IsFile(Path(AppConst::FilesSizeName)); }

/// The digest file may have more lines.
static std::string DigestIn(std::string_view file) {
  // Without a line break, find gives npos and substr takes the whole text.
  return std::string(engine::Trim(file.substr(0, file.find('\n'))));
}

static std::optional<FileList> ReadFileListJson(const std::string& name, std::string_view text) {
  std::optional<FileList> list;
  engine::Guard(name.c_str(), [&] { list = FileList::Parse(text); });
  return list;
}

static std::optional<FileList> CheckList(const std::string& digest, std::string_view list) {
  const std::string found = MD5Job::Md5Sum(list);
  DebugLog::LogFormat("ReadAndCheckFileListMD5:[{0}]----[{1}]", DigestIn(digest), found);
  return found == DigestIn(digest) ? ReadFileListJson(AppConst::FilesSizeName, list) : std::nullopt;
}

/// False if there is none.
bool ContentFolder::TakeFileList(std::optional<FileList>& list, const std::string& digest) {
  // The former list stays then: StoreFileList leaves it in use, while ReadAndCheckFileListMD5 has
  // cleared it beforehand.
  if (!list) return false;
  server = std::move(*list);
  server_digest_ = DigestIn(digest);
  return true;
}

engine::RoutineOf<bool> ContentFolder::ReadAndCheckFileListMD5(std::string digest) {
  // Cleared first: until the check succeeds, an empty ServerDigest says that the list isn't known.
  server = {};
  server_digest_.clear();
  if (!ExistsDPathFileList()) co_return false;
  engine::Later<std::optional<FileList>> list([digest] {
    auto kept = CheckList(digest, engine::ReadFile(Path(AppConst::FilesSizeName)).bytes);
    // The list can fit although another digest is kept, as when a run ended between the two writes
    // of StoreFileList. Then only the digest is written.
    const bool is_known = engine::ReadFile(Path(AppConst::FilesMD5Name)).bytes == digest;
    if (kept && !is_known) SaveBytesToFile(AppConst::FilesMD5Name, digest);
    return kept;
  });
  co_await engine::Until([&] { return list.IsThere(); });
  co_return TakeFileList(list.Get(), digest);
}

engine::RoutineOf<bool> ContentFolder::StoreFileList(std::string digest, std::string text) {
  engine::Later<std::optional<FileList>> list([digest, text] {
    auto fresh = CheckList(digest, text);
    // The digest is written only after the list is stored, and the list counts only if both are.
    const bool is_stored =
        fresh && SaveBytesToFile(AppConst::FilesSizeName, text) && SaveBytesToFile(AppConst::FilesMD5Name, digest);
    return is_stored ? std::move(fresh) : std::nullopt;
  });
  co_await engine::Until([&] { return list.IsThere(); });
  co_return TakeFileList(list.Get(), digest);
}

static bool HasSize(const AssetBundleMD5& file) {
  std::error_code error;
  // On an error file_size gives the highest uintmax_t, so the error is looked at as well.
  return fs::file_size(ContentFolder::Path(file.name), error) == static_cast<uintmax_t>(file.size) && !error;
}

static FileList ReadDownloads() {
  const std::string path = ContentFolder::Path(AppConst::FilesTextVerifyName);
  const std::string text = engine::IsFile(path) ? engine::ReadFile(path).bytes : "";
  const FileList known = ReadFileListJson(path, text).value_or(FileList());
  FileList downloads;
  for (const AssetBundleMD5& file : known.Entries()) {
    // Only sizes are compared, without reading the files. One listed with 1234 bytes that has 1000
    // on disk is left out and so counts as missing.
    if (HasSize(file)) downloads.Set(file);
  }
  return downloads;
}

static FileList ReadPackageList() {
  FileList list;
  engine::Guard("The package's file list", [&] { list = FileList::Parse(ReadPackageText(AppConst::FilesSizeName)); });
  return list;
}

engine::Routine ContentFolder::ReadFileListJsonVerify() {
  engine::Later<FileList> of_package(&ReadPackageList), of_downloads(&ReadDownloads);
  co_await engine::Until([&] { return of_package.IsThere() && of_downloads.IsThere(); });
  package = std::move(of_package.Get());
  downloads = std::move(of_downloads.Get());
}

// ---- Downloads.

void ContentFolder::AddToFileTxtVerify(const AssetBundleMD5& file) {
  downloads.Set(file);
  has_changed_ = true;
}

static std::set<std::string> FindWhole(const std::vector<AssetBundleMD5>& files) {
  std::set<std::string> whole;
  for (const AssetBundleMD5& file : files) {
    if (!HasSize(file)) continue;
    // There is a guard for each file: one that can't be read isn't whole, and the rest are still
    // looked at.
    engine::Guard("A downloaded file", [&] {
      if (MD5Job::GenerateFileMD5(ContentFolder::Path(file.name)) == file.MD5) whole.insert(file.name);
    });
  }
  return whole;
}

engine::RoutineOf<std::vector<AssetBundleMD5>> ContentFolder::FindArrived(std::vector<AssetBundleMD5> wanted) {
  engine::Later<std::set<std::string>> whole([wanted] { return FindWhole(wanted); });
  co_await engine::Until([&] { return whole.IsThere(); });
  std::vector<AssetBundleMD5> others;
  for (const AssetBundleMD5& file : wanted) {
    if (whole.Get().contains(file.name))
      AddToFileTxtVerify(file);
    else
      others.push_back(file);
  }
  co_return others;
}

/// Tells when the latest list of downloads is saved. It is never destroyed, not even at the end of the program: that
/// would wait for the disk.
static std::future<void>& saving = *new std::future<void>;

void ContentFolder::SaveDownloads() {
  if (!std::exchange(has_changed_, false)) return;
  // A future from std::async waits in its destructor until its thread is done. Moved into the next
  // thread, the former one holds up that thread and not the caller, and lists are written in the
  // order of the calls. The list is a copy, so downloads may change meanwhile.
  saving = std::async(std::launch::async, [former = std::move(saving), list = downloads]() mutable {
    former = {};                                     // waits until the list before this one is saved
    const FileList saved = std::exchange(list, {});  // or `saving` would keep it in memory
    engine::WaitForDisk(Path(""));                   // what the list names is believed, also after a power cut
    SaveBytesToFile(AppConst::FilesTextVerifyName, saved.ToText());
  });
}

bool ContentFolder::IsSaving() {
  // Before the first save there is no future to ask. The latest is enough, as it waits for those
  // before it.
  return saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void ContentFolder::RemoveLeftovers() {
  if (engine::The<engine::Preferences>().Has(BundleFolders::kDoubt)) {
    LogProblem(engine::DeleteFile(Path(AppConst::FilesTextVerifyName)));
    // Deleted after the list: if the run ends in between, the next one still finds the doubt.
    engine::The<engine::Preferences>().Delete(BundleFolders::kDoubt);
  }
  std::error_code error;
  // Collected first: whether a walk notices files deleted under way is unspecified.
  std::vector<fs::path> leftovers;
  for (fs::recursive_directory_iterator file(Path(""), error), end; !error && file != end; file.increment(error)) {
    if (file->path().extension() == engine::kUnfinished) leftovers.push_back(file->path());
  }
  // What still waits is from a run that didn't finish, and must not be taken over with this run's
  // files.
  for (const char* name : {kVersion, engine::The<engine::Device>().platform.c_str()}) {
    leftovers.emplace_back(Path(std::string(name) + kLater));
  }
  for (const fs::path& path : leftovers) LogProblem(engine::DeleteFile(path));
}

// Only the disk changes. The lists in memory still name the files until they are read again.
void ContentFolder::DeleteAll() {
  for (const std::string& name : engine::FilesIn(Path(""))) LogProblem(engine::DeleteFile(Path(name)));
}

// ---- Version and manifest.

std::optional<std::string> ContentFolder::LoadVersionFileFromCacheJsonFile() {
  const std::string path = Path(kVersion);
  return engine::IsFile(path) ? ContentVersion::In(engine::ReadFile(path).bytes) : std::nullopt;
}

bool ContentFolder::KeepForLater(const std::string& name, std::string_view bytes) {
  return SaveBytesToFile(name + kLater, bytes);
}

void ContentFolder::RefreshDPathManifestFileAndClientJson() {
  for (const std::string& name : {engine::The<engine::Device>().platform, std::string(kVersion)}) {
    std::error_code error;
    if (!engine::IsFile(Path(name + kLater))) continue;
    fs::rename(Path(name + kLater), Path(name), error);
    // The old version stays with the old manifest: then the next start updates again.
    if (error) return LogProblem("can't replace " + Path(name) + ": " + error.message());
  }
}

}  // namespace pelm
