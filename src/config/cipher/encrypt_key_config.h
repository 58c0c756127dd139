#pragma once

#include <map>
#include <optional>
#include <string>

namespace pelm {

/// The number by which scripts and archives change their bytes, see XORFileStream.
class EncryptKeyConfig {
 public:
  static EncryptKeyConfig& Instance();

  /// Made from the number in the package's resource "encrypt_key": its last digits stay, the others move up. Whoever
  /// changes content for this client makes it in the same way.
  int GetKey();
  static inline int StayingDigits = 3, Gap = 2;

  /// The key that the table has for an id, or else the id itself.
  int RecordEncyptKey(int id);
  static std::string KeyListPath();  // [{"id": 1, "key": 2}, ...]

 private:
  bool LoadKeys(const std::string& path);  // false if there are none, or not all could be read

  std::optional<int> key_;
  std::map<int, int> keys_;
};

}  // namespace pelm
