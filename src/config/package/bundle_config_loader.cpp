/*
 * Reads a settings file of the package as text, deciphering it where PackageCipher covers it, for
 * LoadBundleConfig to turn into a type.
 */
#include "config/package/bundle_config_loader.h"

#include <stdexcept>

#include "config/client/package_cipher.h"
#include "engine/data/format.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

std::string BundleConfigLoader::ReadText(const std::string& file) {
  const PackageCipher cipher;
  const bool is_enciphered = cipher.Covers(file);
  const std::string folder = The<engine::Folders>().package + "/", name = cipher.NameOf(file);
  if (is_enciphered) The<engine::Log>().Info("加密后的" + file + "文件路径:" + folder + name);

  const auto path = engine::PathWithin(folder, name);
  // A path that PathWithin refuses and a file that can't be read both end as a FileContent with an
  // error, so the one check below throws for either.
  engine::FileContent content = path ? engine::ReadFile(*path) : engine::FileContent{"", "it isn't in the package"};
  if (!content) throw std::runtime_error("加载包体配置失败，路径：" + folder + "，错误：" + content.error);
  The<engine::Log>().Info(
      engine::Format("加载包体配置成功，路径：{0}{1}，{2} bytes", folder, file, content.bytes.size()));
  return is_enciphered ? cipher.Decipher(content.bytes) : std::move(content.bytes);
}

}  // namespace pelm
