#include "assets/asset_bundle_module.h"

#include "engine/asset/resources.h"
#include "engine/base/log.h"
#include "engine/render/sprite.h"
#include "engine/routine/routine.h"
#include "script/ui/ui_manager.h"

namespace pelm {

AssetBundleModule& AssetBundleModule::GetInst() { return engine::The<AssetBundleModule>(); }

engine::SceneObject* AssetBundleModule::LoadPrefabSync(const std::string& name, const std::string&) {
  engine::The<engine::Log>().Error("[LoadPrefabAsync]no this prefab:" + name);
  return nullptr;
}

static engine::Routine AnswerWithSprite(std::string name, AssetBundleModule::SpriteCallback callback) {
  co_await engine::NextFrame();
  callback(engine::The<engine::Resources>().Load<engine::Sprite>("bundles/" + name));
}

void AssetBundleModule::LoadSprite(int type, int id, SpriteCallback callback, bool) {
  UIManager* interface = UIManager::GetInst();
  const UIABConfigClass* picture = interface ? interface->GetUIConfig(type, id) : nullptr;
  if (picture && callback)
    engine::The<engine::Routines>().Start(AnswerWithSprite(picture->AssetName, std::move(callback)));
}

}  // namespace pelm
