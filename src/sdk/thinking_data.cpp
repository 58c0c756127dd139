/*
 * Sends events to EventAnalytics with the current group added. In a review build both methods
 * return before they change or send anything.
 */
#include "sdk/thinking_data.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "engine/data/json.h"
#include "engine/type/convert.h"
#include "sdk/outside_service.h"

namespace pelm {

// Events tracked before SetGroupID carry 0.
static int group_id = 0;

void ThinkingData::SetGroupID(int group) {
  if (Client::IsReviewBuild) return;
  group_id = group;
  DebugLog::LogFormat("[SSTDMgr]SetGroupID,m_groupid:{0}", group);
}

void ThinkingData::CallTrack(const std::string& event, const std::map<std::string, engine::Value>& values) {
  if (Client::IsReviewBuild) return;
  engine::Json data = engine::ToValue(values).As<engine::Json>();
  // Set last, so it replaces a "groupId" among the given values.
  data["groupId"] = group_id;
  engine::The<EventAnalytics>().Send(event, data);
}

}  // namespace pelm
