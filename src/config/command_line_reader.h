#pragma once

#include <map>
#include <string>
#include <vector>

namespace pelm {

/// Settings of the command line: -CustomArgs:level=3+mode=fast
class CommandLineReader {
 public:
  using Arguments = std::vector<std::string>;
  static Arguments GetCommandLineArgs();  // the program's own name comes first
  static std::string GetCommandLine(const Arguments& arguments = GetCommandLineArgs());

  static std::string GetCustomArgument(const std::string& name, const std::string& fallback,
                                       const Arguments& arguments = GetCommandLineArgs());
  static std::map<std::string, std::string> GetCustomArguments(const Arguments& arguments = GetCommandLineArgs());
};

}  // namespace pelm
