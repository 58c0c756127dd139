/*
 * Passes classes of this folder to the engine's type registry, in several groups. A class is
 * registered through here only if it is named in one of the lists.
 */
#include "config/register.h"

#include "config/cipher/des_helper.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/data/player_prefs_x.h"
#include "config/device/device_tool.h"
#include "config/device/dynamic_resolution.h"
#include "config/files/file_cache_manager.h"
#include "config/files/friend_chat_tools.h"
#include "config/log/log_view.h"
#include "config/log/pelm_profiler.h"
#include "config/package/channel_config.h"
#include "config/servers/debug_config.h"
#include "config/texts/language_mgr.h"
#include "engine/type/type_of.h"

namespace pelm {

void RegisterConfig() {
  // DebugConfig names JsonConfigBase as its base in its own Describe, so the two belong in the
  // registry together.
  engine::Type::Register<Client, ClientConfig, JsonConfigBase, DebugConfig, PlayerPrefsX, FriendChatTools, AppConst,
                         DESHelper, FileCacheManager>();
  Client::DescribeTextCipher();
  engine::Type::Register<LanguageMgr, LanguageMgr::Config>();
  engine::Type::Register<DeviceTool, DeviceLevel, DynamicResolution, PelmProfiler>();
  engine::Type::Register<LogView, ChannelConfig>();  // for scenes and assets
}

}  // namespace pelm
