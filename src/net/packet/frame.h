#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/net/tcp.h"
#include "net/packet/packet_data.h"
#include "net/packet/rc4.h"

namespace pelm {

/// Puts a packet into the frame in which it travels: four bytes with its size and whether it is compressed, then the
/// packet. Throws std::length_error if even compressed it is longer than 65,535 bytes. The connection enciphers all of
/// it.
std::string PackFrame(std::string packet);
/// Whether the packet fits into a frame, now and also when it is sent again with other numbers in its head: they change
/// the size to which it can be compressed.
bool FitsIntoFrame(const PacketData& packet);

/// Takes the packets out of the frames that arrive. One that can't be uncompressed is left out, with a line in the log.
class FrameReader : public engine::MessageCutter {
 public:
  explicit FrameReader(std::string_view key) : cipher_(key) {}
  void Add(std::string_view bytes) override;
  std::optional<std::string_view> Next() override;  // lasts until the next call

 private:
  RC4 cipher_;
  std::string bytes_;         // deciphered
  std::string uncompressed_;  // packet, if it had to be
  size_t begin_ = 0;          // of those that are still to be read
};

}  // namespace pelm
