/*
 * Runs a client against a local web server until the login appears, with broken answers, files
 * that can't be stored or damaged downloads on the way. The fixture publishes content newer than
 * the package, so there is something to fetch. A test arranges the server's answers, starts the
 * client, waits for the login or a message box, confirms the box and looks into the downloads
 * folder. Later tests send a client that has reached the login back to the update check and see
 * whether it repairs or completes what it has.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>

#include <algorithm>
#include <filesystem>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/pack/package_builder.h"
#include "config/client/client.h"
#include "config/files/md5_job.h"
#include "config/texts/string_const.h"
#include "engine/net/http.h"
#include "login/login_manager.h"
#include "tests/support/launch_world.h"
#include "update/files/file_list.h"
#include "update/resource_update_module.h"

namespace {

using engine::The;
using pelm::FileList;
using pelm::StringConst;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using Reply = tests::HttpServer::Reply;

/// A client that has the package, and a server with something newer.
class ContentUpdate : public tests::LaunchWorld {
 protected:
  ContentUpdate() { Publish({{"icons/more.txt", "other"}, {"sand/sand.txt", "a bundle that the package hasn't"}}); }

  static constexpr const char* kFolder = "/main/assets/Android/";
  static std::string Path(const std::string& name) { return pelm::BundleFolders::Downloads() + name; }
  void Confirm() { Press("UI_MessageBox_Local/Node_Dialog/Node_Buttons/Button_Ok"); }
  void ExpectUpdated() {
    RunToLogin();
    EXPECT_EQ(pelm::Client::Version, "1.0.1.1");
    EXPECT_THAT(engine::FilesIn(Path("")), Contains("sand.ormun3d"));
    EXPECT_THAT(engine::FilesIn(Path("")), Not(Contains(HasSubstr("New"))));
    while (!errors.empty()) ExpectLogged("");
  }
  // Holds once the list names each bundle in the folder. The quotes around the name keep
  // sand.ormun3d from being found inside a longer one. Tests that damage files wait for this, or
  // the other thread could write its list over the damage.
  void RunToWholeList() {  // of downloads, which another thread writes
    Run([] {
      const std::string list = engine::ReadFile(Path("FileList_verify.json")).bytes;
      return std::ranges::all_of(engine::FilesIn(Path("")), [&](const std::string& name) {
        return !name.ends_with(".ormun3d") || list.find('"' + name + '"') != list.npos;
      });
    });
  }
};

TEST_F(ContentUpdate, TriesAgainByItselfWhenTheServerHiccups) {
  const std::string address = kFolder + std::string("sand.ormun3d");
  // The two answers for this bundle are used up one after the other: first an error, then 3 of 8
  // bytes.
  server.AnswerOnce(address, {.status = 503});
  server.AnswerOnce(address, {.body = "a bundle", .cut_at = 3});
  server.AnswerOnce(kFolder + std::string("FileList.json.md5"), {.status = 500});
  // This text doesn't fit the digest, so the list has to be asked for again.
  server.AnswerOnce(kFolder + std::string("FileList.json"), {.body = "that of another moment"});
  Start();
  // Waiting for a box as well makes a question to the player fail the next check instead of
  // holding up the run.
  Run([&] { return Find("ui_login_panel") || !Box().empty(); });
  EXPECT_EQ(Box(), "");
  ExpectUpdated();
}

TEST_F(ContentUpdate, TakesNoFileButTheOneThatWasPublished) {
  const std::string bundle = engine::ReadFile(pelm::BundleFolders::Package() + "shader.ormun3d").bytes;
  server.AnswerOnce(kFolder + std::string("lua_config_client.ormun3d"), {.body = "no bundle"});
  server.AnswerOnce(kFolder + std::string("Android"), {.body = "no bundle"});
  // This is a whole bundle, but another one, so trying to open it would not give it away; it has
  // to be held against the published list.
  server.AnswerOnce(kFolder + std::string("sand.ormun3d"), {.body = bundle});
  Start();
  // Each wrong answer is given once, so each confirmation gets past one file and the next box is
  // about another.
  for (const int text : {111, 108, 108}) {
    Run([&] { return !Box().empty(); });
    EXPECT_EQ(Box(), StringConst::GetText(text));
    EXPECT_FALSE(engine::IsFile(Path("sand.ormun3d")));
    Confirm();
  }
  ExpectUpdated();
}

TEST_F(ContentUpdate, AsksThePlayerWhenAFileCannotBeStored) {
  // A folder with something in it can't be replaced by a file of the same name.
  std::filesystem::create_directories(Path("sand.ormun3d") + "/something else");
  Start();
  Run([&] { return !Box().empty(); });
  EXPECT_EQ(Box(), StringConst::GetText(108));
  std::filesystem::remove_all(Path("sand.ormun3d"));
  Confirm();
  ExpectUpdated();
}

TEST_F(ContentUpdate, LosesNothingThatIsUnderWayToAFileThatCannotBeHad) {
  const std::string large = kFolder + std::string("sand.ormun3d"), missing = kFolder + std::string("icons.ormun3d");
  const std::string body = engine::ReadFile(pelm::PublishedContent(package) + "/Android/sand.ormun3d").bytes;
  server.AnswerOnce(large, {.body = body, .stall_at = body.size() / 2});
  const std::string icons = engine::ReadFile(pelm::PublishedContent(package) + "/Android/icons.ormun3d").bytes;
  server.Answer(missing, Reply{.status = 404});
  // The high limit keeps the stalled download from being given up while the box waits.
  The<engine::Http>().silence_limit = 60;
  Start();
  Run([&] { return !Box().empty(); });
  server.Answer(missing, icons);
  // Drops the requests made so far, so that the last check sees those after the confirmation. The
  // bundle that stalled halfway must not be among them: its first request has to finish it.
  Asked();
  Confirm();
  Run([&] { return engine::IsFile(Path("icons.ormun3d")); });
  server.GoOn();
  ExpectUpdated();
  EXPECT_THAT(Asked(), Not(Contains(large)));
}

TEST_F(ContentUpdate, GoesOnWhileTheDiskIsBusy) {
  const std::string body = engine::ReadFile(pelm::PublishedContent(package) + "/Android/sand.ormun3d").bytes;
  server.AnswerOnce(kFolder + std::string("sand.ormun3d"), {.body = body, .stall_at = 1});
  The<engine::Http>().silence_limit = 60;
  Start();
  Run([] { return engine::IsFile(Path("icons.ormun3d")); });
  const std::string list = Path("FileList_verify.json") + std::string(engine::kUnfinished);
  ASSERT_EQ(mkfifo(list.c_str(), 0600), 0);  // who writes the list of downloads waits for a reader
  Seconds(6);
  server.GoOn();
  RunToLogin();
  // The writer still waits at the pipe, so its work has to outlive the module that began it.
  pelm::ResourceUpdateModule::GetInst()->ReleaseModule();  // as the game begins
  Frames();
  // The text doesn't matter: opening the pipe for reading lets the writer go on.
  engine::ReadFile(list);
  RunToWholeList();
  ExpectLogged("can't write");  // into a pipe; the next time it was a file
}

TEST_F(ContentUpdate, ComesFromTheServerThatAnswers) {
  ASSERT_EQ(engine::WriteFile(sources + "/package/extra.json",
                              R"({"FileServerUrl": "http://127.0.0.1:1/; )" + server.Url() + R"("})"),
            "");
  // The package is built again to take in the changed addresses, and then something newer than
  // this package has to be published.
  pelm::BuildPackage(sources, package);
  Publish({{"sand/sand.txt", "another than that of the package"}});
  Start();
  RunToLogin();
  EXPECT_THAT(engine::FilesIn(Path("")), Contains("sand.ormun3d"));
  EXPECT_EQ(std::ranges::count_if(warnings, [](const auto& line) { return line.find(":1/") != line.npos; }), 5)
      << "the other one is asked once";
}

TEST_F(ContentUpdate, TakesFilesOfAnyName) {
  // In an address # and ? would end the path and %20 would mean a space, so the name has to be
  // escaped for the request but stored as it is.
  Publish({{"sand#1%20?/sand.txt", "fine"}});
  Start();
  RunToLogin();
  EXPECT_THAT(engine::FilesIn(Path("")), Contains("sand#1%20?.ormun3d"));
}

TEST_F(ContentUpdate, NoticesThatSomethingNewerWasPublishedMeanwhile) {
  server.Answer(kFolder + std::string("sand.ormun3d"), Reply{.status = 404});
  Start();
  Run([&] { return !Box().empty(); });
  // The bundle has changed and no longer fits the list read before. Trying again must fetch the
  // list too, or this file could never be accepted.
  Publish({{"sand/sand.txt", "finer"}});
  Confirm();
  RunToLogin();
  EXPECT_THAT(engine::ReadFile(Path("FileList.json")).bytes, HasSubstr("sand.ormun3d"));
  while (!warnings.empty()) ExpectLogged("");
}

TEST_F(ContentUpdate, AsksBeforeALargeDownload) {
  std::string large(3 << 20, ' ');
  uint32_t noise = 1;
  // Noise can't be packed much smaller, so the download stays at about 3 MB. The upper 8 bits are
  // taken because the lowest ones of such a generator repeat soon; the unsigned product may wrap.
  for (char& byte : large) byte = static_cast<char>((noise = noise * 1664525 + 1013904223) >> 24);
  Publish({{"sand/sand.txt", large}});
  Say("main/notice.json", R"({"type": 2, "onceoneday": 1, "noticeversion": ""})");
  Start();
  Run([&] { return !Box().empty(); });
  EXPECT_THAT(Box(), HasSubstr("3."));
  EXPECT_FALSE(engine::IsFile(Path("sand.ormun3d")));
  Confirm();
  RunToLogin();
  EXPECT_TRUE(engine::IsFile(Path("sand.ormun3d")));
}

TEST_F(ContentUpdate, CanBeWipedByThePlayer) {
  Start();
  Run([] { return engine::IsFile(Path("sand.ormun3d")) && pelm::ResourceUpdateModule::GetInst()->Panel(); });
  pelm::ResourceUpdateModule::GetInst()->DeleteLocalCacheDialog();
  Frames(2);
  EXPECT_EQ(Box(), StringConst::GetText(110));
  // Requests up to here are dropped, so finding the bundle among the later ones shows that it was
  // really deleted.
  Asked();
  Confirm();
  ExpectUpdated();
  EXPECT_THAT(Asked(), Contains(kFolder + std::string("sand.ormun3d")));
}

TEST_F(ContentUpdate, RepairsWhatWasDamagedMeanwhile) {
  Start();
  ExpectUpdated();
  RunToWholeList();
  for (const char* name : {"FileList.json", "FileList_verify.json", "sand.ormun3d"}) {
    ASSERT_EQ(engine::WriteFile(Path(name), "damaged"), "");
  }
  // Stands for a file whose writing was cut short; the update has to clear it away.
  ASSERT_EQ(engine::WriteFile(Path("icons.ormun3d.1.~new"), "half"), "");
  pelm::LoginManager::Instance()->JumpToCheckUpdate();
  // The former login panel has to vanish first, or the wait for the login would end at once with
  // it.
  Run([] { return Find("ui_login_panel") == nullptr; });
  ExpectUpdated();
  EXPECT_NE(engine::ReadFile(Path("sand.ormun3d")).bytes, "damaged");
  EXPECT_FALSE(engine::IsFile(Path("icons.ormun3d.1.~new")));
}

TEST_F(ContentUpdate, RepairsWhatTheGameFindsDamaged) {
  Start();
  ExpectUpdated();
  RunToWholeList();
  const std::string path = Path("sand.ormun3d"), whole = engine::ReadFile(path).bytes;
  std::string damaged = whole;
  // One bit differs and the size is the same, so the damage shows only when the contents are read.
  damaged[damaged.size() - 10] ^= 1;
  ASSERT_EQ(engine::WriteFile(path, damaged), "");
  pelm::AssetBundleLoadTask::LoadAssetbundleSync(pelm::BundleFolders::Downloads(), "sand.ormun3d")->LoadAll();
  ExpectLogged("damaged");
  pelm::LoginManager::Instance()->JumpToCheckUpdate();
  Run([] { return Find("ui_login_panel") == nullptr; });
  ExpectUpdated();
  EXPECT_EQ(engine::ReadFile(path).bytes, whole);
}

TEST_F(ContentUpdate, RepairsFilesWithoutWhichTheGameCannotStart) {
  Publish({{"lua_64/More.lua", "-- more"}});
  Start();
  RunToLogin();
  const std::string path = Path("lua_64.ormun3d"), scripts = engine::ReadFile(path).bytes;
  // As long as before but no bundle, so the size gives nothing away. The manifest below is a whole
  // one, but that of the package, which doesn't know sand.ormun3d.
  ASSERT_EQ(engine::WriteFile(path, std::string(scripts.size(), 'x')), "");
  const std::string former_manifest = engine::ReadFile(package + "/Android/Android").bytes;
  ASSERT_EQ(engine::WriteFile(Path("Android"), former_manifest), "");
  pelm::LoginManager::Instance()->JumpToCheckUpdate();
  Run([&] { return !Box().empty(); });
  Confirm();
  RunToLogin();
  EXPECT_EQ(engine::ReadFile(path).bytes, scripts);
  EXPECT_TRUE(The<pelm::BundleFolders>().manifest->bundles.contains("sand.ormun3d"));
  while (!errors.empty()) ExpectLogged("");
}

TEST_F(ContentUpdate, BringsALanguageThatThePackageHasNot) {
  const std::string name = "more.ormun3d.en", bytes = "a bundle";
  FileList list = FileList::Parse(engine::ReadFile(package + "/Android/FileList.json").bytes);
  list.Set({name, static_cast<int64_t>(bytes.size()), pelm::MD5Job::Md5Sum(bytes)});
  server.Answer(kFolder + name, bytes);
  server.Answer(kFolder + std::string("FileList.json"), list.ToText());
  server.Answer(kFolder + std::string("FileList.json.md5"), pelm::MD5Job::Md5Sum(list.ToText()));
  Say("main/server_list.json", R"({"version_max": "1.0.0"})");
  Start();
  for (const char* what : {"at first", "after a run that ended between the list and its digest"}) {
    RunToLogin();
    EXPECT_THAT(The<pelm::BundleFolders>().downloaded, Contains(name)) << what;
    // Prepares the second round: the list stays but its digest is gone, and the extra file has to
    // be known all the same.
    ASSERT_EQ(engine::DeleteFile(Path("FileList.json.md5")), "");
    pelm::LoginManager::Instance()->JumpToCheckUpdate();
    Run([] { return Find("ui_login_panel") == nullptr; });
  }
}

TEST_F(ContentUpdate, LosesNoVersionWhoseUploadIsUnderWay) {
  Start();
  RunToLogin();
  const std::string digest = kFolder + std::string("FileList.json.md5"),
                    former = engine::ReadFile(Path("FileList.json.md5")).bytes;
  const std::string version = Publish({{"sand/sand.txt", "finer"}, {"shell/shell.txt", "new"}});
  const std::string latest = engine::ReadFile(pelm::PublishedContent(package) + "/Android/FileList.json.md5").bytes;
  // In the first round the list and bundles are new but the digest is old, so the client stays
  // with what it has. It must not note the new version as done, or the second round would bring
  // nothing.
  for (const std::string& uploaded : {former, latest}) {  // it comes last
    server.Answer(digest, uploaded);
    pelm::LoginManager::Instance()->JumpToCheckUpdate();
    Run([] { return Find("ui_login_panel") == nullptr; });
    RunToLogin();
    EXPECT_EQ(The<pelm::BundleFolders>().manifest->bundles.contains("shell.ormun3d"), uploaded == latest);
  }
  EXPECT_EQ(pelm::Client::Version, version);
  EXPECT_EQ(engine::ReadFile(Path("FileList.json.md5")).bytes, latest);
}

TEST_F(ContentUpdate, BringsEverythingToAPackageWithoutContent) {
  pelm::Client::Client_Config().IncludeAssetBundle = false;
  for (const std::string& name : engine::FilesIn(package + "/Android")) {
    // Of the list just its digest is left, and of the bundles a single one, so lua_64.ormun3d and
    // the others have to come from the server.
    const bool is_needed = name == "lua_config_client.ormun3d" || name == "FileList.json.md5";
    if (!is_needed) std::filesystem::remove(package + "/Android/" + name);
  }
  Start();
  ExpectUpdated();
  EXPECT_FALSE(pelm::ContentUpdate::IsMiniClient());
  EXPECT_THAT(engine::FilesIn(Path("")), Contains("lua_64.ormun3d"));
}

}  // namespace
