/*
 * Turns the player's progress and purchases into named calls with JSON data, which all go through
 * Send to GameAnalytics. Nothing is kept here between calls.
 */
#include "sdk/talking_data_mgr.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "engine/data/json.h"
#include "sdk/outside_service.h"
#include "sdk/sdk_manager.h"

namespace pelm {

static void Send(const std::string& call, const engine::Json& data) { engine::The<GameAnalytics>().Send(call, data); }

void TalkingDataMgr::Init() {
  Send("Start", {{"app", Client::Client_Config().TalkingDataAppID}, {"channel", Client::ShopChannel}});
}

void TalkingDataMgr::SetAccount(const std::string& id, const std::string& name, const std::string& server) {
  Send("Account", {{"id", id}, {"name", name}, {"server", server}});
}

void TalkingDataMgr::SetLevel(int64_t level) { Send("Level", {{"level", level}}); }

void TalkingDataMgr::SetMission(const std::string& mission, int state, const std::string& reason) {
  // At most one of the three matches, and any other state sends nothing. The reason goes along
  // only with a failure.
  if (state == 0) Send("MissionBegin", {{"mission", mission}});
  if (state == 1) Send("MissionCompleted", {{"mission", mission}});
  if (state == 2) Send("MissionFailed", {{"mission", mission}, {"reason", reason}});
}

void TalkingDataMgr::Purchase(const std::string& item, int count, double price) {
  Send("Purchase", {{"item", item}, {"count", count}, {"price", price}});
}

void TalkingDataMgr::SetEvent(const std::string& id, const std::string& text) {
  engine::Json data;
  try {
    data = engine::ParseJson(text);
  } catch (const engine::BadJson&) {
  }
  // A failed parse leaves the data null, so this one check turns away unreadable text as well as
  // arrays, numbers and other JSON.
  if (!data.is_object()) return DebugLog::LogErrorFormat("自定义打点事件{0}数据源异常", id);

  static constexpr std::pair<std::string_view, const char*> own_calls[] = {
      {"10001", "ItemUse"}, {"10002", "Purchase"}, {"10003", "Reward"}, {"10004", "ChargeSuccess"}};
  // The id "10002" is sent as "Purchase" with the data unchanged; an id outside the table, such as
  // "20001", becomes "Event 20001".
  for (const auto& [number, call] : own_calls) {
    if (id == number) return Send(call, data);
  }
  Send("Event " + id, data);
}

}  // namespace pelm
