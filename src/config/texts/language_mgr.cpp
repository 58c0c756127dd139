/*
 * Chooses the language of the client from a fixed table. The supported languages and the current
 * one are pointers into that table, so comparing pointers compares languages. The constructor
 * tries the system's language through SetSupport and then falls back, after which current_ is
 * never null and the getters may follow it unchecked.
 */
#include "config/texts/language_mgr.h"

#include <algorithm>

#include "config/client/client.h"
#include "engine/base/log.h"
#include "engine/device/device.h"

namespace pelm {

static const LanguageMgr::Config kLanguages[] = {
    {"Chinese", "off01"},
    {"ChineseSimplified", "cn"},
    {"ChineseTraditional", "tw"},
    {"English", "en"},
    {"German", "de"},
    {"Korean", "kr"},
    {"Thai", "th"},
    {"French", "fr"},
    {"Vietnamese", "vi"},
};

static const LanguageMgr::Config* Find(const std::string& name) {
  const auto* found = std::ranges::find(kLanguages, name, &LanguageMgr::Config::LanguageName);
  return found == std::end(kLanguages) ? nullptr : found;
}

LanguageMgr& LanguageMgr::Instance() { return engine::The<LanguageMgr>(); }

LanguageMgr::LanguageMgr() : current_(nullptr) {
  const std::vector<std::string>& languages = Client::Client_Config().Languages;
  // SetSupport ignores an empty list, hence the stand-by of Chinese. As current_ is still null
  // here, the system's language is taken if it is supported.
  SetSupport(languages.empty() ? std::vector<std::string>{"Chinese"} : languages, false);
  if (current_) return;
  // Reached when the system's language isn't on offer: for English and German on a Korean system
  // this gives English. If no name is known, the first row of the table is used.
  const auto first = std::ranges::find_if(supported_, [](const Config* language) { return language != nullptr; });
  current_ = first == supported_.end() ? &kLanguages[0] : *first;
}

void LanguageMgr::SetSupport(const std::vector<std::string>& languages, bool force) {
  if (languages.empty()) return;
  supported_.clear();
  for (const std::string& name : languages) {
    // An unknown name leaves a null in the list, which is why is_supported and the constructor
    // check for null.
    supported_.push_back(Find(name));
    if (!supported_.back()) engine::The<engine::Log>().Error("【Language】配置了不支持的语言：" + name);
  }
  const auto is_supported = [&](const Config* language) {
    return language && std::ranges::find(supported_, language) != supported_.end();
  };
  const std::string& system = engine::The<engine::Device>().language;
  // A system in ChineseSimplified is looked up as Chinese, so it gets the variant "off01" and not
  // "cn".
  const Config* wanted = Find(system == "ChineseSimplified" ? "Chinese" : system);
  if (is_supported(wanted) && (force || !is_supported(current_))) current_ = wanted;
}

// Looks in the whole table, not just among the supported languages. An unknown name is logged and
// changes nothing.
void LanguageMgr::SetSavedLanguage(const std::string& language) {
  if (language == LanguageName()) return;
  if (const Config* saved = Find(language))
    current_ = saved;
  else
    engine::The<engine::Log>().Error("没有找到有效的语言配置：" + language);
}

void LanguageMgr::Config::Describe(engine::TypeOf<Config>& type) {
  type.ForScripts("LanguageMgr").Field<&Config::LanguageName>().Field<&Config::Variant>();
}

void LanguageMgr::Describe(engine::TypeOf<LanguageMgr>& type) {
  type.ForScripts().StaticProperty("Instance", [] { return &Instance(); })
      .Computed("LanguageName", &LanguageMgr::LanguageName)
      .Computed("Variant", &LanguageMgr::Variant)
      .Method<&LanguageMgr::SetSupport>()
      .Method<&LanguageMgr::SetSavedLanguage>();
}

}  // namespace pelm
