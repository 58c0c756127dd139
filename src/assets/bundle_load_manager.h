#pragma once

#include <string>
#include <string_view>

#include "engine/object/behaviour.h"

namespace pelm {

/// Starts the asset bundles. There are none yet.
class BundleLoadManager : public engine::Behaviour {
 public:
  /// "ui/UI_Login_Panel.ormun3d" is the UI_Login_Panel.
  static std::string FullABNameToShortABName(std::string_view name);

  /// A copy of a template with a name of its own, at the place of its parent. None without a template.
  static engine::SceneObject* InstantiateObject(const engine::SceneObject* prefab, const std::string& name,
                                                engine::SceneObject* parent = nullptr);
};

}  // namespace pelm
