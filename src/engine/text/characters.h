#pragma once

#include <string>

namespace engine {

// What a reader takes for one character may be written with several: a flag, a family, a letter with its accents. These
// return where the one before a place of the text begins, and where the one behind it ends.
size_t CharacterBefore(const std::string& text, size_t place);
size_t CharacterAfter(const std::string& text, size_t place);

/// Returns from where on Backspace erases the text before a place: the last character, or only its last sign if it is
/// typed sign by sign, as in Thai.
size_t ErasedBefore(const std::string& text, size_t place);

}  // namespace engine
