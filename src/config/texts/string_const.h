#pragma once

#include <string>

namespace pelm {

/// The messages that the client shows before any content is loaded, in the language of the player. "{0}" is filled in
/// by who shows them.
class StringConst {
 public:
  static std::string GetText(int id);  // empty if there is no such text
};

}  // namespace pelm
