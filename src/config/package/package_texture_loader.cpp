/*
 * Loads a picture file from the package folder and puts it on an image. LoadBundleTexture throws
 * if the file can't be read; Show turns exceptions into a log line and false.
 */
#include "config/package/package_texture_loader.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/material/image_file.h"
#include "engine/material/sprite.h"
#include "engine/ui/graphics/image.h"

namespace pelm {

using engine::The;

std::shared_ptr<engine::Texture> PackageTextureLoader::LoadBundleTexture(std::string path) {
  // Drops all leading slashes: "//ui/bg.png" becomes "ui/bg.png", and a path of slashes alone
  // becomes empty.
  path.erase(0, path.find_first_not_of('/'));  // the package is the root
  const std::string& folder = The<engine::Folders>().package;
  const auto file = engine::PathWithin(folder, path);
  const engine::FileContent content =
      file ? engine::ReadFile(*file) : engine::FileContent{"", "it isn't in the package"};
  const std::string full_path = folder + "/" + path;
  if (!content) throw std::runtime_error("加载包体图片失败，路径：" + full_path + "，错误：" + content.error);
  auto texture = engine::ReadImage(content.bytes);
  The<engine::Log>().Info("加载包体图片成功，路径：" + full_path);
  return texture;
}

bool PackageTextureLoader::Show(engine::Image& image, const std::string& path) {
  try {
    // The sprite is complete before the image is touched, so a failed load leaves the old picture
    // in place.
    const auto sprite = std::make_shared<engine::Sprite>(LoadBundleTexture(path));
    image.SetOverrideSprite(sprite);
    image.SetSprite(sprite);
    return true;
  } catch (const std::exception& error) {
    The<engine::Log>().Error("SetImageSprite  error,can't load LoadBundleTexture form " + path + ": " + error.what());
    return false;
  }
}

}  // namespace pelm
