#include "config/cipher/encrypt_key_config.h"

#include <cmath>

#include "config/data/json_manager.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "engine/asset/data_file.h"
#include "engine/asset/resources.h"
#include "engine/base/number_text.h"
#include "engine/data/json.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

EncryptKeyConfig& EncryptKeyConfig::Instance() { return The<EncryptKeyConfig>(); }

int EncryptKeyConfig::GetKey() {
  if (key_) return *key_;
  const auto file = The<engine::Resources>().Load<engine::DataFile>("encrypt_key");
  if (!file) DebugLog::LogErrorFormat("Can't find encrypt_key.txt, pleasse check it!");
  const auto number = engine::ParseInteger<int32_t>(file ? file->Text() : "0");
  if (!number) DebugLog::LogErrorFormat("Can't parse {0} to int type.", "encrypt_key.txt");  // it is a secret

  const auto limit = static_cast<int64_t>(std::pow(10, StayingDigits));
  const int64_t whole = number.value_or(0), staying = whole % limit, moving = whole - staying;
  key_ = static_cast<int>(staying + moving * static_cast<int64_t>(std::pow(10, Gap)));
  return *key_;
}

std::string EncryptKeyConfig::KeyListPath() {
  return The<engine::Folders>().package + "/LuaFramework/diff_Config/client/encrypt_key.json";
}

bool EncryptKeyConfig::LoadKeys(const std::string& path) {
  keys_.clear();
  const auto list = JsonManager::DeserializeFile<engine::Json>(path);
  if (!list) DebugLog::LogErrorFormat("Encypt key parse error:base node is not dictionary!");
  return list && engine::Guard("The table of keys", [&] {
           for (const engine::Json& entry : ToList(*list)) {
             const int id = ToInt(Member(entry, "id"));
             if (keys_.contains(id))
               DebugLog::LogErrorFormat("Repeating id in Encypt_key.json, which is {0},please chech it.", id);
             else
               keys_[id] = ToInt(Member(entry, "key"));
           }
         });
}

int EncryptKeyConfig::RecordEncyptKey(int id) {
  LoadKeys(KeyListPath());
  DebugLog::LogFormat("Record encrypt key :{0}", id);  // which key that is stays out of the log
  const auto known = keys_.find(id);
  return known == keys_.end() ? id : known->second;
}

}  // namespace pelm
