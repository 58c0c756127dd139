/*
 * Reads a number from the name of the clicked object and keeps it in a static field, so the last
 * choice is shared by all objects of the class. An option whose name is no number leaves the
 * former choice as it was, while a server item throws.
 */
#include "login/panel/ui_login_server_option.h"

#include <stdexcept>

#include "engine/base/number_text.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/toggle.h"
#include "render/audio_manager.h"

namespace pelm {

void UILoginServerOption::OnServerOptionToggleClick() {
  const auto* option = object().Get<engine::Toggle>();
  // Switching an option off changes nothing, and the one switched on last stays chosen.
  if (!option || !option->IsOn()) return;
  if (auto* audio = AudioManager::Find()) audio->Play(SoundType::SE, 201);
  serverOptionId = engine::ParseInteger(object().name).value_or(serverOptionId);
}

void UILoginServerOption::Describe(engine::TypeOf<UILoginServerOption>& type) {
  type.Method<&UILoginServerOption::OnServerOptionToggleClick>();
}

void UIServerItem::OnToggleServerItemClick() {
  const auto id = engine::ParseInteger(object().name);
  if (!id) throw std::runtime_error("\"" + object().name + "\" is no server's id");
  serverItemId = *id;
}

void UIServerItem::Describe(engine::TypeOf<UIServerItem>& type) {
  type.Method<&UIServerItem::OnToggleServerItemClick>();
}

}  // namespace pelm
