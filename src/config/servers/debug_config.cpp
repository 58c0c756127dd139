/*
 * Keeps the last debug.json that was taken in and answers each switch from it on demand. Parse
 * puts a document into a second object, lets Apply act on it and only then moves the values over.
 * The getters go through Find, and the four readers Int, LenientInt, Text and AnyText settle what
 * a missing, null or malformed value means. Without a document, before Parse or after Clear, the
 * switches have their fallbacks. The payment address is remembered apart from the values.
 */
#include "config/servers/debug_config.h"

#include "config/client/client.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "config/texts/language_mgr.h"
#include "engine/base/number_text.h"
#include "engine/base/service.h"
#include "engine/data/json.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Json;

// Constructor and destructor are defined here because destroying the unique_ptr needs the whole
// type engine::Json, which json.h provides to this file.
DebugConfig::DebugConfig() = default;
DebugConfig::~DebugConfig() = default;
DebugConfig& DebugConfig::Instance() { return engine::The<DebugConfig>(); }
void DebugConfig::Clear() { values_.reset(); }

// No document and no such name both give nullptr, but a name whose value is null gives a pointer
// to that null, which Int and AnyText treat differently. The pointer leads into values_ and is
// invalid after the next Clear or successful Parse.
const Json* DebugConfig::Find(const char* name) const {
  if (!values_) return nullptr;
  const auto value = values_->find(name);
  return value == values_->end() ? nullptr : &*value;
}

/// Says which switch can't be read.
template <class T>
static T Read(const char* name, const Json& value, T (*read)(const Json&)) {
  // Only a JsonConversionError is rewrapped, so that the message names the switch; other
  // exceptions pass unchanged.
  try {
    return read(value);
  } catch (const JsonConversionError& error) {
    throw engine::BadValue(std::string("debug.json: ") + name + ": " + error.what());
  }
}

int DebugConfig::Int(const char* name, int fallback) const {
  const Json* value = Find(name);
  return value ? Read(name, *value, ToInt) : fallback;
}

int DebugConfig::LenientInt(const char* name, int fallback) const {
  const auto text = AnyText(name);
  // Null counts as missing here, unlike in Int: with a fallback of 4, null gives 4, but text that
  // isn't a number gives 0.
  return text ? engine::ParseInteger(*text).value_or(0) : fallback;
}

std::string DebugConfig::Text(const char* name) const {
  const Json* value = Find(name);
  return value ? Read(name, *value, ToText) : "";
}

std::optional<std::string> DebugConfig::AnyText(const char* name) const {
  const Json* value = Find(name);
  return value && !value->is_null() ? std::optional(Written(*value)) : std::nullopt;
}

std::string DebugConfig::GetConfigType() const { return Text("config_type"); }
std::string DebugConfig::GetDefaultUIConfigType() const { return Text("default_ui_config_type"); }
// A missing switch means true, but null is read as 0 and so means false.
bool DebugConfig::HasLanguageType() const { return Int("has_language_type", 1) != 0; }
int DebugConfig::LoginSceneType() const { return Int("login_scene_type", 1); }
bool DebugConfig::ShowLoginScene2DBG() const { return LenientInt("show_login_scene_2dbg", 0) == 1; }

int DebugConfig::LogViewFlag() const { return Int("log_view_flag", 0); }
int DebugConfig::GMViewFlag() const { return Int("gm_view_flag", 0); }
std::optional<std::string> DebugConfig::BattleErrorUploadIP() const { return AnyText("battle_error_upload_ip"); }
std::optional<std::string> DebugConfig::BattleReplayIP() const { return AnyText("battle_replay_ip"); }
std::string DebugConfig::GetKVRequestUrl() const { return AnyText("kv_requesturl").value_or(""); }

bool DebugConfig::PayDebugFlag() const { return Int("pay_debug_flag", 0) == 1; }
std::string DebugConfig::GetPayDebugValue() const { return AnyText("pay_debug_flag_value").value_or("1"); }
bool DebugConfig::IsOpenInternalPay() const { return LenientInt("internalpay", 0) == 1; }
bool DebugConfig::IsThirdPayOpen() const { return LenientInt("tolktechpay", 0) == 1; }
int DebugConfig::GetRZPayOpenLevel() const { return LenientInt("rz_pay_open_level", 0x7FFFFFFF); }
int DebugConfig::TolkSamsungPayMode() const { return LenientInt("tolk_samsung_paymode", 0); }
std::string DebugConfig::GetTolkSamsungPayPassThroughParam() const {
  return AnyText("tolk_samsung_pay_passthroughparam").value_or("");
}

bool DebugConfig::IsWebActivityOpen() const { return LenientInt("tolk_web_activity", 0) == 1; }
bool DebugConfig::IsGiftCenterActivityOpen() const { return LenientInt("tolk_giftcenter_activity", 0) == 1; }

