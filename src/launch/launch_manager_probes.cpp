// The part of LaunchManager that asks while the game runs.

#include "config/client/app_const.h"
#include "config/client/client.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/net/http.h"
#include "launch/launch_manager.h"
#include "update/http_downloader.h"

namespace pelm {

using engine::The;

// Attempts for one question, the first included. They follow each other without a pause.
static constexpr int kTries = 3;

engine::Routine LaunchManager::CheckAppState(WebRespFinish onfinish) {
  const std::string address = Client::CheckOnlineUrl;
  // Without a usable address nothing is sent: OnlineState keeps its value and onfinish isn't
  // called.
  if (address.find("http") == address.npos) {
    The<engine::Log>().Error("[CheckAppState Error:url is invalid ]" + address);
    co_return;
  }
  // Stays Offline if all tries fail or the server answers 404.
  int state = AppConst::Offline;
  for (int i = 0; i < kTries; ++i) {
    engine::HttpRequest request = The<engine::Http>().Head(address);
    co_await request;
    The<engine::Log>().Info(engine::Format("[CheckAppState responseCode:]{0}", request.Status()));
    if (request.Status() == 404) break;
    // Only a status other than 200 that comes with an error is tried again. Another status without
    // an error still counts as online.
    if (request.Status() != 200 && !request.Error().empty()) continue;
    state = AppConst::Online;
    break;
  }
  Client::OnlineState = state;  // until now it is what was found out last
  if (onfinish) onfinish();
}

engine::Routine LaunchManager::CheckFunctionState(std::string name, WebRespFinishWithParam onfinish) {
  bool is_on = false;
  // The group and the servers come from Connect. Without a named group the answer is "off", and
  // onfinish still hears it.
  if (group_ && !group_->name.empty()) {
    const std::string address = servers_->Mirror() + group_->name + "/switch/" + name;
    The<engine::Log>().Info("[CheckFunctionState requseturl:]" + address);
    if (address.find("http") == address.npos)
      The<engine::Log>().Error("[CheckFunctionState Error:url is invalid ]" + address);
    for (int i = 0; i < kTries; ++i) {
      engine::HttpRequest request = The<engine::Http>().Head(address);
      co_await request;
      The<engine::Log>().Info(engine::Format("[CheckFunctionState responseCode:]{0}", request.Status()));
      // On means a 200 without an error. Any answer without an error is final, so a plain 404
      // gives "off" after one request.
      is_on = request.Error().empty() && request.Status() == 200;
      if (request.Error().empty()) break;
    }
  } else {
    The<engine::Log>().Error("Current group is invalid");
  }
  if (onfinish) onfinish(is_on);
}

}  // namespace pelm
