/*
 * Checks the word filter, its prime numbers, the conversion between UTF-8 and UTF-16, and the
 * choice of a language. Word lists and character ranges come from small JSON tables that a test
 * puts into bundles before it initializes the filter. Where a mistake is provoked, the test also
 * takes the logged line out, as it would fail at the end otherwise.
 */
#include "config/texts/language_mgr.h"
#include "engine/device/device.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"
#include "text/filter/fast_filter.h"
#include "text/filter/filter_prime_table.h"
#include "text/utf16.h"
#include "text/word_filter_manager.h"

namespace {

using engine::The;
using pelm::FilterPrimeTable;
using pelm::LanguageMgr;
using pelm::WordFilterManager;

class Words : public tests::World {
 protected:
  WordFilterManager& filter = WordFilterManager::Instance();

  void Load(const std::string& words, const std::string& ranges) {
    tests::StartBundles({{"lua_config_normal/BadWords.json", words}, {"lua_config_normal/CodeRanges.json", ranges}});
  }
};

// Each range is a pair of hexadecimal code points, with or without 0x and in either case: 4E00 to
// 9FA5, the digits 30 to 39, and the small letters 61 to 7A. "A" is 41 and lies in none of them,
// which is why "中3A" has something that isn't text.
constexpr const char* kRanges = R"({"id": [1, 2, 3], "from": ["4E00", "0x30", "61"], "to": ["9FA5", "39", "7a"]})";

TEST_F(Words, ThatAreForbiddenAreFoundAndMasked) {
  EXPECT_FALSE(filter.HasFilterWord("evil"));  // nothing is loaded yet
  Load(R"({"id": [1, 2, 3], "string": ["evil", "坏人", "ill"]})", kRanges);
  EXPECT_TRUE(filter.Initialize());
  // In "evill" two words overlap: "evil" covers letters 0 to 3 and "ill" 2 to 4, so all five are
  // masked. A space within a word or a capital letter prevents a match. The emoji takes two UTF-16
  // units and must come through whole, with the mask right behind it.
  struct {
    const char *text, *masked;
  } rows[] = {{"an evil plan", "an **** plan"},
              {"evill", "*****"},
              {"大坏人!", "大**!"},
              {"坏 人", "坏 人"},
              {"eviL", "eviL"},
              {"\U0001F600ill", "\U0001F600***"},
              {"", ""}};
  for (const auto& row : rows) {
    EXPECT_EQ(filter.Filter(row.text, "*"), row.masked);
    EXPECT_EQ(filter.HasFilterWord(row.text), std::string(row.text) != row.masked) << row.text;
  }
  EXPECT_FALSE(filter.HasNontext("中3a"));
  EXPECT_TRUE(filter.HasNontext("中3A"));
  filter.Release();
  EXPECT_FALSE(filter.HasFilterWord("evil"));
}

TEST_F(Words, AreReadUpToTheFirstMistake) {
  // The second word is longer than the 16 characters that the message allows. Reading ends there,
  // so "one" is known and "three" isn't.
  Load(R"({"id": [1, 2, 3], "string": ["one", "aaaaaaaaaaaaaaaaa", "three"]})", kRanges);
  EXPECT_FALSE(filter.Initialize());
  ExpectLogged("参数最大16个字符");
  EXPECT_TRUE(filter.HasFilterWord("one"));
  EXPECT_FALSE(filter.HasFilterWord("three"));
  // The word table is empty this time, so the failure can only come from the range, whose start
  // isn't a hexadecimal number.
  Load(R"({"id": [], "string": []})", R"({"id": [1], "from": ["xyz"], "to": ["9"]})");
  EXPECT_FALSE(filter.Initialize());
  ExpectLogged("xyz");
}

TEST_F(Words, PrimesAreChosenForTheTables) {
  // The result is a prime that is no smaller than the minimum, but not always the nearest: 4 gives
  // 7 and not 5.
  const std::pair<int, int> rows[] = {{-5, 3}, {3, 3}, {4, 7}, {7199369, 7199369}, {7199370, 7199371}};
  for (auto [minimum, prime] : rows) EXPECT_EQ(FilterPrimeTable::NextPrime(minimum), prime);
  EXPECT_TRUE(FilterPrimeTable::IsPrimeNumber(2));
  EXPECT_FALSE(FilterPrimeTable::IsPrimeNumber(25));
}

TEST_F(Words, SurviveTheWayToCodeUnitsAndBack) {
  for (const char* text : {"plain", "ä中한ไ", "\U0001F600"}) EXPECT_EQ(pelm::ToUtf8(pelm::ToUtf16(text)), text);
  // FF can't begin a character, and E4 B8 lacks its third byte. Each of the two mistakes becomes
  // one U+FFFD, and the z after them is kept.
  EXPECT_EQ(pelm::ToUtf8(pelm::ToUtf16("a\xFF\xE4\xB8z")), "a\uFFFD\uFFFDz");
}

TEST_F(Words, AreInALanguageThatTheClientOffers) {
  The<engine::Device>().language = "Korean";
  LanguageMgr languages;
  EXPECT_EQ(languages.Variant(), "off01");  // nothing else is offered
  languages.SetSupport({"English", "Korean"}, false);
  EXPECT_EQ(languages.LanguageName(), "Korean");
  The<engine::Device>().language = "English";
  languages.SetSupport({"English", "Korean", "Klingon"}, false);
  ExpectLogged("【Language】配置了不支持的语言：Klingon");
  EXPECT_EQ(languages.Variant(), "kr");  // stays where it can
  // A saved language needn't be among the supported ones: German wasn't offered above and is taken
  // all the same.
  languages.SetSavedLanguage("German");
  EXPECT_EQ(languages.Variant(), "de");
  languages.SetSavedLanguage("Klingon");
  ExpectLogged("没有找到有效的语言配置：Klingon");
}

}  // namespace
