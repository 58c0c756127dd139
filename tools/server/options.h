#pragma once

#include <string>

namespace server {

/// What the program was told when it was started.
struct Options {
  bool help = false;
  std::string sample;   // the folder of the game's sources
  std::string package;  // the folder of the package that was made from them
  int content_port = 8000, login_port = 7000, game_port = 7001;
  std::string accounts;  // the file in which they are kept
  bool ends_with_parent = false;

  /// Throws std::invalid_argument that says what is wrong.
  static Options Read(int count, const char* const* words);
  static const char* const kHelp;
};

}  // namespace server
