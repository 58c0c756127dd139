#pragma once

#include <string>

namespace tests {

/// Where this checkout has its files and programs. They are no macros, so that compilers can share their results between
/// checkouts.
struct Places {
  static const std::string& Sources();        // the checkout itself
  static const std::string& Sample();         // the sources of the sample game
  static const std::string& SamplePackage();  // what the build has made of them; tests only read it
  static std::string Program(const std::string& name);
};

}  // namespace tests
