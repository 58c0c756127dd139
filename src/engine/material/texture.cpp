/*
 * Holds pictures whose pixels are there at once or are still being painted by another thread.
 * Reading them goes through Content, which calls TakeOver while a painting is coming. Edit and
 * Resize raise the version, and Levels makes new mipmaps when theirs is another one. A small pool
 * at the end lends out render textures by size and depth.
 */
#include "engine/material/texture.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/later.h"
#include "engine/base/log.h"
#include "engine/material/mipmaps.h"
#include "engine/type/type_of.h"

namespace engine {

static size_t PixelCount(int width, int height) {
  if (width < 0 || height < 0 || width > Texture::kLongest || height > Texture::kLongest) {
    throw std::invalid_argument("no picture can be " + std::to_string(width) + " x " + std::to_string(height) +
                                " pixels large");
  }
  return static_cast<size_t>(width) * height;
}

Texture::Texture(int width, int height, Pixel fill)
    : width_(width), height_(height), pixels_(PixelCount(width, height), Multiplied(fill)) {}

struct Texture::Painted {
  std::vector<Pixel> pixels;
  std::shared_ptr<const Mipmaps> levels;
};

Texture::Texture(int width, int height, std::function<void(std::span<Pixel> pixels)> paint)
    : width_(width), height_(height) {
  // PixelCount runs here and not in the task, so a bad size throws to the caller. The task
  // captures no pointer to the texture, only what it needs to paint.
  coming_ =
      std::make_shared<Later<Painted>>([width, height, count = PixelCount(width, height), paint = std::move(paint)] {
        Painted painted{std::vector<Pixel>(count), nullptr};
        paint(painted.pixels);
        // The levels look into the memory of these pixels. Moving the vector keeps that memory, so
        // it has to be moved and not copied on its way to pixels_.
        painted.levels = std::make_shared<Mipmaps>(painted.pixels, width, height);
        painted.levels->At(1);  // with all that are smaller
        return painted;
      });
}

void Texture::TakeOver() const {
  // Taken out first, so that a painting that failed isn't tried again by the next call of Content.
  const auto coming = std::exchange(coming_, nullptr);
  const bool is_well = Guard("The picture " + name, [&] {
    Painted& painted = coming->Get();
    pixels_ = std::move(painted.pixels);
    levels_ = std::move(painted.levels);
    levels_version_ = version_;
  });
  // Still the full number of pixels, since others index by width and height.
  if (!is_well) pixels_.assign(PixelCount(width_, height_), {0, 0, 0, 0});
}

std::span<Pixel> Texture::Edit() {
  // Content has to come before Changed. The other way round TakeOver would mark the painted levels
  // with the new version, and the edit would never reach the smaller sizes. Callers write before
  // they next ask for Levels, as the version rises here and not when they write.
  std::span<Pixel> pixels = Content();
  Changed();
  return pixels;
}

Pixel Texture::Get(int x, int y) const {
  if (IsEmpty()) return {0, 0, 0, 0};
  return Unmultiplied(
      Content()[static_cast<size_t>(std::clamp(y, 0, height_ - 1)) * width_ + std::clamp(x, 0, width_ - 1)]);
}

// Each call inside the picture counts as a change, so for many pixels one Edit is cheaper, though
// its pixels are multiplied ones.
void Texture::Set(int x, int y, Pixel pixel) {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
  Edit()[static_cast<size_t>(y) * width_ + x] = Multiplied(pixel);
}

void Texture::Resize(int width, int height, Pixel fill) {
  pixels_.assign(PixelCount(width, height), Multiplied(fill));
  // Otherwise the next call of Content would put the old painting over the new pixels.
  coming_ = nullptr;
  width_ = width;
  height_ = height;
  Changed();
}

std::shared_ptr<Texture> Texture::Cut(const Rect& part) const {
  const int width = static_cast<int>(part.width), height = static_cast<int>(part.height);
  const size_t count = PixelCount(width, height);
  constexpr Pixel kNothing{0, 0, 0, 0};
  // Pictures have sides of at most 8192, so a part this far off can't touch one, and casting a
  // huge float to int is undefined. NaN fails the comparison too.
  const bool is_near = std::abs(part.x) + std::abs(part.y) < 1e6f;  // scripts may ask for any part
  if (!is_near) return std::make_shared<Texture>(width, height, kNothing);
  const int left = static_cast<int>(part.x), bottom = static_cast<int>(part.y);
  // The columns of the cut that this picture covers. For a picture 100 wide and a part 50 wide at
  // x -10 they are 10 up to 50, and the first ten stay transparent.
  const int first = std::clamp(-left, 0, width), end = std::clamp(width_ - left, first, width);

  auto cut = std::make_shared<Texture>(0, 0);
  std::vector<Pixel>& pixels = cut->pixels_;
  pixels.reserve(count);  // a screen is large, so each pixel is written once
  for (int y = bottom; y < bottom + height; ++y) {
    const bool is_inside = y >= 0 && y < height_ && first < end;
    if (is_inside) {
      const auto row = Pixels().begin() + static_cast<ptrdiff_t>(y) * width_ + left;
      pixels.resize(pixels.size() + first, kNothing);
      pixels.insert(pixels.end(), row + first, row + end);
    }
    // Fills what is left of the row, or all of it if the row lies outside.
    pixels.resize(static_cast<size_t>(y - bottom + 1) * width, kNothing);
  }
  cut->width_ = width;
  cut->height_ = height;
  return cut;
}

const Mipmaps& Texture::Levels() const {
  // Comes first, as it may bring finished levels and their version along.
  const std::vector<Pixel>& pixels = Content();
  if (levels_version_ != version_) {
    levels_ = std::make_shared<Mipmaps>(pixels, width_, height_);
    levels_version_ = version_;
  }
  return *levels_;
}

void Texture::Describe(TypeOf<Texture>& type) {
  type.ForScripts("Engine")
      .Field<&Texture::name>()
      .Field<&Texture::smooth>()
      .Computed("width", &Texture::Width)
      .Computed("height", &Texture::Height);
}

// ---- Render textures

static std::vector<std::shared_ptr<RenderTexture>> pool;

std::shared_ptr<RenderTexture> RenderTexture::Take(int width, int height, int depth_bits) {
  auto fits = [&](const auto& free) {
    return free->Width() == width && free->Height() == height && free->depth_bits == depth_bits;
  };
  auto found = std::ranges::find_if(pool, fits);
  if (found == pool.end()) return std::make_shared<RenderTexture>(width, height, depth_bits);
  // It comes as it was left, with its old pixels, samples and format, while a new one starts
  // transparent.
  std::shared_ptr<RenderTexture> taken = std::move(*found);
  pool.erase(found);
  return taken;
}

void RenderTexture::GiveBack(std::shared_ptr<RenderTexture> texture) {
  constexpr size_t kMostKept = 8;
  // If one were in the pool twice, two takers would draw into the same texture.
  if (!texture || std::ranges::find(pool, texture) != pool.end()) return;
  // The one that has waited longest goes.
  if (pool.size() == kMostKept) pool.erase(pool.begin());
  pool.push_back(std::move(texture));
}

void RenderTexture::Describe(TypeOf<RenderTexture>& type) {
  type.ForScripts("Engine")
      .Base<Texture>()
      .Field("depthBits", &RenderTexture::depth_bits)
      .Field<&RenderTexture::samples>()
      .Field<&RenderTexture::format>()
      .Constructor<int, int>()
      .Constructor<int, int, int>()
      .Static<&RenderTexture::Take>()
      .Static<&RenderTexture::GiveBack>();
}

}  // namespace engine
