#pragma once

#include <string>

namespace engine {

// A reader takes a flag for one character, and so a family, or a letter with its accents, though each is written with
// several. These tell where the one begins that ends at a place of the text, and where the one ends that begins there.
size_t CharacterBefore(const std::string& text, size_t place);
size_t CharacterAfter(const std::string& text, size_t place);

}  // namespace engine
