/*
 * Fetches text files for scripts, with one routine for each request. HttpDownload files the
 * callback under a new number and starts Download, which looks it up by that number only once the
 * text is there, so CloseCallBack works at any time before. Callbacks and routines belong to the
 * visit and go with it.
 */
#include "update/download_manager.h"

#include <map>
#include <vector>

#include "config/visit.h"
#include "engine/base/log.h"
#include "engine/data/text_encoding.h"
#include "engine/type/type_of.h"
#include "script/boxes/question.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "text/language_service.h"
#include "update/http_downloader.h"

namespace pelm {

namespace {

/// They end with the visit, as the scripts do that wait for them: nobody is asked about them at the login.
struct Downloads {
  std::map<int, std::function<void(std::string text)>> callbacks;
  std::vector<engine::RoutineHandle> running;
  ~Downloads() {
    for (engine::RoutineHandle& download : running) download.Stop();
  }
};

/// The player is asked to wait as long as one of these lives.
struct Waiting {
  Waiting() { UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NORMALWAITTING); }
  ~Waiting() { UI_Waiting_Panel_Manager::GetInstance().HideUI(FloatType::NORMALWAITTING); }
};

}  // namespace

int DownloadManager::HttpDownload(std::string server, std::string file, std::function<void(std::string text)> callback,
                                  int hint) {
  const int request = ++latest_request_;
  auto& [callbacks, running] = OfVisit<Downloads>();
  // Stored before the routine starts, so that it is found however soon the text arrives.
  callbacks[request] = std::move(callback);
  // Routines that are done are dropped here, or the list would grow with each request.
  std::erase_if(running, [](const engine::RoutineHandle& download) { return download.IsDone(); });
  running.push_back(StartRoutine(Download(std::move(server), std::move(file), request, hint)));
  return request;
}

void DownloadManager::CloseCallBack(int request) { OfVisit<Downloads>().callbacks.erase(request); }

engine::Routine DownloadManager::Download(std::string server, std::string file, int request, int hint) {
  // It lives as long as the loop, so the question and further attempts are covered too.
  const Waiting waiting;
  for (;;) {
    HttpDownloader downloader({server});
    const engine::FileContent content = co_await downloader.Download(file);
    if (content) {
      // Taken out before the call, the callback runs at most once and may itself start or close
      // requests. If it was closed meanwhile, the text is dropped.
      const auto callback = OfVisit<Downloads>().callbacks.extract(request);
      if (callback && callback.mapped()) callback.mapped()(engine::DecodeText(content.bytes));
      co_return;
    }
    engine::The<engine::Log>().Error("[DownloadManager]" + content.error);
    UI_MessageBox_Info question;
    question.ContentText = LanguageService::Instance().GetFromFile(TextType::HINT, hint);
    const Answer answer = co_await Ask(std::move(question));
    if (answer == Answer::Ok) continue;
    // The script isn't told: its callback goes uncalled.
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
