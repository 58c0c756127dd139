#pragma once

#include <string>

namespace pelm {

/// Named values for the maker's service, kept as a JSON object.
class BrixBaseData {
 public:
  void StringToData(const std::string& text);  // an unreadable one is logged and leaves none
  const std::string& ToText() const { return object_; }

 private:
  std::string object_ = "{}";
};

/// The maker's own service, which takes what the game says about a role.
class BrixSDKMgr {
 public:
  static BrixSDKMgr& Inst();
  void UploadGameInfo(const BrixBaseData& record);
};

}  // namespace pelm
