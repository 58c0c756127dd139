#include "engine/asset/bundle_file.h"

#include "engine/data/binary.h"
#include "engine/data/compression.h"
#include "engine/device/mapped_file.h"

namespace engine {

constexpr std::string_view kMark = "Bundle 1";

BundleFile BundleFile::Open(const std::string& path) {
  auto file = std::make_shared<const MappedFile>(path);
  return BundleFile(file, file->Bytes());
}

BundleFile BundleFile::FromBytes(std::string bytes) {
  auto owner = std::make_shared<const std::string>(std::move(bytes));
  return BundleFile(owner, *owner);
}

BundleFile::BundleFile(std::shared_ptr<const void> owner, std::string_view bytes) : owner_(std::move(owner)) {
  if (!bytes.starts_with(kMark)) throw std::runtime_error("this is no bundle");
  BinaryReader file(bytes.substr(kMark.size()));
  const uint64_t compressed_size = file.Number(4), size = file.Number(4);
  const std::string content = Uncompress(file.Bytes(compressed_size), size);
  BinaryReader table(content);
  holds_scenes_ = table.Number(4) != 0;
  name_ = table.Text();
  folder_ = table.Text();
  while (!table.Rest().empty()) {
    Entry& entry = files_.emplace_back();
    entry.compressed = file.Bytes(table.Number(4));
    entry.size = table.Number(4);
    entry.path = table.Text();
  }
}

std::string BundleFile::Read(const Entry& file) { return Uncompress(file.compressed, file.size); }

/// Pictures and sounds are compressed already; they are read faster as they are.
static std::string CompressIfWorthIt(const std::string& bytes) {
  std::string compressed = Compress(bytes);
  return compressed.size() < bytes.size() * 0.95 ? compressed : Compress(bytes, 0);
}

std::string BundleFile::Write(const Content& content) {
  BinaryWriter table;
  table.Number(content.holds_scenes, 4);
  table.Text(content.name);
  table.Text(content.folder);
  std::string files;
  for (const auto& [path, bytes] : content.files) {
    const std::string compressed = CompressIfWorthIt(bytes);
    table.Number(compressed.size(), 4);
    table.Number(bytes.size(), 4);
    table.Text(path);
    files += compressed;
  }
  const std::string compressed_table = Compress(table.bytes);
  BinaryWriter file{std::string(kMark)};
  file.Number(compressed_table.size(), 4);
  file.Number(table.bytes.size(), 4);
  return file.bytes + compressed_table + files;
}

}  // namespace engine
