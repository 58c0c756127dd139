#include "config/register.h"

#include "config/channel_config.h"
#include "config/client/client.h"
#include "config/data/player_prefs_x.h"
#include "config/debug_config.h"
#include "config/device/device_tool.h"
#include "config/device/dynamic_resolution.h"
#include "config/files/friend_chat_tools.h"
#include "config/log/log_view.h"
#include "config/log/pelm_profiler.h"
#include "engine/type/type_of.h"
#include "script/ui/ui_test_full_panel.h"

namespace pelm {

void RegisterConfig() {
  engine::Type::Register<Client, ClientConfig, JsonConfigBase, DebugConfig, PlayerPrefsX, FriendChatTools>();
  engine::Type::Register<DeviceTool, DeviceLevel, DynamicResolution, PelmProfiler>();
  engine::Type::Register<LogView, UI_TestFull_Panel, ChannelConfig>();  // for scenes and assets
}

}  // namespace pelm
