#include "tools/pack/checks.h"

#include <algorithm>
#include <regex>
#include <set>
#include <stdexcept>

#include "assets/files/content_version.h"
#include "config/data/json_reading.h"
#include "config/data/version.h"
#include "config/servers/group_config.h"
#include "config/servers/package_config.h"
#include "config/servers/server_list_config.h"
#include "engine/asset/asset_readers.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/json.h"
#include "script/host/lua/runtime.h"
#include "tools/pack/sources.h"
#include "update/notice/notice_manager.h"

namespace pelm {

using engine::Json, engine::The, engine::Type;
using File = Sources::File;

namespace {

void IsScript(const File& file, Sources&) { lua::Runtime::CheckSyntax(file.bytes, "@" + file.place); }

/// "Base.Game_C" is "lua_base_64/Game_C.lua", whatever the case.
std::string ScriptOf(std::string module) {
  std::ranges::replace(module, '.', '/');
  const size_t slash = module.rfind('/');
  std::string folder = slash == module.npos ? "lua" : "lua_" + module.substr(0, slash);
  std::ranges::replace(folder, '/', '_');
  return engine::Lower(folder + "_64/" + module.substr(slash + 1) + ".lua");
}

constexpr const char* kVersionTable = "bundles/lua_config_client/client.json.bytes";

/// Operators write it by hand, and players whose client doesn't know its version are sent away.
void NamesTheVersion(const File& file, Sources&) {
  engine::ParseJson(file.bytes);
  const std::string version = ContentVersion::In(file.bytes).value_or("");
  if (AreVersionsComparable(version, version, 3)) return;
  throw std::runtime_error('"' + version + R"(" is no version; { "id": [1], "version": ["1.0.0.1"] } names one)");
}

/// What a script requires as soon as it is loaded. Inside a function it may be left out, or be asked for by a name that
/// is only known then.
void FindsItsModules(const File& file, Sources& sources) {
  static const std::regex kRequire(R"((?:^|\n)(?:local \w+ *= *)?require *\(? *["']([^"'\n]+)["'])");
  static const auto kBuiltIn = {"pb", "protobuf.c", "protobuf_c", "lpeg", "bit", "socket.core", "cjson", "cjson.safe"};
  for (std::sregex_iterator found(file.bytes.begin(), file.bytes.end(), kRequire), end; found != end; ++found) {
    const std::string module = (*found)[1], script = ScriptOf(module);
    if (std::ranges::count(kBuiltIn, module) > 0) continue;
    const auto is_it = [&](const File& other) { return engine::Lower(other.path) == script; };
    if (std::ranges::none_of(sources.All(), is_it))
      throw std::runtime_error("requires \"" + module + "\", but there is no " + script);
  }
}

/// Without its script a panel opens, but nothing on it works.
void IsRequired(const File& file, Sources& sources) {
  const size_t start = file.path.rfind('/') + 1;
  const std::string module = "Panel." + file.path.substr(start, file.path.rfind('.') - start);
  const auto names_it = [&](const File& other) {
    return other.path.ends_with(".lua") && other.bytes.find(module) != other.bytes.npos;
  };
  if (std::ranges::none_of(sources.All(), names_it)) throw std::runtime_error("no script requires \"" + module + "\"");
}

void IsAsset(const File& file, Sources& sources) { sources.Read(file); }

/// A table has a list for each column. The client reads as many rows as there are ids.
void HasEvenColumns(const File& file, Sources&) {
  const Json table = engine::ParseJson(file.bytes);
  if (!table.is_object() || !table.contains("id") || !table["id"].is_array()) return;
  for (const auto& [name, column] : table.items()) {
    if (!column.is_array() || column.size() == table["id"].size()) continue;
    throw std::runtime_error("\"" + name + "\" has " + std::to_string(column.size()) + " entries, but \"id\" " +
                             std::to_string(table["id"].size()));
  }
}

/// Of several rows with one id the client sees the last.
void HasEachIdOnce(const File& file, Sources&) {
  const Json table = engine::ParseJson(file.bytes);
  if (!table.is_object() || !table.contains("id") || !table["id"].is_array()) return;
  std::set<Json> known;
  for (const Json& id : table["id"]) {
    if (!known.insert(id).second) throw std::runtime_error("several rows have the id " + engine::WriteJson(id));
  }
}

/// Reads what operators say as clients do.
template <class Config>
void IsUnderstood(const File& file, Sources&) {
  Config config;
  if (!config.Load(file.bytes)) throw std::runtime_error("clients can't read it");  // the log says why
}

void HasVersions(const File& file, Sources&) {
  ServerListConfig list;
  if (!list.Load(file.bytes)) throw std::runtime_error("clients can't read it");
  const std::string &oldest = list.GetServerMinVersoin(), &latest = list.GetServerMaxVersoin();
  for (const auto& [name, version] : {std::pair("version_min", oldest), std::pair("version_max", latest)}) {
    if (!AreVersionsComparable(version, version, 3))
      throw std::runtime_error(std::string(name) + ": \"" + version + "\" is no version");
  }
  if (!AreVersionsInOrder(oldest, latest, 3))
    throw std::runtime_error("version_min is above version_max: nobody may play");
}

void IsReadBySomebody(const File& file, Sources&) {
  const auto can_read = [](std::string_view path) {
    return The<engine::AssetReaders>().CanRead(path, Type::Of<engine::SharedObject>());
  };
  if (can_read(file.place)) return;
  throw std::runtime_error(can_read(engine::Lower(file.place)) ? "nothing reads it until its ending is in small letters"
                                                               : "nothing reads it, and every player gets it");
}

struct Check {
  const char *folder, *ending;                       // of the files that it is for
  void (*look)(const File& file, Sources& sources);  // throws what is wrong
  bool refuses = true;                               // otherwise the game can live with it
};

/// In this order; a file that one of them refuses isn't shown to the next.
constexpr Check kChecks[] = {
    {"bundles/", ".lua", IsScript},
    {"bundles/", ".lua", FindsItsModules},
    {"bundles/lua_panel_64/", ".lua", IsRequired, false},
    {kVersionTable, "", NamesTheVersion},
    {"bundles/", "", IsReadBySomebody, false},
    {"package/resources/", "", IsReadBySomebody, false},
    {"", ".json", IsAsset},
    {"server/", "/package.json", IsUnderstood<PackageConfig>, false},
    {"server/", "/package_config.json", IsUnderstood<EnhancedPackageConfig>, false},
    {"server/", "/group.json", IsUnderstood<GroupConfig>, false},
    {"server/", "/notice.json", IsUnderstood<NoticeManager>, false},
    {"server/", "/server_list.json", HasVersions, false},
    {"bundles/lua_config_", ".json", HasEvenColumns, false},
    {"bundles/lua_config_", ".json", HasEachIdOnce, false},
};

}  // namespace

void CheckSources(const std::string& folder) {
  Sources sources(folder);
  std::string mistakes;
  if (std::ranges::count(sources.All(), kVersionTable, &File::place) == 0)
    mistakes = std::string(kVersionTable) + ": it is missing";
  for (const File& file : sources.All()) {
    for (const Check& check : kChecks) {
      if (!file.place.starts_with(check.folder) || !file.place.ends_with(check.ending)) continue;
      try {
        check.look(file, sources);
      } catch (const std::exception& error) {
        std::string text = error.what();
        if (!text.starts_with(file.place)) text = file.place + ": " + text;
        if (!check.refuses) {
          The<engine::Log>().Warning(text);
          continue;
        }
        mistakes += (mistakes.empty() ? "" : "\n") + text;
        break;
      }
    }
  }
  if (!mistakes.empty()) throw std::runtime_error(mistakes);
}

}  // namespace pelm
