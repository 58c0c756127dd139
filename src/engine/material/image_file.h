#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Texture;

/// The picture in a PNG or JPEG file. Throws std::runtime_error that says what is wrong if it can't be read.
///
/// A large one gets its pixels beside the frames. If they turn out to be broken, it shows nothing, and a line in the
/// log says why.
std::shared_ptr<Texture> ReadImage(std::string_view file);

/// The bytes of a PNG file.
std::string WritePng(const Texture& texture);

}  // namespace engine
