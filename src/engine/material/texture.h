#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/object.h"
#include "engine/type/seen.h"

namespace engine {

template <class T>
class Later;
class Mipmaps;

/// One point of a picture, in the byte order that image files and the screen use.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 255;
  bool operator==(const Pixel&) const = default;
};

/// A picture in memory. Row 0 is the lowest, as everywhere on the screen. It keeps its colours multiplied with their
/// alpha, as they are drawn; only Get and Set speak of plain ones.
class Texture : public SharedObject {
 public:
  static constexpr int kLongest = 8192;  // of a side; asking for more throws std::invalid_argument

  Texture(int width, int height, Pixel fill = {255, 255, 255, 255});
  /// Another thread paints it, beside the frames. A caller that needs its pixels sooner waits for them; all else is
  /// there at once.
  Texture(int width, int height, std::function<void(std::span<Pixel> pixels)> paint);

  std::string name;
  Seen<bool> smooth = true;  // blends neighbouring pixels where it is drawn larger than it is

  int Width() const { return width_; }
  int Height() const { return height_; }
  Vector2 Size() const { return {width_, height_}; }
  bool IsEmpty() const { return width_ == 0 || height_ == 0; }

  Pixel Get(int x, int y) const;        // outside: the nearest one
  void Set(int x, int y, Pixel pixel);  // outside: nothing happens
  std::span<const Pixel> Pixels() const { return Content(); }
  std::span<Pixel> Edit();                                        // counts as a change
  void Resize(int width, int height, Pixel fill = {0, 0, 0, 0});  // what it showed is lost

  /// A part of it as a picture of its own. What lies outside is transparent.
  std::shared_ptr<Texture> Cut(const Rect& part) const;

  uint32_t Version() const { return version_; }  // rises with every change
  /// The same for a picture that shows it. From then on its changes count among those of all that are shown.
  uint32_t ShownVersion() const { return is_shown_ = true, version_; }
  static uint64_t Changes() { return changes_; }
  /// What is drawn of it, as it is now.
  const Mipmaps& Levels() const;

  static void Describe(TypeOf<Texture>& type);

 private:
  void Changed() {
    ++version_;
    if (is_shown_) ++changes_;
  }

  struct Painted;
  std::vector<Pixel>& Content() const {
    if (coming_) TakeOver();
    return pixels_;
  }
  void TakeOver() const;

  static inline uint64_t changes_ = 0;
  int width_, height_;
  mutable std::vector<Pixel> pixels_;
  mutable std::shared_ptr<Later<Painted>> coming_;  // unless they are there
  uint32_t version_ = 1;
  mutable bool is_shown_ = false;
  mutable std::shared_ptr<const Mipmaps> levels_;
  mutable uint32_t levels_version_ = 0;
};

inline Pixel Multiplied(Pixel p) {
  auto part = [&](int value) { return static_cast<uint8_t>((value * p.a + 127) / 255); };
  return {part(p.r), part(p.g), part(p.b), p.a};
}

inline Pixel Unmultiplied(Pixel p) {
  if (p.a == 0) return {0, 0, 0, 0};
  auto part = [&](int value) { return static_cast<uint8_t>(std::min((value * 255 + p.a / 2) / p.a, 255)); };
  return {part(p.r), part(p.g), part(p.b), p.a};
}

/// A texture that cameras draw into.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height, int depth_bits = 24)
      : Texture(width, height, {0, 0, 0, 0}), depth_bits(depth_bits) {}

  int depth_bits;
  int samples = 1;
  std::string format = "ARGB32";

  /// From a pool that keeps those that were given back. Whoever takes one gives it back.
  static std::shared_ptr<RenderTexture> Take(int width, int height, int depth_bits = 24);
  static void GiveBack(std::shared_ptr<RenderTexture> texture);

  static void Describe(TypeOf<RenderTexture>& type);
};

}  // namespace engine