bool DebugConfig::IsResLoadingShow() const { return Int("Res_loading_show_img_type", 0) == 1; }
int DebugConfig::GetResLoadingShowNextImgTime() const { return Int("Res_loading_show_next_img_time", 4); }

std::optional<DebugConfig::LoadingButtons> DebugConfig::GetResLoadingShowBtnState() const {
  // The presence of the type alone decides: null there still gives buttons, of type 0, while links
  // without it give nothing.
  if (!Find("Res_loading_show_button_type")) return {};
  return LoadingButtons{Int("Res_loading_show_button_type", 0), Text("Res_loading_show_button_url_1"),
                        Text("Res_loading_show_button_url_2")};
}

std::string DebugConfig::GetPayCallbackUrl() {
  const Json* channels = Find("channels");
  // An address found before wins even if the document has since gone. Until one is found, a
  // missing list gives "" and stores nothing, so a later call looks again.
  if (pay_callback_url_ || !channels || !channels->is_array()) return pay_callback_url_.value_or("");
  // The null check matters because ToInt makes null 0: an entry without sdk_id would otherwise fit
  // a client whose Sdkid is 0.
  const auto is = [](const Json& number, int wanted) { return !number.is_null() && ToInt(number) == wanted; };
  for (const Json& channel : *channels) {  // the last that fits
    if (is(MemberIfAny(channel, "sdk_id"), Client::Client_Config().Sdkid) &&
        is(MemberIfAny(channel, "channel_id"), Client::Channel())) {
      pay_callback_url_ = Written(MemberIfAny(channel, "pay_callback_url"));
    }
  }
  return pay_callback_url_.value_or("");
}

void DebugConfig::Parse(const Json& document) {
  if (document.is_null()) return DebugLog::LogErrorFormat("Debug Parse Error:base node is not dictionary");
  // Work on a separate object keeps the old switches in force if ToObject or Apply throws.
  DebugConfig fresh;
  fresh.values_ = std::make_unique<Json>(ToObject(document));
  fresh.Apply();
  values_ = std::move(fresh.values_);
}

/// What doesn't wait until somebody asks for it.
void DebugConfig::Apply() const {
  // Both switches are read before anything outside changes, so a bad config_type throws with
  // Client and LanguageMgr untouched. A value that isn't a list counts as an empty one.
  const Json* languages = Find("languages");
  const auto names = languages && languages->is_array() ? WrittenList(*languages) : std::vector<std::string>();

  // It is only switched on here: a later document without "ios_sp" doesn't turn it off.
  if (GetConfigType().find("ios_sp") != std::string::npos) Client::IsReviewBuild = true;
  LanguageMgr::Instance().SetSupport(names, false);
}

void DebugConfig::Describe(engine::TypeOf<DebugConfig>& type) {
  type.ForScripts()
      .Base<JsonConfigBase>()
      .Constructor<>()
      .StaticProperty("Instance", &DebugConfig::Instance)
      .Method<&DebugConfig::Clear>()
      .Method<&DebugConfig::GetConfigType>()
      .Method<&DebugConfig::GetDefaultUIConfigType>()
      .Method<&DebugConfig::HasLanguageType>()
      .Method<&DebugConfig::LoginSceneType>()
      .Method<&DebugConfig::ShowLoginScene2DBG>()
      .Method<&DebugConfig::LogViewFlag>()
      .Method<&DebugConfig::GMViewFlag>()
      .Method<&DebugConfig::BattleErrorUploadIP>()
      .Method<&DebugConfig::BattleReplayIP>()
      .Method<&DebugConfig::GetKVRequestUrl>()
      .Method<&DebugConfig::PayDebugFlag>()
      .Method<&DebugConfig::GetPayDebugValue>()
      .Method<&DebugConfig::GetPayCallbackUrl>()
      .Method<&DebugConfig::IsOpenInternalPay>()
      .Method<&DebugConfig::IsThirdPayOpen>()
      .Method<&DebugConfig::GetRZPayOpenLevel>()
      .Method<&DebugConfig::IsWebActivityOpen>()
      .Method<&DebugConfig::IsGiftCenterActivityOpen>()
      .Method<&DebugConfig::IsResLoadingShow>()
      .Method("GetResLoadingShowBtnState",
              [](DebugConfig& self) {
                // Scripts get four plain results in place of an optional struct: without buttons
                // these are false, 0 and two empty texts.
                const auto buttons = self.GetResLoadingShowBtnState();
                const auto [type, link_1, link_2] = buttons.value_or(LoadingButtons());
                return std::tuple(buttons.has_value(), type, link_1, link_2);
              })
      .Method<&DebugConfig::GetResLoadingShowNextImgTime>();
}

}  // namespace pelm
