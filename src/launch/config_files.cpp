#include "launch/config_files.h"

#include "assets/files/zip_helper.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/servers/json_config_base.h"
#include "engine/base/log.h"
#include "engine/data/date_time.h"
#include "engine/data/text.h"
#include "update/ask_to_try_again.h"

namespace pelm {

static std::vector<std::string> Addresses(const std::string& servers) {
  const auto pieces = engine::Split(servers, ';');
  return {pieces.begin(), pieces.end()};
}

ConfigFiles::ConfigFiles(const std::string& servers)
    : is_archive_(PackageCustomCfgMgr::GetInst().CheckIsReadLoadServerJson()), servers_(Addresses(servers)) {
  DebugLog::LogFormat("isReadLocalSJson :{0}", is_archive_);
}

static std::optional<std::string> ReadFromArchive(const std::string& path) {
  std::optional<std::string> bytes;
  engine::Guard("The package's server files", [&] { bytes = ZipHelper::UnZipToBytesFromLocalServerJsonZipFile(path); });
  if (!bytes) engine::The<engine::Log>().Error("UnZipToBufferFromStreamingAssets Error:" + path);
  return bytes;
}

engine::RoutineOf<bool> ConfigFiles::Load(std::string path, JsonConfigBase& config, Need need, std::string question) {
  if (is_archive_) {
    const auto bytes = ReadFromArchive(path);
    co_await engine::NextFrame();
    const bool is_right = bytes && config.Load(*bytes);
    co_return is_right;
  }
  for (;;) {
    // So that no cache on the way answers with an old one. The pattern has no month: caches know these addresses.
    const std::string stamp = engine::DateTime::Local().ToText("yyyymmddhhmmss");
    const engine::FileContent file = co_await servers_.Download(path + "?v=" + stamp);
    if (file) {
      const bool is_right = config.Load(file.bytes);
      if (is_right || need == Need::May) co_return is_right;
    }
    engine::The<engine::Log>().Warning("[DownloadAndWriteToFile]" + (file ? path + " can't be read" : file.error));
    const bool goes_on = co_await AskToTryAgain(question);
    if (!goes_on) co_return false;
  }
}

}  // namespace pelm
