/*
 * Brings the bytes of a configuration file into a subclass. Load and LoadFile both end in LoadAs,
 * which decodes the bytes and hands the document to Parse.
 */
#include "config/servers/json_config_base.h"

#include "config/data/json_manager.h"
#include "config/data/json_reading.h"
#include "engine/data/json.h"
#include "engine/data/text_encoding.h"
#include "engine/device/files.h"

namespace pelm {

bool JsonConfigBase::Load(std::string_view bytes) { return LoadAs(FileName(), bytes); }

bool JsonConfigBase::LoadAs(const char* name, std::string_view bytes) {
  return engine::Guard(name, [&] {
    if (bytes.find_first_not_of(" \t\r\n") == bytes.npos) throw engine::BadJson("it is empty");
    const engine::Json document = JsonManager::Deserialize(bytes);
    // The error is turned into a BadValue in here because it needs the document, which lives no
    // longer than this lambda.
    try {
      Parse(document);
    } catch (const JsonConversionError& error) {
      throw engine::BadValue(error.In(document));
    }
    // Kept last: if Parse throws, the text still belongs to the data of the previous load.
    text_ = engine::DecodeText(bytes);
  });
}

bool JsonConfigBase::LoadFile(const std::string& path) {
  const engine::FileContent content = engine::ReadFile(path);
  if (!content) engine::The<engine::Log>().Error(content.error);
  return content && LoadAs(path.c_str(), content.bytes);
}

void JsonConfigBase::Describe(engine::TypeOf<JsonConfigBase>& type) { type.ForScripts(); }

}  // namespace pelm
