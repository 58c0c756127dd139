/*
 * Runs downloads and uploads against servers inside the test and checks what a listener, the
 * player and the log get to know of them. The fixture takes the client to the login first, since
 * the dialog and its buttons are looked up in the running interface. One test leads the download
 * manager through its dialog of failure, the other gives the FTP tool a password and a server that
 * must not see it.
 */
#include <gmock/gmock.h>

#include "config/visit.h"
#include "framework/facade/app_facade.h"
#include "tests/support/ftp_server.h"
#include "tests/support/launch_world.h"
#include "update/download_manager.h"
#include "update/ftp_tool.h"
#include "update/http_downloader.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

class DownloadsForScripts : public tests::LaunchWorld {
 protected:
  DownloadsForScripts() {
    Start();
    RunToLogin();
  }
  static constexpr const char* kButtons = "UI_MessageBox_Local/Node_Dialog/Node_Buttons/";
};

TEST_F(DownloadsForScripts, AskThePlayerWhetherToGoOn) {
  auto& downloads = *pelm::AppFacade::Instance().GetManager<pelm::DownloadManager>("DownloadManager");
  std::string news;
  const auto listen = [&](std::string text) { news = std::move(text); };
  server.Answer("/news.txt", "\xEF\xBB\xBFLand ahoy");
  // As many failures are queued as there are pauses. The dialog is expected after them, and the
  // press of OK leads to the normal answer, whose byte order mark must be gone.
  for (size_t i = 0; i < std::size(pelm::HttpDownloader::kPauses); ++i) {
    server.AnswerOnce("/news.txt", {.status = 500});
  }
  downloads.HttpDownload(server.Url(), "/news.txt", listen, 1);
  Run([] { return Find(std::string(kButtons) + "Button_Ok") != nullptr; });
  Press(std::string(kButtons) + "Button_Ok");
  Run([&] { return !news.empty(); });
  EXPECT_EQ(news, "Land ahoy");

  news.clear();
  // This file can be had, so only the closed callback keeps the news empty.
  downloads.CloseCallBack(downloads.HttpDownload(server.Url(), "/news.txt", listen, 1));
  downloads.HttpDownload(server.Url(), "/none.txt", listen, 1);
  Run([] { return Find(std::string(kButtons) + "Button_Ok") != nullptr; });
  Press(std::string(kButtons) + "Button_Cancel");
  Seconds(1);
  EXPECT_EQ(news, "");
  ExpectLogged("[DownloadManager]");
  ExpectLogged("[DownloadManager]");

  downloads.HttpDownload(server.Url(), "/none.txt", listen, 1);
  // The visit ends while the download is still failing, and twenty seconds later no dialog may
  // have come.
  engine::The<pelm::Visit>().End();
  Seconds(20);
  EXPECT_FALSE(Find(std::string(kButtons) + "Button_Ok")) << "about something of the former visit";
}

TEST_F(DownloadsForScripts, KeepPasswordsFromServersThatCannotEncrypt) {
  tests::FtpServer ftp;
  pelm::FTPTool::SetUsrPwd("me", "secret");
  pelm::FTPTool::UploadStr(ftp.Url("/log.txt"), "all is well");
  // An error shows that the upload is over, so the commands are complete when they are searched.
  Run([&] { return !errors.empty(); });
  EXPECT_THAT(ftp.Commands(), testing::Not(Contains(HasSubstr("secret"))));
  EXPECT_THAT(errors, testing::Not(Contains(HasSubstr("secret"))));
  ExpectLogged("[FTPTool] An upload failed");
  EXPECT_THROW(pelm::FTPTool::Download("file:///etc/passwd"), std::invalid_argument);
}

}  // namespace
