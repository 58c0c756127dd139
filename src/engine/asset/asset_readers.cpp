/*
 * Picks a reader by the ending of a path and the wanted type, then runs it on the file. The paths
 * being read form a stack, so a file that comes up again while it is still being read ends in an
 * error instead of an endless recursion.
 */
#include "engine/asset/asset_readers.h"

#include <algorithm>
#include <stdexcept>

#include "engine/asset/data_file.h"
#include "engine/asset/template.h"

namespace engine {

AssetReaders::AssetReaders() {
  for (const char* ending : {".txt", ".json", ".bytes", ".xml", ".csv", ".lua"}) Add<DataFile>(ending, DataFile::Read);
  Add<Template>(".template.json", Template::Read);
}

std::vector<std::string> AssetReaders::Endings(const Type& wanted) const {
  std::vector<std::string> endings;
  for (const Reader& reader : readers_) {
    if (reader.type->Is(wanted)) endings.push_back(reader.ending);
  }
  return endings;
}

/// A template is JSON too, but its longer ending says more.
const AssetReaders::Reader* AssetReaders::Find(std::string_view path, const Type& wanted) const {
  const Reader* found = nullptr;
  size_t longest = 0;
  for (const Reader& reader : readers_) {
    if (!path.ends_with(reader.ending) || reader.ending.size() < longest) continue;
    // A longer ending discards what a shorter one found, even if its own type doesn't fit; then
    // the file can't be read as the wanted type. Among equal endings the first fitting reader
    // wins.
    if (reader.ending.size() > longest) found = nullptr;
    longest = reader.ending.size();
    if (!found && reader.type->Is(wanted)) found = &reader;
  }
  return found;
}

std::shared_ptr<SharedObject> AssetReaders::Read(AssetFile file, const Type& wanted) const {
  const std::string& path = file.path;
  const Reader* reader = Find(path, wanted);
  if (!reader) throw std::runtime_error(path + ": can't be read as " + wanted.Name());
  if (std::ranges::count(being_read_, path) > 0) throw std::runtime_error(path + ": refers to itself in the end");

  struct Reading {
    std::vector<std::string>& paths;
    // Runs on a throw as well, so a broken file can be tried again later.
    ~Reading() { paths.pop_back(); }
  } reading{being_read_};
  being_read_.push_back(path);

  // "ui/door.states.json" becomes "door.states.json" and then "door". Without a slash, npos + 1 is
  // 0 and the whole path is kept.
  file.name = path.substr(path.rfind('/') + 1);
  file.name.resize(file.name.size() - reader->ending.size());
  try {
    return reader->read(file);
  } catch (const std::exception& error) {
    throw std::runtime_error(path + ": " + error.what());
  }
}

}  // namespace engine
