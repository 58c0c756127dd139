#include "config/command_line_reader.h"

#include <algorithm>
#include <fstream>

#include "config/data/string_joiner.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/format.h"

namespace pelm {

using engine::Format;
using engine::The;

static constexpr std::string_view kPrefix = "-CustomArgs:";

CommandLineReader::Arguments CommandLineReader::GetCommandLineArgs() {
  Arguments arguments;
  std::ifstream file("/proc/self/cmdline");
  for (std::string argument; std::getline(file, argument, '\0');) arguments.push_back(argument);
  return arguments;
}

std::string CommandLineReader::GetCommandLine(const Arguments& arguments) {
  std::string line;
  for (const std::string& argument : arguments) line += (line.empty() ? "" : " ") + argument;
  if (arguments.empty())
    The<engine::Log>().Error("CommandLineReader - GetCommandLine() - Can't find any command line arguments!");
  return line;
}

std::map<std::string, std::string> CommandLineReader::GetCustomArguments(const Arguments& arguments) {
  const auto is_custom = [](const std::string& argument) { return argument.find(kPrefix) != argument.npos; };
  const auto found = std::ranges::find_if(arguments, is_custom);
  if (const auto count = std::ranges::count_if(arguments, is_custom); count != 1) {
    The<engine::Log>().Error(Format(
        "CommandLineReader - GetCustomArguments() - Can't retrieve any custom arguments in the command line [{0}]. "
        "Exception: {1} arguments contain {2}",
        GetCommandLine(arguments), count, kPrefix));
    return {};
  }

  const size_t begin = found->find_first_not_of('"'), end = found->find_last_not_of('"') + 1;
  const std::string pairs = StringJoiner(found->substr(begin, end - begin)).Replace(kPrefix, "");

  std::map<std::string, std::string> custom;
  for (std::string_view pair : engine::Split(pairs, '+')) {
    const auto parts = engine::Split(pair, '=');
    if (parts.size() == 2)
      custom.emplace(parts[0], parts[1]);
    else
      The<engine::Log>().Warning(
          Format("CommandLineReader - GetCustomArguments() - The custom argument [{0}] seem to be malformed.", pair));
  }
  return custom;
}

std::string CommandLineReader::GetCustomArgument(const std::string& name, const std::string& fallback,
                                                 const Arguments& arguments) {
  const auto custom = GetCustomArguments(arguments);
  if (auto found = custom.find(name); found != custom.end()) return found->second;
  const std::string line = GetCommandLine(arguments);
  The<engine::Log>().Warning(
      Format("CommandLineReader - GetCustomArgument() - Can't retrieve any custom argument named [{0}] {1}, use "
             "defaultVal:[{2}]",
             name, line.empty() ? "" : "in the command line [" + line + "]", fallback));
  return fallback;
}

}  // namespace pelm
