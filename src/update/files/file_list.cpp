/*
 * Reads file lists from JSON, finds their files by name and writes them back. The entries keep
 * their order in a vector, and a map leads from each name to its index; Set keeps the two in step,
 * and Parse adds entries only through it. The manifest's digest is held apart, so ToText doesn't
 * write it.
 */
#include "update/files/file_list.h"

#include <algorithm>

#include "config/client/app_const.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "engine/base/service.h"
#include "engine/base/text.h"
#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/type/type.h"

namespace pelm {

using engine::Json;

/// Servers choose the names, and they become paths. The client's own files lie among them.
static bool IsContentName(std::string_view name, std::string_view manifest) {
  const auto parts = engine::Split(name, '/');
  const auto is_bad = [](std::string_view part) { return part.empty() || part == "." || part == ".."; };
  // The length is given because the zero character would otherwise end the set. "ui/shop.ormun3d"
  // passes; "../shop.ormun3d" and "ui//shop.ormun3d" don't.
  return name.find_first_of({"\\\0", 2}) == name.npos && std::ranges::none_of(parts, is_bad) &&
         !name.ends_with(engine::kUnfinished) && !name.starts_with("FileList") && !name.starts_with("client.json") &&
         parts.front() != manifest && parts.front() != std::string(manifest) + "New";
}

static int64_t SizeOf(const Json& entry) {
  const Json& size = Member(entry, "size");
  // Sizes are later compared as unsigned numbers, where a negative one would turn into a huge one.
  if (!size.is_number_integer() || size.get<int64_t>() < 0) throw engine::BadValue("the size of a file was expected");
  return size.get<int64_t>();
}

FileList FileList::Parse(std::string_view text) {
  FileList list;
  const std::string& manifest = engine::The<engine::Device>().platform;  // comes by a way of its own
  if (text.empty()) return list;
  const Json document = engine::ParseJson(text);
  for (const auto& [key, entry] : ToObject(document).items()) {
    std::string_view name = key;
    // A key may have quotes of its own inside. Two quotes alone stay as they are, so the name
    // doesn't become empty.
    if (name.size() > 2 && name.starts_with('"') && name.ends_with('"')) name = name.substr(1, name.size() - 2);
    if (name == manifest)
      list.manifest_md5_ = pelm::ToText(Member(entry, "MD5"));
    else if (IsContentName(name, manifest))
      list.Set({std::string(name), SizeOf(entry), pelm::ToText(Member(entry, "MD5"))});
    else
      DebugLog::LogErrorFormat("A file list names {0}, which can't be a content file", name);
  }
  return list;
}

std::string FileList::ToText() const {
  Json list = Json::object();
  auto& members = list.get_ref<Json::object_t&>();  // it would look for each name among all others
  for (const AssetBundleMD5& entry : entries_) {
    // Appending without a search is right because places_ lets each name occur once.
    members.emplace_back(entry.name, Json{{"name", entry.name}, {"size", entry.size}, {"MD5", entry.MD5}});
  }
  return engine::WriteJson(list, true);
}

const AssetBundleMD5* FileList::Find(const std::string& name) const {
  const auto place = places_.find(name);
  // It points into entries_, so it holds only until the next Set, which may move them.
  return place == places_.end() ? nullptr : &entries_[place->second];
}

bool FileList::Agrees(const FileList& other, const std::string& name) const {
  const AssetBundleMD5 *mine = Find(name), *theirs = other.Find(name);
  return mine && theirs && mine->MD5 == theirs->MD5;
}

void FileList::Set(AssetBundleMD5 entry) {
  // For a known name emplace changes nothing and gives the old index, so the new entry takes the
  // old one's place in the order.
  const auto [place, is_new] = places_.emplace(entry.name, entries_.size());
  if (is_new)
    entries_.push_back(std::move(entry));
  else
    entries_[place->second] = std::move(entry);
}

}  // namespace pelm
