#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace pelm {

/// The digests by which content files are told apart: 32 digits and small letters, or empty if there is no such file.
///
/// A file that can't be read throws std::runtime_error.
class MD5Job {
 public:
  static std::string GenerateFileMD5(const std::string& path);
  /// For many files in a row: they share one buffer, see CacheStream.
  static std::string GenerateFileMD5Cached(const std::string& path);
  /// All at once, on all cores.
  static std::vector<std::string> RunMD5Job(const std::vector<std::string>& paths);

  static std::string Md5Sum(std::string_view text);
};

}  // namespace pelm
