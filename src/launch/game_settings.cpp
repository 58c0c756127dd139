#include "launch/game_settings.h"

#include "config/data/json_reading.h"
#include "config/data/player_prefs_x.h"
#include "engine/data/json.h"

namespace pelm {

static constexpr const char* kKey = "GameSetting";

// The preference is a text, and that text is the object: scripts have always written it so.

std::optional<engine::Json> GameSettings::Load() {
  std::optional<engine::Json> settings;
  engine::Guard(kKey, [&] {
    const std::string text = PlayerPrefsX::Get<std::string>(kKey).value_or("");
    if (!text.empty()) settings = ToObject(engine::ParseJson(text));
  });
  return settings;
}

void GameSettings::Save(const engine::Json& settings) { PlayerPrefsX::Set(kKey, engine::WriteJson(settings)); }

}  // namespace pelm
