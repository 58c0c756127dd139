#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {
class Bundle;
}

namespace pelm {

/// The version of the game's content stands in a table of this bundle: { "id": [1], "version": ["1.0.0.1"] }
struct ContentVersion {
  static constexpr const char* kBundle = "lua_config_client.ormun3d";
  static constexpr const char* kTable = "client.json.bytes";

  static std::optional<std::string> TableIn(engine::Bundle& bundle);
  static std::optional<std::string> In(std::string_view table);  // empty if it has no row
  /// Of the content in a folder, which isn't enciphered. Null if the bundle isn't there, as a killed run may leave it.
  static std::optional<std::string> Of(const std::string& folder);
};

}  // namespace pelm
