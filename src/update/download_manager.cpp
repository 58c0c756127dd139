#include "update/download_manager.h"

#include "engine/base/log.h"
#include "engine/data/text_encoding.h"
#include "engine/type/type_of.h"
#include "script/boxes/question.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "text/language_service.h"
#include "update/http_downloader.h"

namespace pelm {

int DownloadManager::HttpDownload(std::string server, std::string file, std::function<void(std::string text)> callback,
                                  int hint) {
  const int request = ++latest_request_;
  callbacks_[request] = std::move(callback);
  StartRoutine(Download(std::move(server), std::move(file), request, hint));
  return request;
}

void DownloadManager::CloseCallBack(int request) { callbacks_.erase(request); }

namespace {

/// The player is asked to wait as long as one of these lives.
struct Waiting {
  Waiting() { UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NORMALWAITTING); }
  ~Waiting() { UI_Waiting_Panel_Manager::GetInstance().HideUI(FloatType::NORMALWAITTING); }
};

}  // namespace

engine::Routine DownloadManager::Download(std::string server, std::string file, int request, int hint) {
  const Waiting waiting;
  for (;;) {
    HttpDownloader downloader({server});
    const engine::FileContent content = co_await downloader.Download(file);
    if (content) {
      const auto callback = callbacks_.extract(request);
      if (callback && callback.mapped()) callback.mapped()(engine::DecodeText(content.bytes));
      co_return;
    }
    engine::The<engine::Log>().Error("[DownloadManager]" + content.error);
    UI_MessageBox_Info question;
    question.ContentText = LanguageService::Instance().GetFromFile(TextType::HINT, hint);
    const Answer answer = co_await Ask(std::move(question));
    if (answer == Answer::Ok) continue;
    CloseCallBack(request);
    co_return;
  }
}

void DownloadManager::Describe(engine::TypeOf<DownloadManager>& type) {
  type.Base<Manager>()
      .ForScripts("LuaFramework")
      .Method<&DownloadManager::HttpDownload>()
      .Method<&DownloadManager::CloseCallBack>();
}

}  // namespace pelm
