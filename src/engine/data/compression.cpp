/*
 * Packs bytes with zlib's deflate and unpacks them again, all in memory. Compression reuses one
 * stream per thread, while the two ways back set up a fresh stream for each call. Where the size
 * is known, the output is allocated once and has to match it exactly; where it isn't, the buffer
 * grows until the stream ends or the limit is passed.
 */
#include "engine/data/compression.h"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

// Negative window bits tell zlib to use neither its header nor the checksum at the end.
static int WindowBits(Deflated form) { return form == Deflated::Bare ? -MAX_WBITS : MAX_WBITS; }

static void Connect(z_stream& stream, std::string_view from, std::string& to) {
  // zlib counts available bytes in 32 bits. Joined with |, a high bit in either size is enough to
  // refuse both.
  if ((from.size() | to.size()) >> 32) throw std::length_error("more than 4 GB can't be compressed at once");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(from.data()));
  stream.avail_in = static_cast<uInt>(from.size());
  stream.next_out = reinterpret_cast<Bytef*>(to.data());
  stream.avail_out = static_cast<uInt>(to.size());
}

namespace {

/// zlib takes far longer to get ready than to compress a short text, so each thread keeps what is ready.
class Compressor {
 public:
  ~Compressor() { deflateEnd(&stream_); }

  z_stream& Ready(int level, Deflated form) {
    // deflateReset keeps memory and settings but sets total_out back to 0, which Compress relies
    // on. It fails on a stream that was never set up, so a level stored before a failed
    // deflateInit2 isn't taken for ready.
    if (level == level_ && form == form_ && deflateReset(&stream_) == Z_OK) return stream_;
    deflateEnd(&stream_);
    stream_ = {};
    level_ = level;
    form_ = form;
    if (deflateInit2(&stream_, level, Z_DEFLATED, WindowBits(form), 8, Z_DEFAULT_STRATEGY) != Z_OK)
      throw std::runtime_error("zlib can't compress");
    return stream_;
  }

 private:
  z_stream stream_{};
  int level_ = -2;  // none yet
  Deflated form_{};
};

}  // namespace

std::string Compress(std::string_view bytes, int level, Deflated form) {
  thread_local Compressor compressor;
  z_stream& stream = compressor.Ready(level, form);
  std::string compressed(deflateBound(&stream, bytes.size()), '\0');
  Connect(stream, bytes, compressed);
  deflate(&stream, Z_FINISH);  // there is room for all of it
  compressed.resize(stream.total_out);
  return compressed;
}

std::string Uncompress(std::string_view compressed, size_t size, Deflated form) {
  constexpr size_t kMostRatio = 1100;  // nothing can be compressed further, so a larger size is a lie
  constexpr size_t kRoom = 258;        // where there is less left, zlib goes on slowly
  std::string bytes;
  z_stream stream{};
  bool is_whole = size / kMostRatio <= compressed.size() && inflateInit2(&stream, WindowBits(form)) == Z_OK;
  if (is_whole) {
    bytes.resize(size + kRoom);
    Connect(stream, compressed, bytes);
    is_whole = inflate(&stream, Z_FINISH) == Z_STREAM_END && stream.total_out == size;
    inflateEnd(&stream);
    bytes.resize(size);
  }
  if (!is_whole) throw std::runtime_error("compressed bytes are damaged");
  return bytes;
}

std::string UncompressUpTo(std::string_view compressed, size_t most) {
  z_stream stream{};
  std::string bytes;
  int state = inflateInit(&stream) == Z_OK ? Z_BUF_ERROR : Z_MEM_ERROR;
  // Under Z_FINISH, Z_BUF_ERROR means that output or input ran out. Only a full buffer asks for
  // more room; otherwise the input broke off and the loop ends.
  const auto wants_room = [&] { return state == Z_BUF_ERROR && stream.total_out == bytes.size(); };
  for (size_t room = compressed.size() * 4 + 64; wants_room() && bytes.size() <= most; room = bytes.size()) {
    // For 100 compressed bytes the buffer grows to 464, 928, 1856 and so on. The one byte beyond
    // the limit tells a text of exactly that size from a longer one.
    bytes.resize(std::min(bytes.size() + room, most + 1));
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(compressed.data())) + stream.total_in;
    stream.avail_in = static_cast<uInt>(compressed.size() - stream.total_in);
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
    stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
    state = inflate(&stream, Z_FINISH);
  }
  bytes.resize(stream.total_out);
  inflateEnd(&stream);
  if (state != Z_STREAM_END || bytes.size() > most) throw std::runtime_error("compressed bytes are damaged");
  return bytes;
}

uint32_t Checksum(std::string_view bytes) {
  return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace engine
