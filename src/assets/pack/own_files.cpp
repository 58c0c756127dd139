/*
 * Keeps a table of MD5 sums for a folder of sources, and later compares the folder with it. Both
 * sides come from DigestsOf, whose paths are relative, so they still match if the folder has been
 * moved.
 */
#include "assets/pack/own_files.h"

#include <filesystem>
#include <map>

#include "config/data/json_manager.h"
#include "config/files/md5_job.h"
#include "engine/device/files.h"

namespace pelm {

namespace fs = std::filesystem;
using Digests = std::map<std::string, std::string>;

static constexpr const char* kDigestsName = "/digests.json";

static Digests DigestsOf(const std::string& folder) {
  Digests digests;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    digests[entry.path().lexically_relative(folder)] = MD5Job::Md5Sum(engine::Must(engine::ReadFile(entry.path())));
  }
  return digests;
}

void RememberOwnFiles(const std::string& files, const std::string& package) {
  engine::Must(engine::WriteFileSoon(package + kDigestsName, JsonManager::Serialize(DigestsOf(files))));
}

std::vector<std::string> ChangedOwnFiles(const std::string& files, const std::string& package) {
  const std::string text = engine::Must(engine::ReadFile(package + kDigestsName));
  // A table that can't be parsed counts as empty, and then every file is reported.
  Digests packed = JsonManager::Deserialize<Digests>(text).value_or(Digests());
  std::vector<std::string> changed;
  for (const auto& [file, digest] : DigestsOf(files)) {
    // For a file that isn't in the table, [] gives an empty text, which differs from any sum, so
    // new files are reported too.
    if (packed[file] != digest) changed.push_back(file);
  }
  return changed;
}

}  // namespace pelm
