/*
 * Reads a whole file into memory before it returns, and hands it on as raw bytes, as text or as a
 * bundle. The other two loaders go through WebRequestLoadSync, so a failed read is logged there
 * alone and reaches their callers as an empty optional or a null pointer.
 */
#include "assets/files/streaming_assets_loader.h"

#include "assets/files/xor_file_stream.h"
#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "engine/asset/bundle.h"
#include "engine/data/text_encoding.h"
#include "engine/device/files.h"

namespace pelm {

std::optional<std::string> StreamingAssetsLoader::WebRequestLoadSync(const std::string& path) {
  engine::FileContent content = engine::ReadFile(path);
  if (content) return std::move(content.bytes);
  DebugLog::LogErrorFormat("[StreamingAssetsLoader] WebRequest加载文件失败：{0}\n{1}", content.error, path);
  return {};
}

std::optional<std::string> StreamingAssetsLoader::LoadString(const std::string& path, bool isEncrypted) {
  const auto bytes = WebRequestLoadSync(path);
  if (!bytes) return {};
  const std::string text = engine::DecodeText(*bytes);
  return isEncrypted ? Client::DecryptorByString(text) : text;
}

std::shared_ptr<engine::Bundle> StreamingAssetsLoader::LoadXORBundle(const std::string& path, int key) {
  auto bytes = WebRequestLoadSync(path);
  if (!bytes) return nullptr;
  // Changed back in place and before it is parsed, so the bundle needs no second copy.
  XORFileStream::XOR(*bytes, key);
  return std::make_shared<engine::Bundle>(engine::BundleFile::FromBytes(std::move(*bytes)));
}

}  // namespace pelm
