/*
 * Turns one entry of the notice list into a NoticeInfo and picks the texts to show from it. The
 * constructor reads the numbers and the default texts first, then the translations into
 * languages_. Title, Content and ButtonText use the client's own texts where UsesClientTexts says
 * so, and otherwise go through Find, which knows the player's language. IsNoticeSeen compares
 * versions for whoever remembers them.
 */
#include "update/notice/notice_info.h"

#include <array>

#include "config/client/client.h"
#include "config/data/json_reading.h"
#include "config/servers/server_list_config.h"
#include "config/texts/language_mgr.h"
#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/base/number_text.h"
#include "engine/data/format.h"
#include "engine/data/json.h"

namespace pelm {

using engine::Json;

/// Some servers write an object as a text that holds it.
static Json ObjectIn(const Json& value) {
  // A null, whether it was there as such or came out of the text, becomes an empty object, so
  // callers can look for members without a check.
  Json object = value.is_string() ? engine::ParseJson(value.get_ref<const std::string&>()) : value;
  return object.is_null() ? Json::object() : ToObject(object);
}

/// What can't be read costs no more than itself.
static int Int(const Json& entry, const char* name) {
  try {
    return ToInt(MemberIfAny(entry, name));
  } catch (const JsonConversionError& error) {
    engine::The<engine::Log>().Warning("notice.json: " + error.In(entry) + ". It is left out");
    return 0;
  }
}

NoticeInfo::NoticeInfo(const Json& entry)
    : type(static_cast<NoticeInfoType>(Int(ToObject(entry), "type"))),
      show(Int(entry, "show") == 1),
      skip(Int(entry, "skip") != 0),
      onceoneday(Int(entry, "onceoneday") == 1),
      messagebox(Int(entry, "messagebox") == 1),
      stringconst(Int(entry, "stringconst") != 0),
      url(Written(MemberIfAny(entry, "url"))),
      noticeversion(Written(MemberIfAny(entry, "noticeversion"))),
      texts_(ReadTexts(entry)) {
  // Each language is stored under its name as written, which has to equal LanguageName() for Find
  // to meet it.
  engine::Guard("The languages of a notice", [&] {
    const Json languages = ObjectIn(MemberIfAny(entry, "multilingual"));
    for (const auto& [language, texts] : languages.items()) {
      languages_[language] = ReadTexts(ObjectIn(texts));
    }
  });
}

// A missing key gives nullopt, so that Find can fall back. A key with an empty text is a value,
// and hides the default.
NoticeInfo::Texts NoticeInfo::ReadTexts(const Json& entry) {
  const auto text = [&](const char* name) {
    return entry.contains(name) ? std::optional(Written(entry[name])) : std::nullopt;
  };
  return {text("title"), text("content"), text("btntext")};
}

std::string NoticeInfo::Title() const { return UsesClientTexts() ? StringConst::GetText(302) : Find(&Texts::title); }

std::string NoticeInfo::Content() const {
  if (!UsesClientTexts()) return Find(&Texts::content);
  const ServerListConfig& servers = ServerListConfig::Instance();
  return engine::Format(StringConst::GetText(303), Client::Version, servers.GetServerMinVersoin(),
                        servers.GetServerMaxVersoin());
}

std::string NoticeInfo::ButtonText() const {
  return UsesClientTexts() ? StringConst::GetText(304) : Find(&Texts::btntext);
}

// Falls back text by text, not language by language: if German has only the title "Willkommen", a
// German player gets that title with the default content and button text.
std::string NoticeInfo::Find(std::optional<std::string> Texts::*text) const {
  const auto language = languages_.find(LanguageMgr::Instance().LanguageName());
  if (language != languages_.end() && language->second.*text) return *(language->second.*text);
  return (texts_.*text).value_or("");
}

// Compares the first three parts as numbers from left to right: with "1.0.2" seen, "1.0.10" is
// new, as 10 > 2, though as text it would come earlier. Missing parts are 0, so "1.0" equals
// "1.0.0".
bool IsNoticeSeen(const std::string& version, const std::string& seen) {
  const auto numbers = [](const std::string& text) {
    std::array<int, 3> numbers{};
    const auto parts = engine::Split(text, '.');
    for (size_t i = 0; i < std::min(parts.size(), numbers.size()); ++i) {
      numbers[i] = engine::ParseInteger(parts[i]).value_or(0);
    }
    return numbers;
  };
  return version != "0.0.0" && numbers(seen) >= numbers(version);
}

}  // namespace pelm
