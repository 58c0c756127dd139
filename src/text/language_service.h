#pragma once

namespace pelm {

/// The texts of the client in the language of the player. There are none yet.
class LanguageService {
 public:
  static LanguageService& Instance();
  void Clear() {}  // the tables are loaded anew when they are needed again
};

}  // namespace pelm
