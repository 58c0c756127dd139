#include <cstdio>
#include <cstring>
#include <exception>

#include "assets/pack/package_builder.h"

static const char* const kHelp =
    "Usage: pack [--encipher] SOURCES PACKAGE\n\n"
    "Makes the package that the client runs from, if something has changed since the last time.\n"
    "  --encipher  with enciphered and renamed files, and new keys for them\n";

int main(int count, char** words) try {
  const bool enciphers = count == 4 && std::strcmp(words[1], "--encipher") == 0;
  if (count != 3 && !enciphers) return std::fputs(kHelp, stderr), 2;
  const auto form = enciphers ? pelm::PackageForm::Enciphered : pelm::PackageForm::AsConfigured;
  pelm::BuildPackage(words[count - 2], words[count - 1], form);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
