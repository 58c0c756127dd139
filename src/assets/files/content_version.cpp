#include "assets/files/content_version.h"

#include <stdexcept>

#include "config/data/json_manager.h"
#include "engine/asset/bundle.h"
#include "engine/asset/data_file.h"
#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace pelm {

std::optional<std::string> ContentVersion::TableIn(engine::Bundle& bundle) {
  const auto table = bundle.Load<engine::DataFile>(kTable);
  return table ? std::optional(table->bytes) : std::nullopt;
}

std::optional<std::string> ContentVersion::In(std::string_view table) {
  if (table.empty()) return {};
  auto rows = JsonManager::Parse2Table(table);
  if (!rows || rows->Count() == 0) return {};
  const engine::Json& version = rows->UseRowByIndex(0)["version"];
  return version.is_string() ? version.get<std::string>() : "";
}

std::optional<std::string> ContentVersion::Of(const std::string& folder) {
  const std::string path = folder + "/" + engine::The<engine::Device>().platform + "/" + kBundle;
  if (!engine::IsFile(path)) return {};
  engine::Bundle bundle(engine::BundleFile::Open(path));
  const auto version = In(TableIn(bundle).value_or(""));
  if (!version) throw std::runtime_error(path + " doesn't say which version it is");
  return version;
}

}  // namespace pelm
