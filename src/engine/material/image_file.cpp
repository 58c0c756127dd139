/*
 * Turns the bytes of PNG and JPEG files into textures, and a texture back into a PNG file.
 * ReadImage picks a decoder by the first bytes; Read lets it parse the head for the size, then has
 * it paint at once or hands the texture a function that paints later. Textures hold colours
 * multiplied by alpha and PNG files plain ones, so these are converted both ways.
 */
#include "engine/material/image_file.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/material/texture.h"

namespace engine {

namespace {

// Files begin with the upper row, textures with the lowest. Here their heads have been read, and Paint reads the rest.

class Png {
 public:
  explicit Png(std::string_view file) {
    // Checked before any pixel is read, so that a file cut short fails here and not in a later
    // Paint.
    if (file.rfind("IEND") == file.npos) throw std::runtime_error("a broken PNG picture: its end is missing");
    Check(png_image_begin_read_from_memory(&png_, file.data(), file.size()));
    png_.format = PNG_FORMAT_RGBA;
  }
  ~Png() { png_image_free(&png_); }
  // A copy would free the same libpng state twice.
  Png(const Png&) = delete;
  Png& operator=(const Png&) = delete;

  int Width() const { return static_cast<int>(png_.width); }
  int Height() const { return static_cast<int>(png_.height); }

  void Paint(std::span<Pixel> pixels) {
    // The negative stride makes libpng put the upper row last in memory, where textures have it.
    Check(png_image_finish_read(&png_, nullptr, pixels.data(), -4 * Width(), nullptr));
    std::ranges::transform(pixels, pixels.begin(), Multiplied);
  }

 private:
  void Check(int is_well) const {
    if (!is_well) throw std::runtime_error(std::string("a broken PNG picture: ") + png_.message);
  }

  png_image png_{.version = PNG_IMAGE_VERSION};
};

class Jpeg {
 public:
  explicit Jpeg(std::string_view file) : file_(file) {
    int sampling = 0, colors = 0;
    Check(tjDecompressHeader3(reader_.get(), Bytes(), file.size(), &width_, &height_, &sampling, &colors) == 0 &&
          width_ > 0);
  }

  int Width() const { return width_; }
  int Height() const { return height_; }

  void Paint(std::span<Pixel> pixels) {
    // JPEG has no alpha and TJPF_RGBA fills it with 255, so nothing needs multiplying. A pitch of
    // 0 means rows without gaps.
    const int result = tjDecompress2(reader_.get(), Bytes(), file_.size(), &pixels[0].r, width_, 0, height_, TJPF_RGBA,
                                     TJFLAG_BOTTOMUP);
    Check(result == 0 || tjGetErrorCode(reader_.get()) == TJERR_WARNING);  // many cameras write slightly odd files
  }

 private:
  const unsigned char* Bytes() const { return reinterpret_cast<const unsigned char*>(file_.data()); }
  void Check(bool is_well) const {
    if (!is_well) throw std::runtime_error(std::string("a broken JPEG picture: ") + tjGetErrorStr2(reader_.get()));
  }

  std::string_view file_;
  std::unique_ptr<void, int (*)(tjhandle)> reader_{tjInitDecompress(), tjDestroy};
  int width_ = 0, height_ = 0;
};

template <class File>
std::shared_ptr<Texture> Read(std::string_view bytes) {
  constexpr int kLarge = 200 * 200;  // half a millisecond
  File file(bytes);
  const int width = file.Width(), height = file.Height();
  // 200 by 200 is 40000 and is painted later, 199 by 200 at once. The product needs 64 bits, as
  // 50000 by 50000 exceeds an int.
  if (int64_t{width} * height >= kLarge) {
    // Png and Jpeg refer to the bytes without owning them, so the function keeps a copy and parses
    // the head anew.
    auto paint = [held = std::string(bytes)](std::span<Pixel> pixels) { File(held).Paint(pixels); };
    return std::make_shared<Texture>(width, height, std::move(paint));
  }
  auto texture = std::make_shared<Texture>(width, height);
  file.Paint(texture->Edit());
  return texture;
}

}  // namespace

std::shared_ptr<Texture> ReadImage(std::string_view file) {
  if (file.starts_with("\x89PNG")) return Read<Png>(file);
  if (file.starts_with("\xff\xd8")) return Read<Jpeg>(file);
  throw std::runtime_error("neither a PNG nor a JPEG picture");
}

std::string WritePng(const Texture& texture) {
  png_image png{.version = PNG_IMAGE_VERSION,
                .width = static_cast<png_uint_32>(texture.Width()),
                .height = static_cast<png_uint_32>(texture.Height()),
                .format = PNG_FORMAT_RGBA};
  png.flags = PNG_IMAGE_FLAG_FAST;
  std::vector<Pixel> plain(texture.Pixels().size());
  std::ranges::transform(texture.Pixels(), plain.begin(), Unmultiplied);
  std::string file(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
  // Goes in as the room there is and comes back as the bytes written; the resize cuts off the
  // rest.
  png_alloc_size_t size = file.size();
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, plain.data(), -4 * texture.Width(), nullptr)) {
    throw std::runtime_error(std::string("a picture can't be written as PNG: ") + png.message);
  }
  file.resize(size);
  return file;
}

}  // namespace engine
