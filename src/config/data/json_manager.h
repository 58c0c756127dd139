#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "config/data/config_table.h"
#include "engine/base/log.h"
#include "engine/data/json_forward.h"
#include "engine/type/type_of.h"

namespace pelm {

/// Turns JSON texts into values and back: records with a description, lists and maps of them, numbers, texts.
///
///     std::optional<Letter> letter = JsonManager::Deserialize<Letter>(text);
///
/// To look into the JSON itself, include "engine/data/json.h" and leave the type away.
class JsonManager {
 public:
  /// Empty, with a line in the log, for null and for an empty text. Throws BadJson or BadValue if it can't be read.
  template <class T>
  static std::optional<T> Deserialize(std::string_view text) {
    const engine::Value value = ReadValue(text);
    if (value.IsNone()) return {};
    std::optional<T> content(std::in_place);
    if (!engine::Convert<T>::From(value, *content)) throw engine::BadValue(engine::ConversionError::Message());
    return content;
  }
  static engine::Json Deserialize(std::string_view text);

  /// Empty, with a line in the log, if it can't be read for whatever reason.
  template <class T>
  static std::optional<T> DeserializeFile(const std::string& path) {
    std::optional<T> content;
    engine::Guard(path.c_str(), [&] { content = Deserialize<T>(ReadFile(path)); });
    return content;
  }

  template <class T>
  static std::string Serialize(const T& thing) {
    return WriteValue(engine::Convert<std::decay_t<const T>>::To(thing));  // const, for texts in quotes
  }

  /// Empty, with a line in the log, if it can't be read.
  static std::optional<ConfigTable> Parse2Table(std::string_view text);
  /// The same for callers that only walk through the rows, and handle what is thrown.
  static ConfigTable ParseConfigRows(std::string_view text);

 private:
  static std::string ReadFile(const std::string& path);
  static engine::Value ReadValue(std::string_view text);
  static std::string WriteValue(const engine::Value& value);
};

}  // namespace pelm
