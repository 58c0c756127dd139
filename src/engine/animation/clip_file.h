#pragma once

#include <memory>
#include <string>

namespace engine {

struct AssetFile;
class Clip;

// People write clips as text, "wave.clip.json". Packages hold them as bytes, "wave.clip", which are read many times
// faster: a figure has dozens. These throw std::runtime_error that says what is wrong if a file can't be read.

std::shared_ptr<Clip> ReadClipText(const AssetFile& file);
std::shared_ptr<Clip> ReadClipBytes(const AssetFile& file);
std::string WriteClipBytes(const Clip& clip);

}  // namespace engine
