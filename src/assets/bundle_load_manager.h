#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/object/behaviour.h"

namespace pelm {

/// Starts the asset bundles, once their files are up to date.
class BundleLoadManager : public engine::Behaviour {
 public:
  static BundleLoadManager& GetInst();  // made on first use; survives scene changes

  /// Loads what has to be there before the scripts start, and then calls `initOK`. A start that is under way ends.
  void ABLoadMgrInit(std::function<void()> initOK);
  void GiveUpStart() { start_.Stop(); }  // without a call
  static inline bool IsBundleInitOk = false;

  /// "ui/UI_Login_Panel.ormun3d" is the UI_Login_Panel.
  static std::string FullABNameToShortABName(std::string_view name);

  /// "Assets/ui/Shop.template" is the Shop.
  static std::string FullAssetNameToShortAssetName(std::string_view name);

  /// A copy of a template with a name of its own, at the place of its parent. Null without a template.
  static engine::SceneObject* InstantiateObject(const engine::SceneObject* prefab, const std::string& name,
                                                engine::SceneObject* parent = nullptr);

 private:
  engine::Routine Start(std::function<void()> initOK);

  engine::RoutineHandle start_;
};

}  // namespace pelm
