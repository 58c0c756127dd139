#pragma once

#include <string>
#include <vector>

namespace pelm {

/// The language of the client. There is none to choose from yet.
class LanguageMgr {
 public:
  static LanguageMgr& Instance();
  std::string Variant() const { return "en"; }  // the key of the language in use
  /// Offers these languages only, and takes the system's if it is among them. None change nothing.
  void SetSupport(const std::vector<std::string>& languages, bool force);
};

}  // namespace pelm
