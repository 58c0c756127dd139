/*
 * Loads an image from the package folder as a texture, and throws with the full path and the
 * reason if its file can't be read.
 */
#include "assets/package_texture_loader.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/render/image_file.h"

namespace pelm {

using engine::The;

std::shared_ptr<engine::Texture> PackageTextureLoader::LoadBundleTexture(const std::string& path) {
  const std::string& folder = The<engine::Folders>().package;
  // Empty if the path leads out of the package; that becomes an error like a failed read, so both
  // end in the one throw below.
  const auto file = engine::PathWithin(folder, path);
  const engine::FileContent content =
      file ? engine::ReadFile(*file) : engine::FileContent{"", "it isn't in the package"};
  const std::string full_path = folder + "/" + path;
  if (!content) throw std::runtime_error("加载包体图片失败，路径：" + full_path + "，错误：" + content.error);
  auto texture = engine::ReadImage(content.bytes);
  The<engine::Log>().Info("加载包体图片成功，路径：" + full_path);
  return texture;
}

}  // namespace pelm
