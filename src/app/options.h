#pragma once

#include <optional>
#include <string>

#include "engine/draw/window.h"

namespace pelm {

/// What the program was told when it was started.
struct Options {
  bool help = false;
  bool headless = false;
  int width = 0, height = 0;  // 0: the usual size, if the display has room
  std::optional<std::string> package, data;  // folders; else the usual ones
  std::string servers;                       // where the content servers are; else the package says it
  std::string account = "player";            // that the local account service signs in
  std::string script;                        // of commands for the client
  engine::Window::PaintedBy painter = engine::Window::PaintedBy::Any;

  /// Throws std::invalid_argument that says what is wrong.
  static Options Read(int count, const char* const* words);
  static const char* const kHelp;

  void ChooseServers() const;  // once the client's classes are registered
};

}  // namespace pelm
