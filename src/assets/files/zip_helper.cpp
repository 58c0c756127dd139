/*
 * Finds single files in zip archives, unpacks and packs whole ones, and enciphers short texts. An
 * archive is read into memory as a whole and also built there, so a new one is written only after
 * its last file was added. Single files are found by the last part of their names, whichever slash
 * stands before it. Failures of the disk go through Must, except for the archive of server
 * settings, whose absence is logged.
 */
#include "assets/files/zip_helper.h"

#include <algorithm>
#include <stdexcept>

#include "assets/files/xor_file_stream.h"
#include "config/cipher/single_des.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/client/package_cipher.h"
#include "config/files/md5_job.h"
#include "config/log/debug_log.h"
#include "engine/base/service.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

/// Some programs write "folder\file".
static std::string WithSlashes(std::string name) {
  std::ranges::replace(name, '\\', '/');
  return name;
}

// Without a slash find_last_of gives npos, and npos + 1 wraps to 0, so the whole name stays.
static std::string LastPart(std::string_view path) { return std::string(path.substr(path.find_last_of("/\\") + 1)); }

using engine::Must;

std::optional<std::string> ZipHelper::UnZipToBuffer(const engine::ZipReader& archive, std::string_view file) {
  for (const auto& entry : archive.Entries()) {
    // An empty entry is passed over even if its name fits, and the search goes on to a later one
    // of that name.
    if (entry.size > 0 && LastPart(entry.name) == file) return archive.Read(entry);
  }
  return {};
}

std::optional<std::string> ZipHelper::UnZipToBufferFromFile(const std::string& archive, std::string_view file) {
  return UnZipToBuffer(engine::ZipReader(Must(engine::ReadFile(archive))), file);
}

std::optional<std::string> ZipHelper::UnZipToBytesFromLocalServerJsonZipFile(std::string_view file) {
  // UnZipToBuffer compares with last parts, so a name that still had its folder would never fit.
  const std::string name = LastPart(file);
  const std::string path =
      The<engine::Folders>().package + "/" + PackageCipher().NameOf(AppConst::LocalServerJsonZipFileName);
  engine::FileContent content = engine::ReadFile(path);
  if (!content) {
    DebugLog::LogErrorFormat("读取配置{0}失败，路径：{1}，错误：{2}", name, path, content.error);
    return {};
  }
  // Taken before the bytes are moved into the reader, for the log line below.
  const size_t size = content.bytes.size();
  auto found = UnZipToBuffer(engine::ZipReader(std::move(content.bytes)), name);
  DebugLog::LogFormat("读取配置{0}成功，路径：{1}，配置大小：{2}", name, path, size);
  return found;
}

void ZipHelper::UnZip(const engine::ZipReader& archive, const std::string& target, bool overwrite) {
  const std::string folder = target.empty() ? "." : target;
  for (const auto& entry : archive.Entries()) {
    const std::string name = WithSlashes(entry.name);
    const auto path = engine::PathWithin(folder, name);
    if (!path) continue;
    const std::string below = path->substr(0, path->rfind('/'));
    // Made for every entry, since an archive needn't list its folders, or may list them after
    // their files.
    Must(engine::MakeFolder(below));
    const bool is_folder = name.ends_with('/');
    // Without `overwrite` a file that is there keeps its content, and its entry isn't even read.
    if (!is_folder && (overwrite || !engine::IsFile(*path))) Must(engine::WriteFileSoon(*path, archive.Read(entry)));
  }
  engine::WaitForDisk(folder);
}

void ZipHelper::UnZip(const std::string& archive, const std::string& target, bool overwrite) {
  UnZip(engine::ZipReader(Must(engine::ReadFile(archive))), target, overwrite);
}

void ZipHelper::ZipFile(const std::string& source, const std::string& archive, int level) {
  if (!engine::IsFile(source)) throw std::runtime_error("指定要压缩的文件: " + source + " 不存在!");
  ZipFiles({source}, archive, {}, 0, level);
}

void ZipHelper::ZipFiles(const std::vector<std::string>& paths, const std::string& archive,
                         const std::function<void(int count)>& progress, int xorKey, int level) {
  engine::ZipWriter writer(level);
  for (int count = 0; const std::string& path : paths) {
    std::string bytes = Must(engine::ReadFile(path));
    // Changed before it is packed, so a reader has to unpack first and then apply the same key.
    // The default key 0 changes nothing.
    XORFileStream::XOR(bytes, xorKey);
    // Only the last part of the path is kept: files of different folders may thus be added under
    // one name.
    writer.Add(LastPart(path), bytes);
    if (progress) progress(++count);
  }
  Must(engine::WriteFile(archive, writer.Finish()));
}

// Goes down the tree with `folder` as the path on disk and `prefix` as the path in the archive:
// file "a" in the subfolder "b" is added as "b\a". A folder without files leaves no entry.
static void AddFolder(engine::ZipWriter& writer, const std::string& folder, const std::string& prefix) {
  for (const std::string& name : engine::FilesIn(folder)) {
    writer.Add(prefix + name, Must(engine::ReadFile(folder + "/" + name)));
  }
  for (const std::string& name : engine::FoldersIn(folder)) {
    AddFolder(writer, folder + "/" + name, prefix + name + "\\");  // as those who read these archives expect
  }
}

void ZipHelper::ZipFileDirectory(const std::string& folder, const std::string& archive, int level) {
  if (!engine::IsFolder(folder)) throw std::runtime_error("there is no folder " + folder);
  engine::ZipWriter writer(level);
  AddFolder(writer, folder, "");
  Must(engine::WriteFile(archive, writer.Finish()));
}

// Takes the bytes of a file, not its path.
std::string ZipHelper::GetMD5HashFromFile(std::string_view bytes) { return MD5Job::Md5Sum(bytes); }

// DES wants 8 bytes each for key and vector. Longer settings are cut to their first 8 bytes;
// shorter ones, and text that isn't Base64, throw. The vector comes through here too, so the
// message may mean either.
static std::string Decode(const std::string& base64) {
  auto bytes = engine::FromBase64(base64);
  if (!bytes || bytes->size() < 8) throw std::runtime_error("the key for short texts isn't set, or is too short");
  return bytes->substr(0, 8);
}

std::string ZipHelper::EncryptString(const std::string& text) {
  return EncipherDes(text, Decode(Client::Client_Config().ZipDESKey), Decode(Client::Client_Config().ZipDESIV));
}

std::string ZipHelper::DecryptString(const std::string& enciphered) {
  return DecipherDes(enciphered, Decode(Client::Client_Config().ZipDESKey), Decode(Client::Client_Config().ZipDESIV));
}

}  // namespace pelm
