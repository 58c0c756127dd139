/*
 * Posts the user, app and channel ids to the configured address and turns the answer into
 * SDKManager::SupportThirdPay.
 */
#include "sdk/third_pay.h"

#include "config/data/json_reading.h"
#include "config/data/utility_help.h"
#include "engine/base/log.h"
#include "engine/base/number_text.h"
#include "engine/data/json.h"
#include "sdk/sdk_manager.h"

namespace pelm {

static std::string Setting(const char* name) {
  // A missing setting reads as empty, and find, unlike operator[], adds no entry.
  const auto setting = SDKManager::platformConfig.find(name);
  return setting == SDKManager::platformConfig.end() ? "" : setting->second;
}

static void TakeAnswer(const engine::HttpRequest& request) {
  // Set to no first, so an error, an unreadable body or a failed parse below leaves it there. Only
  // the code 100000 makes it a yes.
  SDKManager::SupportThirdPay = false;
  engine::Guard("Asking where the player may pay", [&] {
    if (!request.Error().empty()) throw std::runtime_error(request.Error());
    const engine::Json answer = engine::ParseJson(request.Body());
    SDKManager::SupportThirdPay = engine::ParseInteger(Written(Member(answer, "code"))) == 100'000;
  });
}

void AskForThirdPay(const std::string& user_id) {
  const std::string address = Setting("extra_params");
  // Also catches a missing address: nothing is sent, and the answer is no at once.
  if (address.find("http") == address.npos) {
    SDKManager::SupportThirdPay = false;
    return;
  }
  engine::The<engine::Routines>().Start(UtilityHelp::PostWWW(
      address, {{"userId", user_id}, {"appId", Setting("app_id")}, {"channelId", Setting("channel_id")}}, TakeAnswer));
}

}  // namespace pelm
