#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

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
  float Float() { return std::bit_cast<float>(static_cast<uint32_t>(Number(4))); }
  std::string_view Text(int size_of_size = 2) { return Bytes(Number(size_of_size)); }
  /// Its elements lie there as they do in memory.
  template <class T>
  std::vector<T> List() {
    static_assert(std::is_trivially_copyable_v<T> && std::endian::native == std::endian::little);
    const size_t count = Number(4);
    const std::string_view bytes = Bytes(count * sizeof(T));
    std::vector<T> list(count);
    if (count > 0) std::memcpy(list.data(), bytes.data(), bytes.size());
    return list;
  }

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
  void Float(float number) { Number(std::bit_cast<uint32_t>(number), 4); }
  void Text(std::string_view text, int size_of_size = 2) {
    Number(text.size(), size_of_size);
    bytes += text;
  }
  template <class T>
  void List(const std::vector<T>& list) {
    static_assert(std::is_trivially_copyable_v<T> && std::endian::native == std::endian::little);
    Number(list.size(), 4);
    bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
  }
};

}  // namespace engine
