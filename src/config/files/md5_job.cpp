/*
 * Computes MD5 digests of texts and files, either piece by piece, through the shared buffer of
 * CacheStream, or for many files in parallel. A missing file gives an empty digest, while one that
 * can't be read throws, except in RunMD5Job, which logs it.
 */
#include "config/files/md5_job.h"

#include <fstream>
#include <stdexcept>

#include "config/files/cache_stream.h"
#include "engine/base/log.h"
#include "engine/base/parallel.h"
#include "engine/data/md5.h"
#include "engine/device/files.h"

namespace pelm {

std::string MD5Job::Md5Sum(std::string_view text) { return engine::Md5(text); }

std::string MD5Job::GenerateFileMD5(const std::string& path) {
  if (!engine::IsFile(path)) return "";
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("can't read " + path);
  engine::Md5Stream digest;
  // The last read comes up short and ends the loop, but its bytes still count: 70000 bytes are
  // added as 65536 and 4464.
  for (std::string piece(1 << 16, 0); file;) {
    file.read(piece.data(), static_cast<std::streamsize>(piece.size()));
    digest.Add(std::string_view(piece).substr(0, static_cast<size_t>(file.gcount())));
  }
  // The end of the file also sets the fail state, so only bad() tells a real read error from it.
  if (file.bad()) throw std::runtime_error("can't read " + path);
  return digest.Finish();
}

std::string MD5Job::GenerateFileMD5Cached(const std::string& path) {
  if (!engine::IsFile(path)) return "";
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("can't read " + path);
  // Peeking takes no byte away, so Read still gets the whole file.
  if (file.peek() == EOF && !file.bad()) return engine::Md5("");
  const std::string* bytes = CacheStream::Read(&file);
  if (!bytes) throw std::runtime_error("can't read " + path);
  return engine::Md5(*bytes);
}

std::vector<std::string> MD5Job::RunMD5Job(const std::vector<std::string>& paths) {
  std::vector<std::string> digests(paths.size()), problems(paths.size());
  // Each call writes only to its own elements, so no lock is needed. It uses GenerateFileMD5
  // because the cached variant shares one buffer.
  engine::ParallelFor(static_cast<int>(paths.size()), [&](int i) {
    try {
      digests[i] = GenerateFileMD5(paths[i]);
    } catch (const std::exception& error) {
      problems[i] = error.what();
    }
  });
  for (const std::string& problem : problems) {
    if (!problem.empty()) engine::The<engine::Log>().Error(problem);
  }
  return digests;
}

}  // namespace pelm
