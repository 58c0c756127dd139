#pragma once

#include <memory>
#include <optional>
#include <string>

#include "config/servers/json_config_base.h"

namespace pelm {

/// debug.json of a server group: switches that its operators turn without a new build. All may be missing: an empty
/// object {} is enough.
///
/// The client itself acts on config_type, languages, gm_view_flag, internalpay and those of the loading pictures. All
/// others do what the game's scripts make of them.
class DebugConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "debug.json"; }

  DebugConfig();
  ~DebugConfig() override;
  static DebugConfig& Instance();
  void Clear();

  // ---- What the client shows.
  std::string GetConfigType() const;  // the variant of its bundles; with "ios_sp" it is for a store's review
  std::string GetDefaultUIConfigType() const;
  bool HasLanguageType() const;
  int LoginSceneType() const;
  bool ShowLoginScene2DBG() const;

  // ---- For testers.
  int LogViewFlag() const;  // not 0: the log can be opened on the screen
  int GMViewFlag() const;   // 1: the game masters' tools as well
  std::optional<std::string> BattleErrorUploadIP() const;
  std::optional<std::string> BattleReplayIP() const;
  std::string GetKVRequestUrl() const;

  // ---- Paying.
  bool PayDebugFlag() const;  // everything costs GetPayDebugValue
  std::string GetPayDebugValue() const;
  /// Where the shop reports a payment of this build. What was found once stays.
  std::string GetPayCallbackUrl();
  bool IsOpenInternalPay() const;
  bool IsThirdPayOpen() const;
  int GetRZPayOpenLevel() const;
  int TolkSamsungPayMode() const;
  std::string GetTolkSamsungPayPassThroughParam() const;

  // ---- Activities.
  bool IsWebActivityOpen() const;
  bool IsGiftCenterActivityOpen() const;

  // ---- Pictures while resources load.
  struct LoadingButtons {
    int type = 0;
    std::string link_1, link_2;
  };
  bool IsResLoadingShow() const;
  std::optional<LoadingButtons> GetResLoadingShowBtnState() const;
  int GetResLoadingShowNextImgTime() const;  // seconds

  static void Describe(engine::TypeOf<DebugConfig>& type);

 private:
  void Parse(const engine::Json& document) override;
  void Apply() const;

  // The switches are read in four ways, for their files have always been written by hand.
  const engine::Json* Find(const char* name) const;
  int Int(const char* name, int fallback) const;         // null is 0; throws BadValue if it isn't one
  int LenientInt(const char* name, int fallback) const;  // 0 if it isn't one
  std::string Text(const char* name) const;              // throws BadValue if it isn't one
  std::optional<std::string> AnyText(const char* name) const;

  std::unique_ptr<engine::Json> values_;
  std::optional<std::string> pay_callback_url_;
};

}  // namespace pelm
