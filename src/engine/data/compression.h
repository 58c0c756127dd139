#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Bytes as zlib compresses them: with a checksum at the end, or bare, as they lie in zip archives.
enum class Deflated { WithChecksum, Bare };

/// Levels are 0 (not at all) to 9 (as far as it goes).
std::string Compress(std::string_view bytes, int level = 6, Deflated form = Deflated::WithChecksum);

/// The size has to be known. Throws std::runtime_error if the bytes are damaged, or of another size.
std::string Uncompress(std::string_view compressed, size_t size, Deflated form = Deflated::WithChecksum);
/// The same for a size that nobody has told. More than that many bytes count as damage.
std::string UncompressUpTo(std::string_view compressed, size_t most);

uint32_t Checksum(std::string_view bytes);  // CRC-32, as in zip archives

}  // namespace engine
