#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/object.h"
#include "engine/object/seen.h"

namespace engine {

class Mipmaps;

/// One point of a picture, in the byte order that image files and the screen use.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 255;
  bool operator==(const Pixel&) const = default;
};

/// A picture in memory. Row 0 is the lowest, as everywhere on the screen.
class Texture : public SharedObject {
 public:
  static constexpr int kLongest = 8192;  // of a side; asking for more throws std::invalid_argument

  Texture(int width, int height, Pixel fill = {255, 255, 255, 255});

  std::string name;
  Seen<bool> smooth = true;  // blends neighbouring pixels where it is drawn larger than it is

  int Width() const { return width_; }
  int Height() const { return height_; }
  Vector2 Size() const { return {width_, height_}; }

  Pixel Get(int x, int y) const;        // outside: the nearest one
  void Set(int x, int y, Pixel pixel);  // outside: nothing happens
  std::span<const Pixel> Pixels() const { return pixels_; }
  std::span<Pixel> Edit() { return Changed(), std::span(pixels_); }  // counts as a change
  void Resize(int width, int height, Pixel fill = {0, 0, 0, 0});     // what it showed is lost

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

  static inline uint64_t changes_ = 0;
  int width_, height_;
  std::vector<Pixel> pixels_;
  uint32_t version_ = 1;
  mutable bool is_shown_ = false;
  mutable std::shared_ptr<const Mipmaps> levels_;
  mutable uint32_t levels_version_ = 0;
};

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
