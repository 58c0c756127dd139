/*
 * Undoes an XOR with one byte, while a file is read or on bytes in memory; the position doesn't
 * matter, so reading may start anywhere.
 */
#include "assets/files/xor_file_stream.h"

namespace pelm {

int XORFileStream::Read(std::span<char> buffer) {
  read(buffer.data(), static_cast<std::streamsize>(buffer.size()));
  const auto count = static_cast<int>(gcount());
  if (eof()) clear();  // so that one can go back
  XOR(buffer.first(count), key_);
  return count;
}

void XORFileStream::XOR(std::span<char> bytes, int key) {
  for (char& byte : bytes) byte ^= static_cast<char>(key);
}

}  // namespace pelm
