#include "engine/data/compression.h"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

static int WindowBits(Deflated form) { return form == Deflated::Bare ? -MAX_WBITS : MAX_WBITS; }

static void Connect(z_stream& stream, std::string_view from, std::string& to) {
  if ((from.size() | to.size()) >> 32) throw std::length_error("more than 4 GB can't be compressed at once");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(from.data()));
  stream.avail_in = static_cast<uInt>(from.size());
  stream.next_out = reinterpret_cast<Bytef*>(to.data());
  stream.avail_out = static_cast<uInt>(to.size());
}

std::string Compress(std::string_view bytes, int level, Deflated form) {
  z_stream stream{};
  if (deflateInit2(&stream, level, Z_DEFLATED, WindowBits(form), 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::runtime_error("zlib can't compress");
  }
  std::string compressed(deflateBound(&stream, bytes.size()), '\0');
  Connect(stream, bytes, compressed);
  deflate(&stream, Z_FINISH);  // there is room for all of it
  compressed.resize(stream.total_out);
  deflateEnd(&stream);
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
  int state = inflateInit(&stream);
  for (size_t room = compressed.size() * 4 + 64; state == Z_OK && stream.total_out <= most; room = bytes.size()) {
    bytes.resize(std::min(bytes.size() + room, most + 1));
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(compressed.data())) + stream.total_in;
    stream.avail_in = static_cast<uInt>(compressed.size() - stream.total_in);
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
    stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
    state = inflate(&stream, Z_NO_FLUSH);
  }
  bytes.resize(stream.total_out);
  inflateEnd(&stream);
  if (state != Z_STREAM_END || bytes.size() > most) throw std::runtime_error("compressed bytes are damaged");
  return bytes;
}

}  // namespace engine
