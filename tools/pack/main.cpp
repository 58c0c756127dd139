/*
 * Chooses between building a package and publishing changed content, from an optional first word
 * and two folders. Either way the sources are checked before the package or the content server is
 * touched. Whatever throws on the way ends in the handler around main, which prints it and returns
 * 1, while a wrong call prints the help and returns 2.
 */
#include <cstdio>
#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>

#include "assets/pack/own_files.h"
#include "assets/pack/package_builder.h"
#include "engine/device/files.h"
#include "game/register.h"
#include "tools/pack/checks.h"

static const char* const kHelp =
    "Usage: pack [--encipher | --independent | --publish] SOURCES PACKAGE\n\n"
    "Makes the package that the client runs from, if something has changed since the last time.\n"
    "  --encipher     with enciphered and renamed files, and new keys for them\n"
    "  --independent  one that needs no content server\n"
    "  --publish      leaves the package as it is, and makes what has changed a new version for its content server\n";

int main(int count, char** words) try {
  // Stays empty unless there are exactly three words after the program's name, so more words than
  // that also lead to the help.
  const std::string_view option = count == 4 ? words[1] : "";
  if (count != 3 && option != "--encipher" && option != "--independent" && option != "--publish")
    return std::fputs(kHelp, stderr), 2;
  const char *sources = words[count - 2], *package = words[count - 1];
  if (!engine::IsFolder(sources)) throw std::runtime_error(std::string("there is no folder ") + sources);
  pelm::RegisterClient();  // so that scenes can be read
  if (option == "--publish") {
    pelm::CheckSources(sources);
    const std::string version = pelm::PublishContent(sources, package);
    for (const std::string& file : pelm::ChangedOwnFiles(std::string(sources) + "/package", package))
      std::fprintf(stderr, "Only a new package brings players this change: %s\n", file.c_str());
    // The list above goes to stderr and this line to stdout, so a calling script can tell them
    // apart.
    std::printf("Version %s is on the content server\n", version.c_str());
    return 0;
  }
  const pelm::PackageForm form = option == "--encipher"      ? pelm::PackageForm::Enciphered
                                 : option == "--independent" ? pelm::PackageForm::Independent
                                                             : pelm::PackageForm::AsConfigured;
  // Comes before the checks, so a run without changes is quick but doesn't repeat their warnings
  // either.
  if (pelm::IsUpToDate(sources, package, form)) return 0;
  pelm::CheckSources(sources);
  pelm::BuildPackage(sources, package, form);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
