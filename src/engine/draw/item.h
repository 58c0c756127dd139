#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/draw/region.h"
#include "engine/material/mesh.h"
#include "engine/material/shape.h"
#include "engine/material/texture.h"
#include "engine/object/transform.h"

namespace engine {

class Picture;
struct Triangles;

inline Color operator*(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
Pixel ToPixel(const Color& color);
/// Whether a place in a texture lies in it, and not where it's repeated.
bool IsWithinTexture(Vector2 uv);

/// How something comes to the pixels that are there already.
struct Look {
  enum class Mix : uint8_t { Over, Add, Replace } mix = Mix::Over;
  enum class Depth : uint8_t { Ignore, Test, TestAndWrite, Forget } depth = Depth::Ignore;
  enum class Side : uint8_t { Both, Front, Back } side = Side::Both;  // the one that is seen
  bool gray = false;
  bool smooth = false;  // the edges of a mesh
  bool operator==(const Look&) const = default;
};

/// What falls on the surfaces of a world, and what lies before them.
struct Lighting {
  struct Lamp {
    Vector3 towards, color;
    bool operator==(const Lamp&) const = default;
  };
  std::vector<Lamp> lamps;
  Vector3 ambient{1};
  Vector3 On(Vector3 normal) const;

  bool has_fog = false;
  Color fog;
  float fog_start = 0, fog_end = 0;
  float FogAt(float distance) const;  // from 0 to 1: nothing else is seen

  bool operator==(const Lighting&) const = default;
};

/// One thing in a picture: what it is, where it stands in the target, and how it looks there.
///
/// It never changes. What looks different is another item, so two pictures differ exactly where their items do.
struct Item {
  static constexpr Region kEverywhere{0, 0, Texture::kLongest, Texture::kLongest};

  // What it is: a flat shape, or a part of a mesh. If neither, it fills its clip.
  std::shared_ptr<const Shape> shape;
  std::shared_ptr<const Mesh> mesh;
  uint32_t mesh_version = 0;
  int part = 0;

  // Where it stands: from its own space to pixels, with depth from -1 to 1. What is nearer is cut off.
  Matrix4 to_target{1};
  Matrix4 to_world{1};         // for the light
  std::vector<Matrix4> bones;  // lead what follows them into the world; then the two above start there

  // How it looks.
  Color color;  // multiplied with the colours of its corners
  std::shared_ptr<const Texture> texture;
  uint32_t texture_version = 0;
  void SetTexture(std::shared_ptr<const Texture> shown);
  std::shared_ptr<const Lighting> light;  // null: it shines by itself
  Look look;

  // Where it is seen: only there, and only where the mask is opaque.
  struct Mask {
    std::shared_ptr<const Picture> picture;
    bool operator==(const Mask& other) const;  // they say the same
  };
  Region clip = kEverywhere;
  Mask mask;

  /// What it may cover of the target, or nothing if it can't be seen. Follows from all the rest.
  Region bounds;
  void Measure();

  /// The CPU painter's cache. Ignored by operator==.
  struct Note {
    std::shared_ptr<const Triangles> triangles;
    std::optional<Region> cover;
    bool operator==(const Note&) const { return true; }
  };
  mutable Note note;

  bool operator==(const Item&) const = default;
};

/// The part of a target that a box may cover. Empty if it lies beside it, before the near plane or behind the far one.
Region BoundsOf(const Extent& extent, const Matrix4& to_target, const Region& clip);
/// Whether all that a ball in the world holds lies beside the picture. Not if the ball isn't known.
bool IsBeside(const Transform::Vicinity& ball, const Matrix4& to_target, const Region& clip);

/// Takes over what is new, and keeps the former one if it says the same.
template <class T>
void Keep(std::shared_ptr<const T>& kept, T now) {
  if (!kept || !(*kept == now)) kept = std::make_shared<const T>(std::move(now));
}

/// The same for something that moves by itself, like a person who breathes or a boat on the water. It keeps its former
/// place until it has moved far enough for people to see it, and isn't painted anew before.
void KeepUnlessSeen(std::shared_ptr<const Item>& kept, Item now);

}  // namespace engine
