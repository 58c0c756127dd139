#include "launch/config_files.h"

#include "assets/files/zip_helper.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/servers/json_config_base.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/date_time.h"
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

static engine::FileContent ReadFromArchive(const std::string& path) {
  std::optional<std::string> bytes;
  engine::Guard("The package's server files", [&] { bytes = ZipHelper::UnZipToBytesFromLocalServerJsonZipFile(path); });
  if (bytes) return {std::move(*bytes), ""};
  engine::The<engine::Log>().Error("UnZipToBufferFromStreamingAssets Error:" + path);
  return {"", path + " isn't in the package's archive"};
}

engine::RoutineOf<engine::FileContent> ConfigFiles::Fetch(std::string path) {
  if (is_archive_) {
    engine::FileContent file = ReadFromArchive(path);
    co_await engine::NextFrame();
    co_return file;
  }
  // So that no cache on the way answers with an old one. The pattern has no month: caches know these addresses.
  const std::string stamp = engine::DateTime::Local().ToText("yyyymmddhhmmss");
  engine::FileContent file = co_await servers_.Download(path + "?v=" + stamp);
  co_return file;
}

engine::RoutineOf<bool> ConfigFiles::Load(std::string path, JsonConfigBase& config, Need need, std::string question) {
  for (;;) {
    const engine::FileContent file = co_await Fetch(path);
    const bool is_right = file && config.Load(file.bytes);
    const bool is_final = file || is_archive_;  // a server may only be out of reach
    if (is_right || (is_final && need == Need::May)) co_return is_right;
    engine::The<engine::Log>().Warning("[DownloadAndWriteToFile]" + (file ? path + " can't be read" : file.error));
    const bool goes_on = co_await AskToTryAgain(question);
    if (!goes_on) co_return false;
  }
}

}  // namespace pelm
