#include "script/ui/ui_tools.h"

#include "assets/package_texture_loader.h"
#include "engine/base/log.h"
#include "engine/ui/image.h"

namespace pelm {

bool UITools::SetImageOverrideSpriteByLocalPath(engine::Image& image, const std::string& path) {
  try {
    const auto sprite = std::make_shared<engine::Sprite>(PackageTextureLoader::LoadBundleTexture(path));
    image.SetOverrideSprite(sprite);
    image.SetSprite(sprite);
    return true;
  } catch (const std::exception& error) {
    engine::The<engine::Log>().Error("SetImageSprite  error,can't load LoadBundleTexture form " + path + ": " +
                                     error.what());
    return false;
  }
}

}  // namespace pelm
