#pragma once

#include <fstream>
#include <span>
#include <string>

namespace pelm {

/// Reads a file whose bytes were all changed with one key, and changes them back. Only the key's lowest 8 bits count.
class XORFileStream : public std::ifstream {
 public:
  XORFileStream(const std::string& path, int key) : std::ifstream(path, std::ios::binary), key_(key) {}

  /// Returns how many bytes it read: fewer only at the end of the file.
  int Read(std::span<char> buffer);

  static void XOR(std::span<char> bytes, int key);  // there and back

 private:
  const int key_;
};

}  // namespace pelm
