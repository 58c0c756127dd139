#pragma once

#include <string>
#include <string_view>

namespace engine {

/// A file of bytes that says what it is, and notices when it is damaged: a mark such as "Mesh 1", the content, and a
/// checksum (CRC-32, 4 bytes) of both.
std::string Sealed(std::string_view mark, std::string_view content);

/// The content of such a file. Throws std::runtime_error if it has another mark, or is damaged.
std::string_view Unsealed(std::string_view mark, std::string_view file);

}  // namespace engine
