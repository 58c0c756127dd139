// What decides: which files are needed from where, which pictures come when, which notices are new.

#include <gmock/gmock.h>

#include "assets/bundles/bundle_folders.h"
#include "config/cipher/des_helper.h"
#include "config/client/client.h"
#include "config/client/package_cipher.h"
#include "config/texts/language_mgr.h"
#include "engine/data/json.h"
#include "engine/device/files.h"
#include "tests/support/world.h"
#include "update/files/content_folder.h"
#include "update/files/content_places.h"
#include "update/files/file_list.h"
#include "update/notice/notice_info.h"
#include "update/panel/loading_images.h"
#include "update/patch/download_meter.h"

namespace {

using pelm::ClientVersionNewType;
using pelm::FileList;
using testing::ElementsAre;
using testing::IsEmpty;

// Needs no login and no server: the rules are called directly, with lists and texts made up here.
class UpdateRules : public tests::World {};

// The size is 1 throughout, so files differ by name and digest only.
FileList List(std::vector<std::pair<std::string, std::string>> files) {
  FileList list;
  for (const auto& [name, digest] : files) list.Set({name, 1, digest});
  return list;
}

TEST_F(UpdateRules, ContentComesFromWhereItIsRight) {
  // One file for each case: a is right in the package, b is old there but right among the
  // downloads, c is old among the downloads, and d is nowhere and has variants for two languages.
  const FileList server = List({{"a.ormun3d", "1"},
                                {"b.ormun3d", "1"},
                                {"c.ormun3d", "1"},
                                {"d.ormun3d", "1"},
                                {"d.ormun3d.de", "1"},
                                {"d.ormun3d.en", "1"}});
  const FileList package = List({{"a.ormun3d", "1"}, {"b.ormun3d", "0"}});
  const FileList downloads = List({{"b.ormun3d", "1"}, {"c.ormun3d", "0"}});
  const auto find = [&](ClientVersionNewType current, bool is_review = false) {
    return pelm::FindContent({server, package, downloads, current, "en", "type", is_review});
  };

  // Digests decide here. The package has b with 0 where the server has 1, so b comes from the
  // downloads, while c and d are needed. Of the variants only that of the language asked for, en,
  // is wanted.
  auto places = find(ClientVersionNewType::ServerNew_DPath);
  EXPECT_THAT(places.LoadFromSPathABFileList, ElementsAre("a.ormun3d"));
  EXPECT_THAT(places.LoadFromDPathABFileList, ElementsAre("b.ormun3d"));
  EXPECT_THAT(places.NeedUpdateABFileList, ElementsAre("c.ormun3d", "d.ormun3d", "d.ormun3d.en"));
  EXPECT_EQ(places.updated, 1);

  // So b is taken from the package in spite of its digest. The plain d is missed with a line in
  // the log and isn't downloaded, but its variant is.
  places = find(ClientVersionNewType::SPathNew);  // the package counts as it is
  EXPECT_THAT(places.LoadFromSPathABFileList, ElementsAre("a.ormun3d", "b.ormun3d"));
  EXPECT_THAT(places.NeedUpdateABFileList, ElementsAre("c.ormun3d", "d.ormun3d.en"));
  ExpectLogged("[d.ormun3d] can't find in SPath.");

  // In a review d and its variant, which are in neither list, are not asked for. Only c remains,
  // which has an old download.
  EXPECT_THAT(find(ClientVersionNewType::ServerNew_DPath, true).NeedUpdateABFileList, ElementsAre("c.ormun3d"));
}

TEST_F(UpdateRules, FileListsNameNothingOutsideTheirFolder) {
  const FileList list = FileList::Parse(R"({
      "\"quoted.ormun3d\"": {"size": 5000000000, "MD5": "f0"}, "sub/b.ormun3d": {"size": 1, "MD5": "f1"},
      "Android": {"size": 1, "MD5": ""}, "../evil": {"size": 1, "MD5": ""}, "/etc/evil": {"size": 1, "MD5": ""},
      "a\\b": {"size": 1, "MD5": ""}, "FileList.json": {"size": 1, "MD5": ""}, "client.jsonNew": {"size": 1, "MD5": ""},
      "Android/x": {"size": 1, "MD5": ""}, "AndroidNew": {"size": 1, "MD5": ""}, "x.~new": {"size": 1, "MD5": ""}})");
  // Of eleven names two are kept. The quotes around the first are taken off, and a folder below is
  // allowed, but not a way out of the folder, a backslash, or a name that the client uses for its
  // own files.
  ASSERT_EQ(list.Entries().size(), 2);
  // The size is more than 32 bits can hold, which end at 4,294,967,295.
  EXPECT_EQ(list.Find("quoted.ormun3d")->size, 5'000'000'000);
  EXPECT_EQ(FileList::Parse(list.ToText()).ToText(), list.ToText());
  while (!errors.empty()) ExpectLogged("which can't be a content file");
  // A bad name costs only its entry, but broken text or a negative size refuses the whole list.
  EXPECT_ANY_THROW(FileList::Parse("[1"));
  EXPECT_ANY_THROW(FileList::Parse(R"({"a": {"size": -1, "MD5": ""}})"));
}

TEST_F(UpdateRules, ListsOfThePackageAreDeciphered) {
  auto& folders = engine::The<engine::Folders>();
  folders.package = folders.data + "/package";
  auto& settings = pelm::Client::Client_Config();
  settings.FileDESEncryptorKey = pelm::DESHelper::GetEncryptorKey();
  settings.FileDESEncryptorIV = pelm::DESHelper::GetEncryptorIV();
  // The package keeps its file list under this name, while callers go on asking for FileList.json.
  settings.encryptFileListName = "hidden";
  // Nothing has been written yet, and the read must return all the same instead of throwing.
  EXPECT_EQ(pelm::ReadPackageText("FileList.json"), "");
  for (const std::string text : {"", "{}"}) {
    // An empty file is stored as it is, without the cipher, and has to be read as empty too.
    const std::string stored = text.empty() ? "" : pelm::PackageCipher().Encipher(text);
    ASSERT_EQ(engine::WriteFile(pelm::BundleFolders::Package() + "hidden", stored), "");
    EXPECT_EQ(pelm::ReadPackageText("FileList.json"), text);
  }
}

TEST_F(UpdateRules, TheBarNeverGoesBack) {
  pelm::DownloadMeter meter(4 << 20);
  EXPECT_EQ(meter.Measure(1 << 20, 10)->size, "1.00M/4.00M");
  // Half a second after the last reading is too soon for a new one, so there is no result.
  EXPECT_FALSE(meter.Measure(2 << 20, 10.5));
  // From 10 to 11.25 seconds 2 MiB have come, and 2 / 1.25 is 1.60.
  EXPECT_EQ(meter.Measure(3 << 20, 11.25)->speed, "1.60 M/s");
  meter.Measure(1 << 20, 12.5);  // a part has to come again
  // The most that was reached, 3 of 4 MiB, still counts, though only 1 MiB is there now.
  EXPECT_FLOAT_EQ(meter.LoadedProcess(), 0.75f);
  // No progress since the loss gives zero and not a negative speed.
  EXPECT_EQ(meter.Measure(1 << 20, 14)->speed, "0 B/s");
  EXPECT_FLOAT_EQ(pelm::DownloadMeter(0).LoadedProcess(), 1) << "nothing to download";
  EXPECT_EQ(pelm::SpeedText(1024 * 1.5), "1.50 K/s");
}

TEST_F(UpdateRules, PicturesFollowTheirNumbers) {
  const auto order = pelm::OrderLoadingImages({"b_2", "b_0", "b_3", "b_1", "other"});
  // Results are places in the given list. b_0 is at 1 and comes first, then b_1, b_2 and b_3 at 3,
  // 0 and 2 make the round. The name without a number is left out.
  EXPECT_EQ(order.first, 1);
  EXPECT_THAT(order.round, ElementsAre(3, 0, 2));
  EXPECT_THAT(pelm::OrderLoadingImages({}).round, IsEmpty());
}

TEST_F(UpdateRules, NoticesAreNewWithTheirVersion) {
  // Parts are compared as numbers, so 1.0.10 is newer than 1.0.9. An older version than the seen
  // one counts as seen, 0.0.0 is new whatever was seen, and one that can't be read counts as seen.
  const struct {
    const char *version, *seen;
    bool is_seen;
  } rows[] = {{"1.0.2", "1.0.2", true}, {"1.0.3", "1.0.2", false}, {"1.0.10", "1.0.9", false},
              {"1.0", "1.0.1", true},   {"0.0.0", "9.9.9", false}, {"x.y", "0.0.0", true},
              {"2", "", false}};
  for (const auto& row : rows) EXPECT_EQ(pelm::IsNoticeSeen(row.version, row.seen), row.is_seen) << row.version;
}

TEST_F(UpdateRules, NoticesSpeakThePlayersLanguage) {
  pelm::LanguageMgr::Instance().SetSavedLanguage("English");
  // The languages are JSON inside a text of the JSON. English has a title but no content, so the
  // content falls back to the plain one, whose open brace must come through unchanged.
  const pelm::NoticeInfo notice(engine::ParseJson(R"({"type": 3, "title": "Hello", "content": "{0",
      "multilingual": "{\"English\": {\"title\": \"Ahoy\"}, \"German\": {\"content\": \"Moin\"}}"})"));
  EXPECT_EQ(notice.Title(), "Ahoy");
  EXPECT_EQ(notice.Content(), "{0");
  // Broken languages cost only the translation: the plain title stays, and the log tells of it.
  const pelm::NoticeInfo damaged(engine::ParseJson(R"({"type": 3, "title": "Hello", "multilingual": "{"})"));
  EXPECT_EQ(damaged.Title(), "Hello");
  ExpectLogged("The languages of a notice");
  // A field of the wrong kind is dropped with a warning, and the type beside it is still read.
  const pelm::NoticeInfo careless(engine::ParseJson(R"({"type": 3, "show": "yes"})"));
  EXPECT_EQ(careless.type, pelm::NoticeInfoType::LoginNotice);
  EXPECT_THAT(warnings,
              testing::Contains("notice.json: show: a whole number was expected, not a text. It is left out"));
}

}  // namespace
