/*
 * Reads and writes zip archives that are held in memory. The reader finds the directory from the
 * end of the archive, lists its entries when constructed, and unpacks a file when asked, checking
 * it against its entry. The writer gathers packed files and directory lines in two strings side by
 * side, and finishing joins them and appends the end record.
 */
#include "engine/data/zip.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/binary.h"
#include "engine/data/compression.h"
#include "engine/data/date_time.h"

namespace engine {

namespace {

// What begins a file, its line in the directory, and the end of the directory.
constexpr std::string_view kFileMark = "PK\3\4", kLineMark = "PK\1\2", kEndMark = "PK\5\6";
constexpr size_t kEndSize = 22, kLongestComment = 0xFFFF;
constexpr int kStored = 0, kDeflated = 8;

/// Where the directory begins, and how many lines it has.
std::pair<size_t, size_t> FindDirectory(const std::string& bytes) {
  // Searched from the back, because a comment of up to 65535 bytes may follow the end record.
  const size_t end = bytes.rfind(kEndMark);
  if (end == bytes.npos || bytes.size() - end > kEndSize + kLongestComment) {
    throw std::runtime_error("this is no zip archive");
  }
  // Skips the mark, two disk numbers and the count for this disk: 4 + 2 + 2 + 2 bytes. The total
  // count comes next, then the directory's size, which isn't needed, and its start.
  BinaryReader reader(std::string_view(bytes).substr(end + 10));
  const size_t count = reader.Number(2);
  reader.Bytes(4);
  return {reader.Number(4), count};
}

}  // namespace

ZipReader::ZipReader(std::string bytes, size_t most) : bytes_(std::move(bytes)) {
  const auto [start, count] = FindDirectory(bytes_);
  // substr throws std::out_of_range for a start beyond the end; clamped, the reader gets no bytes
  // instead.
  BinaryReader directory(std::string_view(bytes_).substr(std::min(start, bytes_.size())));
  size_t sum = 0;
  for (size_t i = 0; i < count; ++i) {
    if (directory.Bytes(4) != kLineMark) throw std::runtime_error("the directory of a zip archive is damaged");
    directory.Bytes(4);
    Entry& entry = entries_.emplace_back();
    // Bit 0 of the flags says that the file is enciphered.
    entry.is_enciphered = directory.Number(2) & 1;
    entry.method = static_cast<int>(directory.Number(2));
    directory.Bytes(4);
    entry.checksum = static_cast<uint32_t>(directory.Number(4));
    entry.compressed_size = directory.Number(4);
    entry.size = directory.Number(4);
    const size_t name = directory.Number(2), more = directory.Number(2), comment = directory.Number(2);
    directory.Bytes(8);
    entry.place = directory.Number(4);
    entry.name = directory.Bytes(name);
    directory.Bytes(more + comment);
    // Counts the sizes that the directory claims, before anything is unpacked. Read then refuses a
    // file whose real size differs.
    if ((sum += entry.size) > most) throw std::runtime_error("the files of a zip archive would take too much room");
  }
}

std::string ZipReader::Read(const Entry& entry) const {
  BinaryReader file(std::string_view(bytes_).substr(std::min(entry.place, bytes_.size())));
  if (file.Bytes(4) != kFileMark) throw std::runtime_error(entry.name + " is damaged in its zip archive");
  // Skips to the two lengths at byte 26. The sizes and checksum here are passed over in favour of
  // the directory's, but the extra field may have another length than there, so it is read anew.
  file.Bytes(22);
  const size_t name = file.Number(2), more = file.Number(2);
  file.Bytes(name + more);
  const std::string_view content = file.Bytes(entry.compressed_size);
  if (entry.is_enciphered || (entry.method != kStored && entry.method != kDeflated)) {
    throw std::runtime_error(entry.name + " is enciphered, or compressed in an unusual way");
  }
  std::string bytes = entry.method == kStored ? std::string(content) : Uncompress(content, entry.size, Deflated::Bare);
  if (bytes.size() != entry.size || Checksum(bytes) != entry.checksum) {
    throw std::runtime_error(entry.name + " is damaged in its zip archive");
  }
  return bytes;
}

void ZipWriter::Add(const std::string& name, std::string_view bytes) {
  const DateTime now = DateTime::Local();
  const std::string compressed = Compress(bytes, level_, Deflated::Bare);

  BinaryWriter about;        // the same stands before the file and in the directory
  about.Number(20, 2);       // the version that one needs
  about.Number(1 << 11, 2);  // names are in UTF-8
  about.Number(kDeflated, 2);
  // Hours, minutes and half seconds share 16 bits: 13:45:30 is 13 << 11 | 45 << 5 | 15, or 28079.
  about.Number(now.Hour() << 11 | now.Minute() << 5 | now.Second() / 2, 2);
  about.Number(std::max(now.Year() - 1980, 0) << 9 | now.Month() << 5 | now.Day(), 2);
  about.Number(Checksum(bytes), 4);
  about.Number(compressed.size(), 4);
  about.Number(bytes.size(), 4);
  about.Number(name.size(), 2);
  about.Number(0, 2);

  BinaryWriter line{std::string(kLineMark)};
  line.Number(20, 2);
  line.bytes += about.bytes;
  // Ten bytes of zeros: comment length, disk number, and internal and external attributes.
  line.Number(0, 10);
  // Where this file will begin, so it must be taken before files_ grows below.
  line.Number(files_.size(), 4);
  directory_ += line.bytes + name;
  files_ += std::string(kFileMark) + about.bytes + name + compressed;
  ++count_;
}

std::string ZipWriter::Finish() {
  BinaryWriter end{std::string(kEndMark)};
  end.Number(0, 4);
  end.Number(count_, 2);
  end.Number(count_, 2);
  end.Number(directory_.size(), 4);
  // The directory's start, which holds because it follows directly after the files.
  end.Number(files_.size(), 4);
  end.Number(0, 2);
  return files_ + directory_ + end.bytes;
}

}  // namespace engine
