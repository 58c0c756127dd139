#include "config/package/bundle_config_loader.h"

#include <stdexcept>

#include "config/client/app_const.h"
#include "config/client/client.h"
#include "engine/data/format.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

/// The name under which a file lies in an enciphered package, or empty for those that are never enciphered.
static std::string EncipheredName(const std::string& file) {
  if (!Client::CheckFileIsEncryptor()) return "";
  if (file == AppConst::ExtraFileName) return Client::Client_Config().encryptExtraName;
  if (file == AppConst::PkgCustomCfgFileName) return Client::Client_Config().encryptPkgCustomCfgName;
  return "";
}

std::string BundleConfigLoader::ReadText(const std::string& file) {
  const std::string folder = The<engine::Folders>().package + "/";
  const std::string enciphered = EncipheredName(file);
  const auto path = engine::PathWithin(folder, enciphered.empty() ? file : enciphered);
  if (!enciphered.empty()) The<engine::Log>().Info("加密后的" + file + "文件路径:" + folder + enciphered);

  engine::FileContent content = path ? engine::ReadFile(*path) : engine::FileContent{"", "it isn't in the package"};
  if (!content) throw std::runtime_error("加载包体配置失败，路径：" + folder + "，错误：" + content.error);
  const size_t size = content.bytes.size();
  if (!enciphered.empty()) content.bytes = Client::DecryptorByString(content.bytes);
  The<engine::Log>().Info(engine::Format("加载包体配置成功，路径：{0}{1}，{2} bytes", folder, file, size));
  return std::move(content.bytes);
}

}  // namespace pelm
