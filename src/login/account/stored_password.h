#pragma once

#include <string>

namespace pelm {

/// The password that the player wants to be remembered. It is enciphered with a key that lies in a file of its own, so
/// neither the settings nor a copy of them gives it away.
class StoredPassword {
 public:
  static std::string Load();  // empty if there is none
  static void Save(const std::string& password);
  static void Forget();
};

}  // namespace pelm
