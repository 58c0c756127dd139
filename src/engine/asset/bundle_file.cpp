/*
 * Reads and writes the container that holds a bundle's files. The constructor reads only the head
 * and the table, and Read fetches and uncompresses one file when it is asked for. All bytes come
 * through a Source, which hides whether they lie on disk or in memory. Write has to put everything
 * in the order in which the constructor takes it.
 */
#include "engine/asset/bundle_file.h"

#include <memory>
#include <utility>

#include "engine/data/binary.h"
#include "engine/data/compression.h"
#include "engine/device/file_reader.h"

namespace engine {

constexpr std::string_view kMark = "Bundle 1";

BundleFile BundleFile::Open(const std::string& path, std::function<void()> on_damage) try {
  auto file = std::make_shared<const FileReader>(path);
  // The function shares the reader, so the file stays open as long as any copy of the bundle needs
  // it.
  BundleFile bundle([file](uint64_t offset, size_t size) { return file->Read(offset, size); }, file->Size());
  bundle.on_damage_ = on_damage;
  return bundle;
} catch (...) {
  // The constructor can't report damage itself, since on_damage_ is set only after it.
  if (on_damage) on_damage();
  throw;
}

BundleFile BundleFile::FromBytes(std::string bytes) {
  const auto held = std::make_shared<const std::string>(std::move(bytes));
  return BundleFile([held](uint64_t offset, size_t size) { return held->substr(offset, size); }, held->size());
}

BundleFile::BundleFile(Source read, uint64_t size) : read_(std::move(read)) {
  constexpr size_t kHeadSize = kMark.size() + 8;
  // A file shorter than the 16 bytes of the head gives an empty text, which then fails the test
  // for the mark.
  const std::string head = size < kHeadSize ? "" : read_(0, kHeadSize);
  if (!head.starts_with(kMark)) throw std::runtime_error("this is no bundle");
  BinaryReader sizes(std::string_view(head).substr(kMark.size()));
  const uint64_t compressed_size = sizes.Number(4), table_size = sizes.Number(4);
  uint64_t place = kHeadSize;
  const auto take = [&](uint64_t part) {  // returns where it begins
    // Written as a subtraction because place never exceeds size, while place + part might
    // overflow. With a size of 100 and place at 90, a part of 20 is refused.
    if (part > size - place) throw std::runtime_error("the bundle's end is missing");
    return std::exchange(place, place + part);
  };
  const std::string content = Uncompress(read_(take(compressed_size), compressed_size), table_size);
  BinaryReader table(content);
  holds_scenes_ = table.Number(4) != 0;
  name_ = table.Text();
  folder_ = table.Text();
  while (!table.Rest().empty()) {
    Entry& entry = files_.emplace_back();
    entry.compressed_size = table.Number(4);
    // Offsets aren't stored but added up. After a compressed table of 50 bytes, files of 30 and 20
    // bytes begin at 66 and 96.
    entry.offset = take(entry.compressed_size);
    entry.size = table.Number(4);
    entry.path = table.Text();
  }
}

std::string BundleFile::Read(const Entry& file) const try {
  return Uncompress(read_(file.offset, file.compressed_size), file.size);
} catch (...) {
  if (on_damage_) on_damage_();
  throw;
}

/// Pictures and sounds are compressed already; they are read faster as they are.
static std::string CompressIfWorthIt(const std::string& bytes) {
  std::string compressed = Compress(bytes);
  // Of 1000 bytes, 940 are worth it and 960 are not. Level 0 still makes a zlib stream, so Read
  // needn't know which was chosen.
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
