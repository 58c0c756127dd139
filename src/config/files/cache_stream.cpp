/*
 * Reads the rest of a stream into one shared buffer, whose size it finds by seeking to the end and
 * back; the next Read overwrites what the last one returned.
 */
#include "config/files/cache_stream.h"

#include "config/data/string_joiner.h"
#include "config/log/debug_log.h"

namespace pelm {

static std::string buffer;

std::string& CacheStream::Stream() {
  if (is_busy_) DebugLog::LogErrorFormat("Stream is busy!!");
  buffer.reserve(BufferBytes);
  return buffer;
}

void CacheStream::Clear() { StringBuilderExtension::Clear(buffer); }

const std::string* CacheStream::Read(std::istream* source) {
  if (!source) return nullptr;
  const std::streamoff start = source->tellg();
  const std::streamoff size = source->seekg(0, std::ios::end).tellg() - start;
  if (!source->seekg(start) || size <= 0) return nullptr;

  std::string& bytes = Stream();
  // Set only after Stream, which logs an error while this holds.
  is_busy_ = true;
  bytes.resize(size);
  source->read(bytes.data(), size);
  is_busy_ = false;
  if (source->gcount() == size) return &bytes;
  DebugLog::LogErrorFormat("读取到的长度{0},数据流总长度{1},二者不一致!!", source->gcount(), size);
  return nullptr;
}

}  // namespace pelm
