/*
 * Turns the command line into Options and holds the help text. Read sets the defaults, then goes
 * through the words once, so a repeated option keeps its last value. Whatever it can't use ends in
 * an exception whose text is written for the user.
 */
#include "tools/server/options.h"

#include <charconv>
#include <stdexcept>
#include <string_view>

#include "engine/base/service.h"
#include "engine/device/files.h"

namespace server {

// Repeats the default ports of options.h, so change them together. It ends in a colon because main
// prints the game server's orders right after it.
const char* const Options::kHelp = R"(Plays the servers that the client talks to, for the game in the folder SAMPLE.

  server [options] SAMPLE

  --package FOLDER   whose content clients can download, or what was published for it since
  --content-port N   of the web server with the game's files; 8000 if nothing is said
  --login-port N     where accounts log in; 7000
  --game-port N      where their roles play; 7001
  --accounts FILE    who may play, with their roles; otherwise in the user's own data folder
  --with-parent      ends with the program that started it
  --help             shows this

Port 0 is a free one. The ports in use are printed once all servers are ready: "content 8000", a line each. After that the
game's servers take orders from the standard input, and answer each with "ok" or with what is wrong:
)";

static int ReadPort(std::string_view text) {
  int port = -1;
  const char* end = text.data() + text.size();
  auto [rest, error] = std::from_chars(text.data(), end, port);
  // Each part catches something else: an empty text is an error, "80x" leaves a rest, "-5" is read
  // as a number but is below 0, and 70000 fits an int but is no port.
  if (error != std::errc() || rest != end || port < 0 || port > 65535)
    throw std::invalid_argument("a port is a number up to 65535, not " + std::string(text));
  return port;
}

Options Options::Read(int count, const char* const* words) {
  Options options;
  options.accounts = engine::The<engine::Folders>().data + "/accounts.json";
  // Starts at 1, since the first word is the program's own name.
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    // Moves i on, so the loop doesn't take the value for an option; call it once per option. The
    // value is taken as it stands: "--accounts --help" names a file "--help".
    auto value = [&] {
      if (i + 1 == count) throw std::invalid_argument(std::string(word) + " wants a value after it");
      return words[++i];
    };
    if (word == "--help")
      options.help = true;
    else if (word == "--package")
      options.package = value();
    else if (word == "--content-port")
      options.content_port = ReadPort(value());
    else if (word == "--login-port")
      options.login_port = ReadPort(value());
    else if (word == "--game-port")
      options.game_port = ReadPort(value());
    else if (word == "--accounts")
      options.accounts = value();
    else if (word == "--with-parent")
      options.ends_with_parent = true;
    else if (!word.starts_with("-") && options.sample.empty())
      options.sample = word;
    else
      throw std::invalid_argument("there is no option " + std::string(word) + "; --help shows those there are");
  }
  // With --help the sample may be missing, as main prints the text and ends before it needs one.
  if (!options.help && options.sample.empty()) throw std::invalid_argument("which game? --help shows how to ask");
  return options;
}

}  // namespace server
