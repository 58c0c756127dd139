#include "net/packet/frame.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/binary.h"
#include "engine/data/compression.h"

namespace pelm {

static constexpr size_t kPrefix = 4;                   // bytes
static constexpr uint32_t kSize = 0xFFFF;              // the prefix's bits for the size of what follows it
static constexpr uint32_t kCompressed = 1 << 30;       // its bit for a compressed packet; the others mean nothing
static constexpr size_t kWorthCompressing = 129;       // bytes
static constexpr size_t kMostUncompressed = 16 << 20;  // bytes of a packet

std::string PackFrame(std::string packet) {
  uint32_t prefix = 0;
  if (packet.size() >= kWorthCompressing) {
    packet = engine::Compress(packet);
    prefix = kCompressed;
  }
  if (packet.size() > kSize) throw std::length_error("A packet is too long for a frame");
  engine::BinaryWriter frame;
  frame.Number(prefix | packet.size(), kPrefix);
  return frame.bytes + packet;
}

bool FitsIntoFrame(const PacketData& packet) {
  constexpr size_t kMost = kSize - 100;         // another head has made a difference of 8 bytes at most
  return packet._body.size() < kMost - 1000 ||  // what can't be compressed grows a little
         engine::Compress(packet.ToArray()).size() <= kMost;
}

void FrameReader::Add(std::string_view bytes) {
  bytes_.erase(0, std::exchange(begin_, 0));
  const size_t known = bytes_.size();
  bytes_ += bytes;
  cipher_.Crypt(std::span(bytes_).subspan(known));
}

std::optional<std::string_view> FrameReader::Next() {
  for (;;) {
    const std::string_view rest = std::string_view(bytes_).substr(begin_);
    if (rest.size() < kPrefix) return {};
    const auto prefix = static_cast<uint32_t>(engine::BinaryReader(rest).Number(kPrefix));
    const size_t size = prefix & kSize;
    if (rest.size() < kPrefix + size) return {};
    begin_ += kPrefix + size;

    const std::string_view packet = rest.substr(kPrefix, size);
    if (!(prefix & kCompressed)) return packet;
    try {
      return uncompressed_ = engine::UncompressUpTo(packet, kMostUncompressed);
    } catch (const std::runtime_error& error) {
      engine::The<engine::Log>().Info(std::string("A packet of the server is left out: ") + error.what());
    }
  }
}

}  // namespace pelm
