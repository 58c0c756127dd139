/*
 * Runs downloads as routines beside the game's frames. AddEvent stores the callback and starts
 * Handle, which waits a frame and then, for a download, awaits Download. That one polls its
 * request frame by frame and hands progress and success to Report, which tells the callback first
 * and then sends the same data as a message.
 */
#include "framework/thread_manager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/net/http.h"
#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"

namespace pelm {

using engine::The;

void ThreadManager::AddEvent(const ThreadEvent& ev, Callback callback) {
  callback_ = std::move(callback);
  StartRoutine(Handle(ev));
}

void ThreadManager::Report(const NotiData& data) const {
  const Callback callback = callback_;  // it may add an event, and so put another one in its place
  engine::Guard("A report", [&] {
    if (callback) callback(data);
  });
  AppFacade::Instance().SendMessageCommand(data.evName, data.evParam);
}

// Takes the event by value, because the routine goes on after AddEvent has returned and its
// reference may have ended.
engine::Routine ThreadManager::Handle(ThreadEvent ev) {
  co_await engine::NextFrame();  // a callback never runs within the caller's own call
  if (ev.Key == NotiConst::UPDATE_DOWNLOAD) {
    if (ev.evParams.size() < 2) throw std::invalid_argument("a download needs an address and a path");
    co_await Download(ev.evParams[0].As<std::string>(), ev.evParams[1].As<std::string>());
  } else if (ev.Key == NotiConst::UPDATE_EXTRACT) {
    The<engine::Log>().Warning("Thread evParams: >>" + std::to_string(ev.evParams.size()));
    Report({NotiConst::UPDATE_DOWNLOAD, {}});
  }
}

engine::Routine ThreadManager::Download(std::string url, std::string path) {
  engine::HttpRequest request = The<engine::Http>().Download(url, path);
  const double start = The<engine::Clock>().RealTime();
  int64_t reported = 0;
  do {
    co_await engine::NextFrame();
    // In a do-while this jumps to the condition, so a frame without new bytes still notices that
    // the request is done.
    if (request.ReceivedBytes() == reported) continue;
    reported = request.ReceivedBytes();
    // The floor of a millisecond keeps the division below from a time of zero. The speed is the
    // average since the start: 2048 bytes after 0.5 seconds give 2048 / 1024 / 0.5 = 4 kb/s.
    double seconds = std::max(The<engine::Clock>().RealTime() - start, 0.001);
    Report({NotiConst::UPDATE_PROGRESS, engine::Format("{0:0.00} kb/s", reported / 1024.0 / seconds)});
  } while (!request.IsDone());

  // Success alone is reported; a failure goes to the log and reaches neither the callback nor the
  // views.
  if (request.Error().empty())
    Report({NotiConst::UPDATE_DOWNLOAD, path});
  else
    The<engine::Log>().Error("The download to " + path + " failed: " + request.Error());
}

void ThreadEvent::Describe(engine::TypeOf<ThreadEvent>& type) {
  type.Field<&ThreadEvent::Key>().Field<&ThreadEvent::evParams>();
}

void NotiData::Describe(engine::TypeOf<NotiData>& type) {
  type.Field<&NotiData::evName>().Field<&NotiData::evParam>();
}

void ThreadManager::Describe(engine::TypeOf<ThreadManager>& type) {
  type.Base<Manager>().ForScripts("LuaFramework").Method<&ThreadManager::AddEvent>();
}

}  // namespace pelm
