#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

/// Bytes as files and packets hold them: numbers are little-endian and have no sign, a text follows its size.
namespace engine {

/// Takes one thing after the other from the front. Throws std::runtime_error where there are no more.
class BinaryReader {
 public:
  explicit BinaryReader(std::string_view bytes) : rest_(bytes) {}
  std::string_view Rest() const { return rest_; }

  std::string_view Bytes(size_t count) {
    if (count > rest_.size()) throw std::runtime_error("bytes are missing at the end");
    const std::string_view taken = rest_.substr(0, count);
    rest_.remove_prefix(count);
    return taken;
  }
  uint64_t Number(int size) {
    uint64_t number = 0;
    for (int shift = 0; const char byte : Bytes(size)) {
      number |= uint64_t{static_cast<unsigned char>(byte)} << shift;
      shift += 8;
    }
    return number;
  }
  std::string_view Text(int size_of_size = 2) { return Bytes(Number(size_of_size)); }

 private:
  std::string_view rest_;
};

/// Puts one thing after the other at the end. Throws std::length_error if a number needs more bytes.
class BinaryWriter {
 public:
  std::string bytes;

  void Number(uint64_t number, int size) {
    for (; size > 0; --size, number >>= 8) bytes += static_cast<char>(number & 0xFF);
    if (number) throw std::length_error("a number is too large for its place");
  }
  void Text(std::string_view text, int size_of_size = 2) {
    Number(text.size(), size_of_size);
    bytes += text;
  }
};

}  // namespace engine
