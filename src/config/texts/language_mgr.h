#pragma once

#include <string>
#include <vector>

#include "engine/type/type_of.h"

namespace pelm {

/// Which of its languages the client speaks.
class LanguageMgr : public engine::Object {
 public:
  struct Config {
    std::string LanguageName;  // as the system calls it
    std::string Variant;       // ends the names of the bundles in this language

    static void Describe(engine::TypeOf<Config>& type);
  };

  static LanguageMgr& Instance();
  LanguageMgr();  // offers the languages of the client's configuration

  const std::string& LanguageName() const { return current_->LanguageName; }
  const std::string& Variant() const { return current_->Variant; }

  /// Offers these languages only; an empty list changes nothing. The system's takes over if it
  /// is among them and the current one isn't, or if it is forced.
  void SetSupport(const std::vector<std::string>& languages, bool force);
  void SetSavedLanguage(const std::string& language);  // one that the player chose earlier

  static void Describe(engine::TypeOf<LanguageMgr>& type);

 private:
  std::vector<const Config*> supported_;
  const Config* current_;
};

}  // namespace pelm
