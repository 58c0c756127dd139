/*
 * Builds packages from a folder of sources, and publishes newer content beside a package.
 * BuildPackage compares the stamp of the sources with the one in the target; if they differ, it
 * fills a folder beside the target, writes the stamp there last and then swaps it in, so a run
 * that fails while packing leaves the old package in place. PublishContent packs only the bundles,
 * under a raised version that it first writes into the sources. It takes the package's new stamp
 * after that, so its own change doesn't make the package look out of date.
 */
#include "assets/pack/package_builder.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "assets/files/content_version.h"
#include "assets/pack/bundle_sources.h"
#include "assets/pack/ground_maps.h"
#include "assets/pack/own_folder.h"
#include "assets/pack/package_writer.h"
#include "config/cipher/des_helper.h"
#include "config/client/app_const.h"
#include "config/data/json_reading.h"
#include "config/data/version.h"
#include "config/servers/content_addresses.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/data/json.h"
#include "engine/device/files.h"

namespace pelm {

namespace fs = std::filesystem;
using engine::Json;
using engine::Must;
using engine::ReadFile;
using engine::WriteFileSoon;

namespace {

/// Changes whenever a source changes, or the program that packs them.
std::string StampOf(const std::string& source, PackageForm form) {
  std::vector<std::string> lines;
  const auto add = [&](const fs::path& path) {
    // Path, size and time of the last change stand for the content, which isn't read.
    lines.push_back(path.string() + " " + std::to_string(fs::file_size(path)) + " " +
                    std::to_string(fs::last_write_time(path).time_since_epoch().count()) + "\n");
  };
  for (const auto& entry : fs::recursive_directory_iterator(source)) {
    if (entry.is_regular_file()) add(entry.path());
  }
  add(fs::read_symlink("/proc/self/exe"));
  // A directory is listed in no certain order; sorted, the same sources give the same stamp.
  std::ranges::sort(lines);
  // With the form in it, a package of another form counts as out of date, even if no source has
  // changed.
  std::string stamp = std::to_string(static_cast<int>(form)) + "\n";
  for (const std::string& line : lines) stamp += line;
  return stamp;
}

void MakeKeys(Json& config) {
  // One byte is all that XOR uses, and the lowest bit keeps it from being 0, which would change
  // nothing: 0x1234 gives 0x34 and then 0x35.
  config["XORKey"] = (DESHelper::GetRandomSeed() & 0xFF) | 1;
  config["DESKey"] = DESHelper::GetEncryptorKey();
  config["FileDESEncryptorKey"] = DESHelper::GetEncryptorKey();
  config["FileDESEncryptorIV"] = DESHelper::GetEncryptorIV();
  for (const char* name : {"encryptFileListName", "encryptFileListMD5Name", "encryptExtraName",
                           "encryptPkgCustomCfgName", "encrypABDESName", "encrypServerJsonName"}) {
    config[name] = DESHelper::GetRandomFileName();
  }
}

}  // namespace

/// Copies the sources into a folder, but for their bundles: the client reads what the servers say in its package, and
/// has its content there too.
static void MakeIndependent(const std::string& source, const std::string& target, const std::string& package) {
  fs::create_directories(target);
  for (const char* folder : {"/package", "/server"}) {
    fs::copy(source + folder, target + folder, fs::copy_options::recursive);
  }
  // Members given here replace those of the same name, and the file's others stay.
  const auto change = [](const std::string& path, const Json& members) {
    Json file = engine::ParseJson(Must(ReadFile(path)));
    file.update(members);
    Must(WriteFileSoon(path, engine::WriteJson(file, true)));
  };
  change(target + "/package/" + AppConst::PkgCustomCfgFileName,
         {{"isReadLocalServerJson", 1}, {"ReadLocalServerJsonLimitTime", "9999-12-31 00:00:00"}});
  for (const auto& entry : fs::recursive_directory_iterator(target + "/server")) {
    if (entry.path().filename() != "server_list.json") continue;
    // The address needs a whole path, so a relative one is made absolute. It is that of the final
    // target, not of the folder being filled, for the package is moved there at the end.
    change(entry.path(), {{"patch_url", "file://" + fs::absolute(package).lexically_normal().string()},
                          {"version_max", PublishedVersion(source, package)}});
  }
}

/// The last of these files that names content servers counts.
static void CheckServerAddresses(const std::string& folder) {
  static constexpr std::pair<const char*, const char*> kPlaces[] = {
      {"resources/ClientConfig.json", "FileServerUrl"}, {"PkgCustomCfg.json", "urls"}, {"extra.json", "FileServerUrl"}};
  std::string addresses;
  for (const auto& [file, name] : kPlaces) {
    const std::string path = folder + "/" + file;
    // A file that isn't there counts as one without members, so the addresses found before it
    // stay.
    const Json settings = engine::IsFile(path) ? engine::ParseJson(Must(ReadFile(path))) : Json::object();
    const std::string named = Written(MemberIfAny(ToObject(settings), name));
    if (!named.empty()) addresses = named;
  }
  for (const std::string& address : ReadContentAddresses(addresses)) WarnOfProblems(address);
}

static std::string VersionTable(const std::string& source) {
  return source + "/bundles/lua_config_client/" + ContentVersion::kTable;
}

/// Scripts ask which version came with the package, also after updates. If the sources have a file of this name, it is
/// replaced: no release changes it.
static void KeepVersion(const std::string& source, const std::string& package) {
  const engine::FileContent table = ReadFile(VersionTable(source));
  // Without a table nothing is written; a table without a version gives an empty file.
  if (table) Must(WriteFileSoon(package + "/resources/BundleVer.txt", ContentVersion::In(table.bytes).value_or("")));
}

bool BuildPackage(const std::string& source, const std::string& target, PackageForm form) {
  // Taken before any source is read: if one changes during the build, the next stamp differs and
  // the package is built again.
  const std::string stamp = StampOf(source, form);
  if (ReadFile(target + kStampName).bytes == stamp) return false;
  // Refuses a foreign folder before the long work, not only when ReplaceFolder gets to it.
  CheckOwnFolder(target);
  const std::string fresh = target + ".new", changed = target + ".sources";
  // This also clears away what a broken run has left. Unless the form is Independent, the second
  // folder stays empty but for its mark.
  for (const std::string& folder : {fresh, changed}) BeginFolder(folder);
  if (form == PackageForm::Independent) MakeIndependent(source, changed, target);
  const std::string& files = form == PackageForm::Independent ? changed : source;
  Json settings = engine::ParseJson(Must(ReadFile(files + "/package/resources/ClientConfig.json")));
  // The keys go into the settings in memory, which PackageWriter gets; the sources' own file stays
  // as it is.
  if (form == PackageForm::Enciphered) MakeKeys(settings);
  const PackageWriter package(fresh, settings);
  package.AddFiles(files + "/package");
  // Has to come after AddFiles, which could otherwise put the sources' file of that name over it.
  KeepVersion(source, fresh);
  CheckServerAddresses(files + "/package");
  if (engine::IsFolder(files + "/server")) package.AddServerFiles(files + "/server");
  // Read from `source` in every form, since MakeIndependent doesn't copy the bundles.
  std::vector<BundleSource> bundles = ReadBundleSources(source + "/bundles");
  for (const auto& [path, bytes] : AddGroundMaps(bundles, source + "/package/resources")) {
    Must(WriteFileSoon(fresh + "/resources/" + path, bytes));
  }
  package.AddBundles(bundles);
  // The last file in the new folder: until now its mark was empty, and the folder counted as
  // unfinished.
  Must(WriteFileSoon(fresh + kStampName, stamp));
  // What was published for the old package goes too, for the new one holds the sources as they are
  // now.
  for (const std::string& folder : {changed, PublishedContent(target)}) DeleteOwnFolder(folder);
  ReplaceFolder(fresh, target);
  return true;
}

bool IsUpToDate(const std::string& source, const std::string& target, PackageForm form) {
  return ReadFile(target + kStampName).bytes == StampOf(source, form);
}

// ---- New versions.

std::string PublishedContent(const std::string& package) { return package + ".published"; }

/// "1.0.0.1" becomes "1.0.1.1": the fourth number doesn't count for clients.
static std::string NextVersion(const std::string& version) {
  std::vector<std::string> parts;
  for (const std::string_view part : engine::Split(version, '.')) parts.emplace_back(part);
  // Short versions are filled up to three parts, longer ones keep theirs: "1.2" becomes "1.2.0"
  // and then "1.2.1". A third part that isn't a number counts as 0.
  parts.resize(std::max<size_t>(parts.size(), 3), "0");
  parts[2] = std::to_string(engine::ParseInteger(parts[2]).value_or(0) + 1);
  std::string next = parts[0];
  for (size_t i = 1; i < parts.size(); ++i) next += "." + parts[i];
  return next;
}

std::string PublishedVersion(const std::string& source, const std::string& package) {
  const std::string target = PublishedContent(package);
  const std::string known = ContentVersion::In(Must(ReadFile(VersionTable(source)))).value_or("");
  // If nothing has been published, this is the sources' own version, and both ways below give the
  // same.
  const std::string latest = ContentVersion::Of(target).value_or(known);
  return AreVersionsInOrder(known, latest, 3) ? latest : known;
}

std::string PublishContent(const std::string& source, const std::string& package) {
  // At the end the package gets a full stamp, which would make an unfinished one look whole.
  if (!IsFinished(package)) throw std::runtime_error("there is no whole package in " + package);
  const std::string target = PublishedContent(package), fresh = target + ".new";
  // Counts on from the newer of the sources' and the published version, so a number that is
  // already out isn't given again.
  const std::string version = NextVersion(PublishedVersion(source, package));
  // The sources keep it: a package that is made of them has this version, and nobody publishes another one under it.
  Must(WriteFileSoon(VersionTable(source), R"({ "id": [1], "version": [")" + version + "\"] }\n"));

  // Read only after the new version was written, so that the table in lua_config_client goes out
  // with it.
  std::vector<BundleSource> bundles = ReadBundleSources(source + "/bundles");
  AddGroundMaps(bundles, source + "/package/resources");  // the package itself stays as it is
  // Begun only when the sources have been read, so broken ones leave no folder behind.
  BeginFolder(fresh);
  PackageWriter(fresh, Json::object()).AddBundles(bundles);
  ReplaceFolder(fresh, target);
  // The next start of the client finds its package up to date, and the changes on the server.
  Must(WriteFileSoon(package + kStampName, StampOf(source, PackageForm::AsConfigured)));
  return version;
}

}  // namespace pelm
