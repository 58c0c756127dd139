#pragma once

#include <optional>
#include <string>

#include "config/data/json_manager.h"
#include "engine/type/object.h"

namespace pelm {

/// What the client remembers from run to run, in any shape that JSON has. Scripts use it too.
class PlayerPrefsX : public engine::SharedObject {
 public:
  /// Empty if there is no such key. Throws BadJson or BadValue if it holds something else.
  template <class T>
  static std::optional<T> Get(const std::string& key) {
    return HasKey(key) ? JsonManager::Deserialize<T>(Read(key)) : std::nullopt;
  }
  template <class T>
  static void Set(const std::string& key, const T& value) {
    Write(key, JsonManager::Serialize(value));
  }
  static bool HasKey(const std::string& key);
  static void DeleteKey(const std::string& key);

  // For what is shown once a day:
  //
  //     if (PlayerPrefsX::ChecIsNewDayByKey(key)) {
  //       ShowNews();
  //       PlayerPrefsX::SaveNowTickByKey(key);
  //     }
  static bool ChecIsNewDayByKey(const std::string& key);
  static void SaveNowTickByKey(const std::string& key);

  static void Describe(engine::TypeOf<PlayerPrefsX>& type);

 private:
  static std::string Read(const std::string& key);
  static void Write(const std::string& key, std::string json);
};

}  // namespace pelm
