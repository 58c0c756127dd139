#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/region.h"
#include "engine/material/shape.h"
#include "engine/material/texture.h"

namespace engine {

/// How triangles come to the pixels that are there already.
struct Look {
  enum class Mix : uint8_t { Over, Add, Replace } mix = Mix::Over;
  enum class Depth : uint8_t { Ignore, Test, TestAndWrite, Forget } depth = Depth::Ignore;
  bool gray = false;
  bool operator==(const Look&) const = default;
};

/// All that is to be seen in one image: triangles in the order of drawing, each in its place in the target.
///
/// It is collected anew for every frame, which is cheap, and compared with the last one, so that only what changed is
/// painted.
class Picture {
 public:
  // ---- What is added from now on...
  void Clip(const Region& region) { clip_ = region; }                          // ...is seen only there,
  void Mask(std::shared_ptr<const Picture> mask) { mask_ = std::move(mask); }  // and only where this is opaque,
  void ForgetDepth();                                                          // and in front of what is there.

  const Region& GetClip() const { return clip_; }

  /// Covers the region of Clip with one color, and its alpha too.
  void Fill(Color color);
  /// `to_pixels` leads from the shape's space to the target.
  void Add(const Shape& shape, const Matrix4& to_pixels, float alpha = 1, const Look& look = {});

  /// A corner in its place: x, y and z are multiplied with w. Depth is from -1 to 1, and what is nearer is cut off.
  struct Corner {
    Vector4 position;
    Color color;
    Vector2 uv;
  };
  void Add(std::span<const Corner> corners, std::span<const int> indices, const std::shared_ptr<Texture>& texture,
           const Look& look);

  bool operator==(const Picture& other) const { return DifferenceTo(other).IsEmpty(); }
  /// The part of the target that doesn't look the same in both.
  Region DifferenceTo(const Picture& other) const;

  void Paint(Texture& target) const { Paint(target, {0, 0, target.Width(), target.Height()}); }
  void Paint(Texture& target, const Region& part) const;

 private:
  friend class Filler;

  struct Point {
    float x, y, depth, w;  // w is one divided by the distance
    float u, v;
    Pixel color;
  };
  struct Triangle {
    Point points[3];
    uint32_t style;
  };
  struct Style {
    std::shared_ptr<Texture> texture;
    uint32_t version;
    Look look;
    Region clip;
    std::shared_ptr<const Picture> mask;
    bool operator==(const Style&) const = default;
  };

  void SetStyle(const std::shared_ptr<Texture>& texture, const Look& look);
  void AddRectangle(const Look& look, Color color);
  void AddCut(const Corner& a, const Corner& b, const Corner& c);
  void AddTriangle(const Corner& a, const Corner& b, const Corner& c);
  Region Bounds(const Triangle& triangle) const;
  void PrepareTextures() const;

  Region clip_{0, 0, Texture::kLongest, Texture::kLongest};
  std::shared_ptr<const Picture> mask_;
  std::vector<Triangle> triangles_;
  std::vector<Style> styles_;
};

}  // namespace engine
