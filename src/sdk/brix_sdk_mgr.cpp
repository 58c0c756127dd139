/*
 * Keeps a text as a JSON object and submits it to the account service as one event.
 */
#include "sdk/brix_sdk_mgr.h"

#include "config/log/debug_log.h"
#include "engine/data/json.h"
#include "sdk/account_service.h"

namespace pelm {

void BrixBaseData::StringToData(const std::string& text) {
  // Reset first, so that empty text, unreadable text and JSON of another kind, such as [1], all
  // leave {}, which UploadGameInfo can parse again.
  object_ = "{}";
  if (text.empty()) return;
  try {
    engine::Json data = engine::ParseJson(text);
    if (data.is_object()) object_ = engine::WriteJson(data);
  } catch (const engine::BadJson& error) {
    DebugLog::LogErrorFormat("The game's report can't be read: {0}", error.what());
  }
}

BrixSDKMgr& BrixSDKMgr::Inst() { return engine::The<BrixSDKMgr>(); }

void BrixSDKMgr::UploadGameInfo(const BrixBaseData& record) {
  engine::The<AccountService>().Submit("SubmitGameData", engine::ParseJson(record.ToText()));
}

}  // namespace pelm
