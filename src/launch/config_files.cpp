#include "launch/config_files.h"

#include "assets/files/zip_helper.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/servers/json_config_base.h"
#include "engine/data/date_time.h"
#include "update/ask_to_try_again.h"
#include "update/http_downloader.h"

namespace pelm {

ConfigFiles::ConfigFiles(std::shared_ptr<HttpDownloader> servers)
    : is_archive_(PackageCustomCfgMgr::GetInst().CheckIsReadLoadServerJson()), servers_(std::move(servers)) {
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
  engine::FileContent file = co_await servers_->Download(path + "?v=" + stamp);
  co_return file;
}

engine::RoutineOf<bool> ConfigFiles::Load(File file, JsonConfigBase& config) {
  const auto self = shared_from_this();  // a connection that begins anew meanwhile has others
  for (;;) {
    const engine::FileContent content = co_await Fetch(file.path);
    if (content && config.Load(content.bytes)) co_return true;
    if (content || is_archive_) {
      engine::The<engine::Log>().Error(file.failure);
      if (file.is_optional) co_return false;
    } else {  // the servers may only be out of reach
      engine::The<engine::Log>().Write(file.log_level, file.log_tag + content.error);
    }
    co_await AskToTryAgain(file.question);
  }
}

}  // namespace pelm
