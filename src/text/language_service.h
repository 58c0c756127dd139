#pragma once

#include <string>

namespace pelm {

/// The tables that texts are numbered in.
enum class TextType { INTERFACE };

/// The texts of the client in the language of the player. There are none yet.
class LanguageService {
 public:
  static LanguageService& Instance();
  std::string GetFromFile(TextType type, int id);  // "ERROR_TEXT", with a line in the log, if there is no such text
  void Clear() {}                                  // the tables are loaded anew when they are needed again
};

}  // namespace pelm
