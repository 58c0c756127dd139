/*
 * Turns the command line into an Options value, and later passes the chosen content server on to
 * the client's configuration. Read walks the words once from left to right, so an option given
 * twice keeps its last value, and it throws at the first word it can't use. ChooseServers is a
 * step of its own because it works on the client's configuration, which has to exist by then.
 */
#include "app/options.h"

#include <charconv>
#include <stdexcept>
#include <string_view>

#include "config/client/client.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/device/files.h"

namespace pelm {

const char* const Options::kHelp = R"(Starts the client.

  --headless            without a window and without sound
  --size WIDTHxHEIGHT   of the screen in pixels; 1334x750 if nothing is said and the display has room
  --painter cpu|gpu     who paints the window; the graphics card does if there is a real one
  --package FOLDER      what the client brings along
  --data FOLDER         what it keeps from run to run
  --servers URL         the content server, in the place of the package's
  --account NAME        signs in as this player where there is no account service
  --script FILE         carries out the commands in this file; the first that fails ends the client
  -CustomArgs:A=1+B=2   settings for what asks the command line for them
  --help                shows this

The client also takes commands from its standard input, one on each line. "help" lists them.
)";

// Both numbers have to use up the text exactly. For "1334x750" the first read stops at the x with
// 1334, and the second starts behind it and ends at the end with 750. "1334" has no x to stop at,
// "800x600px" leaves "px" over, and a number too large for an int comes back as an error; all of
// these throw.
static void ReadSize(std::string_view text, Options& options) {
  const char* end = text.data() + text.size();
  auto [cross, error] = std::from_chars(text.data(), end, options.width);
  bool is_size = error == std::errc() && cross != end && *cross == 'x';
  if (is_size) {
    auto [rest, second_error] = std::from_chars(cross + 1, end, options.height);
    // Zero is refused because a width or height of 0 in Options stands for the usual size.
    is_size = second_error == std::errc() && rest == end && options.width > 0 && options.height > 0;
  }
  if (!is_size) throw std::invalid_argument("--size wants something like 1334x750, not " + std::string(text));
}

static engine::Window::PaintedBy ReadPainter(std::string_view text) {
  if (text == "cpu") return engine::Window::PaintedBy::Cpu;
  if (text == "gpu") return engine::Window::PaintedBy::Gpu;
  throw std::invalid_argument("--painter wants cpu or gpu, not " + std::string(text));
}

Options Options::Read(int count, const char* const* words) {
  Options options;
  // Word 0 is the program's own name.
  for (int i = 1; i < count; ++i) {
    std::string_view word = words[i];
    // Moves i on to the next word, so that the loop doesn't take the value for an option. What
    // follows is taken as it is, even if it begins with a dash.
    auto value = [&] {
      if (i + 1 == count) throw std::invalid_argument(std::string(word) + " wants a value after it");
      return words[++i];
    };
    if (word == "--help")
      options.help = true;
    else if (word == "--headless")
      options.headless = true;
    else if (word == "--size")
      ReadSize(value(), options);
    else if (word == "--painter")
      options.painter = ReadPainter(value());
    else if (word == "--package")
      options.package = value();
    else if (word == "--data")
      options.data = value();
    else if (word == "--servers")
      options.servers = value();
    else if (word == "--account")
      options.account = value();
    else if (word == "--script")
      options.script = value();
    else if (!word.starts_with("-CustomArgs:"))  // CommandLineReader reads these
      throw std::invalid_argument("there is no option " + std::string(word) + "; --help shows those there are");
  }
  // Checked after the loop, so only the last --package counts. The data folder isn't checked here.
  if (options.package && !engine::IsFolder(*options.package))
    throw std::invalid_argument("there is no folder " + *options.package + " to take the package from");
  return options;
}

void Options::ChooseServers() const {
  if (servers.empty()) return;
  PackageCustomCfgMgr::GetInst();  // the package's own settings come first
  Client::Client_Config().FileServerUrl = servers;
}

}  // namespace pelm
