/*
 * Joins a mark, some content and a checksum of both, and takes them apart again after checking the
 * mark, the length and the checksum in that order.
 */
#include "engine/data/sealed.h"

#include <stdexcept>

#include "engine/data/binary.h"
#include "engine/data/compression.h"

namespace engine {

constexpr size_t kChecksumSize = 4;

std::string Sealed(std::string_view mark, std::string_view content) {
  BinaryWriter file{std::string(mark)};
  file.bytes += content;
  file.Number(Checksum(file.bytes), kChecksumSize);
  return file.bytes;
}

std::string_view Unsealed(std::string_view mark, std::string_view file) {
  if (!file.starts_with(mark)) throw std::runtime_error("it doesn't begin with \"" + std::string(mark) + '"');
  // Otherwise the subtraction below could wrap around, or the checksum could overlap the mark.
  if (file.size() < mark.size() + kChecksumSize) throw std::runtime_error("its end is missing");
  const size_t end = file.size() - kChecksumSize;
  if (BinaryReader(file.substr(end)).Number(kChecksumSize) != Checksum(file.substr(0, end)))
    throw std::runtime_error("it is damaged");
  // A view into `file`, so it lasts no longer than the caller's bytes.
  return file.substr(mark.size(), end - mark.size());
}

}  // namespace engine
