#pragma once

#include <map>
#include <span>
#include <string>

#include "engine/type/type_of.h"

namespace pelm {

/// The kinds of string tables.
enum class TextType { INTERFACE, HINT, SKILL };
void Describe(engine::TypeOf<TextType>& type);

/// The texts of the client in the language of the player, by kind and number.
class LanguageService : public engine::Object {
 public:
  static LanguageService& Instance();

  /// "ERROR_TEXT", with a line in the log, if there is no such text.
  const std::string& GetFromFile(TextType kind, int id);
  /// The same with its items {0}, {1}, ... filled. A text that can't be filled says so, in red.
  std::string GetFromFileWithParam(TextType kind, int id, std::span<const engine::Value> values = {});

  void Clear() { tables_.clear(); }  // they are loaded anew when they are needed: the language may have changed

  static void Describe(engine::TypeOf<LanguageService>& type);

 private:
  std::map<TextType, std::map<int, std::string>> tables_;  // of those that were asked for
};

}  // namespace pelm
