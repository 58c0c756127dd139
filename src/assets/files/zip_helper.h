#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/zip.h"

namespace pelm {

/// Takes files out of zip archives and puts them in. What can't be read or written throws std::runtime_error.
class ZipHelper {
 public:
  // ---- Out. The first file of that name counts, in whatever folder of the archive it lies; empty ones don't.
  static std::optional<std::string> UnZipToBuffer(const engine::ZipReader& archive, std::string_view file);
  static std::optional<std::string> UnZipToBufferFromFile(const std::string& archive, std::string_view file);
  /// Out of the archive of server settings that the package may hold. If there is none, that is an error in the log.
  static std::optional<std::string> UnZipToBytesFromLocalServerJsonZipFile(std::string_view file);

  /// All of it, with its folders. What would lead out of the target folder is left out. An empty target is the folder
  /// that the process works in.
  static void UnZip(const engine::ZipReader& archive, const std::string& target, bool overwrite);
  static void UnZip(const std::string& archive, const std::string& target, bool overwrite);

  // ---- In. Levels are 0 to 9.
  static void ZipFile(const std::string& source, const std::string& archive, int level = 5);
  /// With a key the files are changed, see XORFileStream. `progress` hears how many are in.
  static void ZipFiles(const std::vector<std::string>& paths, const std::string& archive,
                       const std::function<void(int count)>& progress = {}, int xorKey = 0, int level = 5);
  static void ZipFileDirectory(const std::string& folder, const std::string& archive, int level = 5);

  static std::string GetMD5HashFromFile(std::string_view bytes);

  // ---- Texts, enciphered with DES. The key and the vector stand in the package's settings.
  static std::string EncryptString(const std::string& text);
  static std::string DecryptString(const std::string& enciphered);
};

}  // namespace pelm
