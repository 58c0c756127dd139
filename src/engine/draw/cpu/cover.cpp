/*
 * Finds a rectangle of the target that an item surely hides, so that what lies below needn't show
 * there. Wherever opacity or an upright position isn't certain, the result is empty or too small
 * rather than too large. The answer is stored with the item at the first request, so the item
 * should be complete by then.
 */
#include "engine/draw/cpu/cover.h"

#include <algorithm>
#include <cmath>

#include "engine/material/mipmaps.h"

namespace engine {

static bool IsOpaque(const Color& color) { return color.a > 0.999f; }

/// Whether a part of a texture is opaque where it's shown so large.
static bool IsOpaque(const Texture& texture, Vector2 from, Vector2 to, Vector2 shown) {
  const Mipmaps& levels = texture.Levels();
  if (levels.IsOpaque()) return true;
  Vector2 low = glm::min(from, to) * texture.Size(), high = glm::max(from, to) * texture.Size(), size = high - low;
  constexpr float kBeside = 2;                                         // neighbours that are mixed in
  // 100 texels on 50 pixels are too many, as 100 is more than 75. Then only a texture that is
  // opaque everywhere counts.
  bool is_small = size.x > shown.x * 1.5f || size.y > shown.y * 1.5f;  // and many are
  return !is_small && levels.IsOpaque({low.x - kBeside, low.y - kBeside, size.x + 2 * kBeside, size.y + 2 * kBeside});
}

/// That of four corners of a shape, as AddQuad makes them.
static Region CoverOf(const Item& item, const Vertex* corners) {
  const Matrix4& way = item.to_target;
  if (!std::all_of(corners, corners + 4, [](const Vertex& corner) { return IsOpaque(corner.color); })) return {};
  const Vertex &low = corners[0], &high = corners[2];
  // The corners have to run from low over the upper left to high and the lower right.
  bool is_upright = corners[1].position == Vector2(low.position.x, high.position.y) &&
                    corners[3].position == Vector2(high.position.x, low.position.y);
  if (!is_upright) return {};
  // Scale and shift are enough, because FindCover lets only upright matrices get here.
  auto place = [&](const Vertex& corner) {
    return Vector2(way[0].x * corner.position.x + way[3].x, way[1].y * corner.position.y + way[3].y);
  };
  Vector2 a = place(low), b = place(high), least = glm::min(a, b), most = glm::max(a, b);
  if (item.texture && !IsOpaque(*item.texture, low.uv, high.uv, most - least)) return {};
  auto whole = [](float value) { return static_cast<int>(std::clamp<float>(value, -1, Texture::kLongest + 1)); };
  // Rounded inwards, as pixels covered in part don't count: 10.2 to 20.7 gives 11 to 20.
  return Region{whole(std::ceil(least.x)), whole(std::ceil(least.y)), whole(std::floor(most.x)),
                whole(std::floor(most.y))}
      .And(item.clip);
}

// Without the check, a negative width and height would multiply to a positive size.
static int64_t Size(const Region& region) { return region.IsEmpty() ? 0 : int64_t{region.Width()} * region.Height(); }

static Region FindCover(const Item& item) {
  // Replacing ignores what was there, so even a transparent colour covers the whole clip.
  if (item.look.mix == Look::Mix::Replace && !item.shape && !item.mesh && !item.mask.picture) return item.clip;
  bool is_solid = IsOpaque(item.color) && !item.mask.picture && item.look.mix == Look::Mix::Over &&
                  item.look.depth == Look::Depth::Ignore;
  if (!is_solid || item.mesh) return {};
  if (!item.shape) return item.clip;
  const Matrix4& way = item.to_target;
  bool is_upright = way[0].y == 0 && way[1].x == 0 && way[0].w == 0 && way[1].w == 0 && way[3].w == 1;
  Region largest;
  for (size_t i = 0; is_upright && i + 3 < item.shape->vertices.size(); i += 4) {
    Region cover = CoverOf(item, &item.shape->vertices[i]);
    // Quads aren't joined: of a panel made of nine, the largest one counts.
    if (Size(cover) > Size(largest)) largest = cover;
  }
  return largest;
}

const Region& CoverOf(const Item& item) {
  if (!item.note.cover) item.note.cover = FindCover(item);
  return *item.note.cover;
}

}  // namespace engine
