/*
 * Makes, clears and swaps the folders of the packing tool. The mark tells whose a folder is, and
 * its content whether it is finished, so whoever fills a folder has to write the mark's text last.
 */
#include "assets/pack/own_folder.h"

#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "engine/device/files.h"

namespace pelm {

namespace fs = std::filesystem;

static void Mark(const std::string& folder) {
  // Opening the file for writing also empties it, which turns a finished folder into an unfinished
  // one.
  if (!std::ofstream(folder + kStampName)) throw std::runtime_error("can't write into " + folder);
}

void BeginFolder(const std::string& folder) {
  DeleteOwnFolder(folder);
  fs::create_directories(folder);
  Mark(folder);
}

bool IsFinished(const std::string& folder) { return !engine::ReadFile(folder + kStampName).bytes.empty(); }

void CheckOwnFolder(const std::string& folder) {
  const bool is_own = !fs::exists(folder) ||
                      (fs::is_directory(folder) && (fs::exists(folder + kStampName) || fs::is_empty(folder)));
  if (!is_own) throw std::runtime_error(folder + " is there already, and nothing that the packing tool has made");
}

void DeleteOwnFolder(const std::string& folder) {
  CheckOwnFolder(folder);
  if (!fs::exists(folder)) return;
  Mark(folder);  // what is left of it is no whole package from now on
  for (const fs::path& path : fs::directory_iterator(folder)) {
    // The mark is spared until the rest is gone: if the run ends in between, the next one still
    // knows the folder as its own.
    if (path != folder + kStampName) fs::remove_all(path);
  }
  fs::remove_all(folder);
}

void ReplaceFolder(const std::string& by, const std::string& folder) {
  // A rename can't take the place of a folder that has files in it, so the old one has to go
  // first.
  DeleteOwnFolder(folder);
  fs::rename(by, folder);
}

}  // namespace pelm
