#include "config/data/json_manager.h"

#include "engine/data/json.h"
#include "engine/device/files.h"

namespace pelm {

using engine::Json;

Json JsonManager::Deserialize(std::string_view text) {
  const bool is_blank = text.find_first_not_of(" \t\r\n") == text.npos;
  Json json = is_blank ? Json() : engine::ParseJson(text);
  if (json.is_null()) engine::The<engine::Log>().Error("Json.Deserialize出错，得到null，请检查配置格式！！");
  return json;
}

std::optional<ConfigTable> JsonManager::Parse2Table(std::string_view text) {
  std::optional<ConfigTable> table;
  engine::Guard("A data table", [&] {
    Json columns = Deserialize(text);
    if (!columns.is_null()) table.emplace(std::move(columns));
  });
  return table;
}

ConfigTable JsonManager::ParseConfigRows(std::string_view text) { return ConfigTable(Deserialize(text)); }

std::string JsonManager::ReadFile(const std::string& path) { return engine::Must(engine::ReadFile(path)); }

engine::Value JsonManager::ReadValue(std::string_view text) { return engine::ToValue(Deserialize(text)); }

std::string JsonManager::WriteValue(const engine::Value& value) {
  Json json;
  if (!engine::Convert<Json>::From(value, json)) throw engine::BadValue(engine::ConversionError::Message());
  return engine::WriteJson(json);
}

}  // namespace pelm
