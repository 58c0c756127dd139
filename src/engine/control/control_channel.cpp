/*
 * Feeds lines from a file descriptor or a script to Commands, one after another. Listen starts a
 * routine that looks for input without blocking, awaits each command and prints its answer and how
 * it ended. Play reads the whole script before it starts, and the first error there also quits the
 * frame loop. Both go through TryToRun, which turns a std::exception into text and returns an
 * empty one for success.
 */
#include "engine/control/control_channel.h"

#include <poll.h>
#include <unistd.h>

#include <fstream>
#include <optional>

#include "engine/base/frame_loop.h"
#include "engine/control/commands.h"

namespace engine {

namespace {

/// Reads lines as they come, without waiting for them.
class IncomingLines {
 public:
  explicit IncomingLines(int file) : file_(file) {}

  /// Whether there is one, or no more will come.
  bool IsReady() {
    pollfd state{file_, POLLIN, 0};
    // With a timeout of 0 poll returns at once, so the frames aren't held up. Reading stops when
    // text_ holds a whole line; further lines in it are taken before more is read.
    while (!is_at_end_ && text_.find('\n') == text_.npos && poll(&state, 1, 0) > 0) {
      char bytes[4096];
      ssize_t count = read(file_, bytes, sizeof bytes);
      if (count > 0) text_.append(bytes, count);
      // Zero is the end of the input and a negative count an error; both end the reading for good.
      is_at_end_ = count <= 0;
    }
    return is_at_end_ || text_.find('\n') != text_.npos;
  }

  std::optional<std::string> Take() {
    // After IsReady, an empty text_ means that the input has ended. A last line without a line
    // break is still handed out.
    if (text_.empty()) return {};
    size_t end = std::min(text_.find('\n'), text_.size());
    std::string line = text_.substr(0, end);
    text_.erase(0, end + 1);
    return line;
  }

 private:
  int file_;
  std::string text_;
  bool is_at_end_ = false;
};

void Print(std::ostream& answers, const std::string& text) {
  if (!text.empty()) answers << text << std::endl;
}

/// What went wrong, or nothing.
RoutineOf<std::string> TryToRun(std::string line, std::ostream* answers) {
  try {
    RoutineOf<std::string> run = The<Commands>().Run(std::move(line));
    std::string answer = co_await run;
    Print(*answers, answer);
    co_return "";
  } catch (const std::exception& error) {
    co_return error.what();
  }
}

}  // namespace

void ControlChannel::Listen(int file, std::ostream& answers) { The<Routines>().Start(Answer(file, &answers)); }

Routine ControlChannel::Answer(int file, std::ostream* answers) {
  IncomingLines lines(file);
  for (;;) {
    // The reference stays good between frames, for lines lives in this coroutine's own state.
    co_await Until([&lines] { return lines.IsReady(); });
    std::optional<std::string> line = lines.Take();
    if (!line) co_return;
    std::string error = co_await TryToRun(*line, answers);
    Print(*answers, error.empty() ? "ok" : "error: " + error);
  }
}

void ControlChannel::Play(const std::string& script) {
  std::ifstream file(script);
  if (!file) throw std::runtime_error("the script " + script + " can't be read");
  std::vector<std::string> lines;
  for (std::string line; std::getline(file, line);) lines.push_back(line);
  The<Routines>().Start(CarryOut(script, std::move(lines)));
}

Routine ControlChannel::CarryOut(std::string script, std::vector<std::string> lines) {
  for (size_t i = 0; i < lines.size(); ++i) {
    std::string error = co_await TryToRun(lines[i], &std::cout);
    if (error.empty()) continue;
    // Lines are counted from 1 in the message, as editors do.
    Print(std::cerr, script + ":" + std::to_string(i + 1) + ": " + error);
    has_failed_ = true;
    The<FrameLoop>().Quit();
    co_return;
  }
}

}  // namespace engine
