/*
 * Builds the text of a script from fixed flags and two switches of DebugConfig. Nothing is run
 * here: the caller gets the text and has to run it before scripts that read the flags.
 */
#include "assets/lua_client_const.h"

#include "config/log/debug_log.h"
#include "config/servers/debug_config.h"
#include "engine/base/log.h"

namespace pelm {

std::string LuaClientConst::SetClientConst() {
  const DebugConfig& config = DebugConfig::Instance();
  bool is_for_game_masters = false;  // also if the switch is mistyped
  // If reading the switch throws, Guard keeps that from ending the function, and the script is
  // still made whole.
  engine::Guard("A switch for the scripts", [&] { is_for_game_masters = config.GMViewFlag() == 1; });
  std::string flags =
      "MODULE_GAMECLIENT = true\n"
      "ENABLE_MULITYLANGUAGE = true\n"
      "ENABLE_MULITYLANGUAGE_NEW = true\n"
      "USE_NEW_CHANNEL = true\n"
      "USE_NEW_REIVEW_MODE = true\n"
      "USE_REIVEW_2D3DUI_COEXIST_MODE = true\n";
  flags += is_for_game_masters ? "GM_GAMECLIENT = true\n" : "GM_GAMECLIENT = false\n";
  // Unlike GM_GAMECLIENT this flag gets no line when it is off; a Lua global that was never set is
  // nil and counts as false.
  if (config.IsOpenInternalPay()) flags += "INTERNAL_PAY = true\n";
  flags +=
      "GAMECLIENT_OVERSEA = false\n"
      "GAMECLIENT_WINDOWS = false\n"
      "GAMECLIENT_TALKINGDATA = true\n"
      "GAMECLIENT_OFF01 = true\n"
      "VERSION_2_0_0_OR_NEWER = true\n"
      "VERSION_2_0_1_OR_NEWER = true\n"
      "VERSION_2_0_2_OR_NEWER = true\n"
      "VERSION_2_0_3_OR_NEWER = true\n"
      "VERSION_2_0_4_OR_NEWER = true\n";
  DebugLog::LogFormat("Current Version: VERSION_2_0_4_OR_NEWER");
  return flags;
}

}  // namespace pelm
