#include "engine/material/image_file.h"

#include <png.h>
#include <turbojpeg.h>

#include <stdexcept>

#include "engine/material/texture.h"

namespace engine {

// Files begin with the upper row, textures with the lowest.

static std::shared_ptr<Texture> ReadPng(std::string_view file) {
  png_image png{.version = PNG_IMAGE_VERSION};
  std::unique_ptr<png_image, void (*)(png_image*)> freed(&png, png_image_free);
  auto check = [&](int ok) {
    if (!ok) throw std::runtime_error(std::string("a broken PNG picture: ") + png.message);
  };
  check(png_image_begin_read_from_memory(&png, file.data(), file.size()));
  png.format = PNG_FORMAT_RGBA;
  auto texture = std::make_shared<Texture>(png.width, png.height);
  check(png_image_finish_read(&png, nullptr, texture->Edit().data(), -4 * static_cast<int>(png.width), nullptr));
  return texture;
}

static std::shared_ptr<Texture> ReadJpeg(std::string_view file) {
  std::unique_ptr<void, int (*)(tjhandle)> reader(tjInitDecompress(), tjDestroy);
  auto check = [&](bool ok) {
    if (!ok) throw std::runtime_error(std::string("a broken JPEG picture: ") + tjGetErrorStr2(reader.get()));
  };
  auto bytes = reinterpret_cast<const unsigned char*>(file.data());
  int width = 0, height = 0, sampling = 0, colors = 0;
  check(tjDecompressHeader3(reader.get(), bytes, file.size(), &width, &height, &sampling, &colors) == 0 && width > 0);
  auto texture = std::make_shared<Texture>(width, height);
  int result = tjDecompress2(reader.get(), bytes, file.size(), &texture->Edit()[0].r, width, 0, height, TJPF_RGBA,
                             TJFLAG_BOTTOMUP);
  check(result == 0 || tjGetErrorCode(reader.get()) == TJERR_WARNING);  // many cameras write slightly odd files
  return texture;
}

std::shared_ptr<Texture> ReadImage(std::string_view file) {
  if (file.starts_with("\x89PNG")) return ReadPng(file);
  if (file.starts_with("\xff\xd8")) return ReadJpeg(file);
  throw std::runtime_error("neither a PNG nor a JPEG picture");
}

std::string WritePng(const Texture& texture) {
  png_image png{.version = PNG_IMAGE_VERSION,
                .width = static_cast<png_uint_32>(texture.Width()),
                .height = static_cast<png_uint_32>(texture.Height()),
                .format = PNG_FORMAT_RGBA};
  png.flags = PNG_IMAGE_FLAG_FAST;
  std::string file(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
  png_alloc_size_t size = file.size();
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, texture.Pixels().data(), -4 * texture.Width(), nullptr)) {
    throw std::runtime_error(std::string("a picture can't be written as PNG: ") + png.message);
  }
  file.resize(size);
  return file;
}

}  // namespace engine
