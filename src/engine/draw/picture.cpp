#include "engine/draw/picture.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/base/parallel.h"
#include "engine/draw/filler.h"

namespace engine {

// ---- Collecting

void Picture::SetStyle(const std::shared_ptr<Texture>& texture, const Look& look) {
  Style style{texture, texture ? texture->Version() : 0, look, clip_, mask_};
  if (styles_.empty() || styles_.back() != style) styles_.push_back(std::move(style));
}

void Picture::AddRectangle(const Look& look, Color color) {
  SetStyle(nullptr, look);
  auto corner = [&](int x, int y) { return Corner{{x, y, 0, 1}, color, {0, 0}}; };
  Corner lower_left = corner(clip_.left, clip_.bottom), upper_right = corner(clip_.right, clip_.top);
  AddTriangle(lower_left, corner(clip_.left, clip_.top), upper_right);
  AddTriangle(lower_left, upper_right, corner(clip_.right, clip_.bottom));
}

void Picture::Fill(Color color) { AddRectangle({.mix = Look::Mix::Replace}, color); }
void Picture::ForgetDepth() { AddRectangle({.depth = Look::Depth::Forget}, {}); }

void Picture::Add(std::span<const Corner> corners, std::span<const int> indices,
                  const std::shared_ptr<Texture>& texture, const Look& look) {
  if (clip_.IsEmpty() || (texture && texture->Pixels().empty())) return;
  SetStyle(texture, look);
  auto is_there = [&](int index) { return index >= 0 && static_cast<size_t>(index) < corners.size(); };
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    if (!std::ranges::all_of(indices.subspan(i, 3), is_there)) continue;  // scripts can make meshes too
    const Corner &a = corners[indices[i]], &b = corners[indices[i + 1]], &c = corners[indices[i + 2]];
    int hidden = 0;
    for (const Corner* corner : {&a, &b, &c}) hidden += corner->position.z < -corner->position.w;
    if (hidden == 0)
      AddTriangle(a, b, c);
    else if (hidden < 3)
      AddCut(a, b, c);
  }
}

void Picture::Add(const Shape& shape, const Matrix4& to_pixels, float alpha, const Look& look) {
  std::vector<Corner> corners;
  corners.reserve(shape.vertices.size());
  for (const Vertex& vertex : shape.vertices) {
    Corner& corner = corners.emplace_back(to_pixels * Vector4(vertex.position, 0, 1), vertex.color, vertex.uv);
    corner.color.a *= alpha;
  }
  Add(corners, shape.indices, shape.texture, look);
}

/// Leaves out what is nearer than the near plane.
void Picture::AddCut(const Corner& a, const Corner& b, const Corner& c) {
  std::vector<Corner> rest;
  const Corner* corners[] = {&a, &b, &c, &a};
  for (int i = 0; i < 3; ++i) {
    const Corner &from = *corners[i], &to = *corners[i + 1];
    float before = from.position.z + from.position.w, after = to.position.z + to.position.w;
    if (before >= 0) rest.push_back(from);
    if ((before >= 0) == (after >= 0)) continue;
    float part = before / (before - after);
    rest.push_back(
        {Lerp(from.position, to.position, part), Lerp(from.color, to.color, part), Lerp(from.uv, to.uv, part)});
  }
  for (size_t i = 2; i < rest.size(); ++i) AddTriangle(rest[0], rest[i - 1], rest[i]);
}

void Picture::AddTriangle(const Corner& a, const Corner& b, const Corner& c) {
  Triangle triangle{{}, static_cast<uint32_t>(styles_.size() - 1)};
  bool is_beyond = true;
  for (Point* point = triangle.points; const Corner* corner : {&a, &b, &c}) {
    is_beyond &= corner->position.z > corner->position.w;
    float w = 1 / corner->position.w;
    auto byte = [](float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    const Color& color = corner->color;
    *point++ = {corner->position.x * w,
                corner->position.y * w,
                corner->position.z * w,
                w,
                corner->uv.x,
                corner->uv.y,
                {byte(color.r), byte(color.g), byte(color.b), byte(color.a)}};
  }
  if (!is_beyond && !Bounds(triangle).IsEmpty()) triangles_.push_back(triangle);
}

// ---- Comparing

Region Picture::Bounds(const Triangle& triangle) const {
  const Region& clip = styles_[triangle.style].clip;
  const auto& [a, b, c] = triangle.points;
  auto [left, right] = std::minmax({a.x, b.x, c.x});
  auto [bottom, top] = std::minmax({a.y, b.y, c.y});
  // Also for what is far outside or no number at all.
  auto whole = [](float value) {
    return value > -1 ? static_cast<int>(std::min(value, Texture::kLongest + 1.0f)) : -1;
  };
  return Region{whole(std::floor(left)), whole(std::floor(bottom)), whole(std::ceil(right)), whole(std::ceil(top))}.And(
      clip);
}

Region Picture::DifferenceTo(const Picture& other) const {
  // Many triangles in a row have the same style.
  uint32_t own_style = ~0u, others_style = ~0u;
  bool are_styles_same = false;
  auto is_same = [&](const Triangle& own, const Triangle& others) {
    if (std::memcmp(own.points, others.points, sizeof own.points) != 0) return false;
    if (own.style != own_style || others.style != others_style) {
      own_style = own.style;
      others_style = others.style;
      const Style &a = styles_[own_style], &b = other.styles_[others_style];
      are_styles_same = a.texture == b.texture && a.version == b.version && a.look == b.look && a.clip == b.clip &&
                        (a.mask == b.mask || (a.mask && b.mask && *a.mask == *b.mask));
    }
    return are_styles_same;
  };
  auto [first, other_first] = std::ranges::mismatch(triangles_, other.triangles_, is_same);
  auto last = triangles_.end();
  auto other_last = other.triangles_.end();
  while (last != first && other_last != other_first && is_same(last[-1], other_last[-1])) --last, --other_last;

  Region difference;
  for (; first != last; ++first) difference = difference.With(Bounds(*first));
  for (; other_first != other_last; ++other_first) difference = difference.With(other.Bounds(*other_first));
  return difference;
}

// ---- Painting

static void Premultiply(Pixel& p) {
  for (uint8_t* part : {&p.r, &p.g, &p.b}) *part = static_cast<uint8_t>((*part * p.a + 127) / 255);
}

static void Unmultiply(Pixel& p) {
  for (uint8_t* part : {&p.r, &p.g, &p.b}) {
    *part = p.a == 0 ? 0 : static_cast<uint8_t>(std::min((*part * 255 + p.a / 2) / p.a, 255));
  }
}

/// Mipmaps are made here, so that the threads only read them.
void Picture::PrepareTextures() const {
  for (const Style& style : styles_) {
    if (style.texture) style.texture->Levels();
    if (style.mask) style.mask->PrepareTextures();
  }
}

void Picture::Paint(Texture& target, const Region& wanted) const {
  Region part = wanted.And({0, 0, target.Width(), target.Height()});
  if (part.IsEmpty()) return;
  std::span<Pixel> pixels = target.Edit();
  PrepareTextures();
  constexpr int kLeastRows = 32, kMostBands = 32;
  int rows = part.Height(), bands = std::clamp(rows / kLeastRows, 1, kMostBands);
  ParallelFor(bands, [&](int band) {
    Region own{part.left, part.bottom + rows * band / bands, part.right, part.bottom + rows * (band + 1) / bands};
    Pixel* first = &pixels[static_cast<size_t>(own.bottom) * target.Width() + own.left];
    auto for_see_through = [&](void (*change)(Pixel&)) {
      for (int y = 0; y < own.Height(); ++y) {
        for (Pixel& pixel : std::span(first + static_cast<ptrdiff_t>(y) * target.Width(), own.Width())) {
          if (pixel.a != 255) change(pixel);
        }
      }
    };
    for_see_through(Premultiply);
    Filler(*this, own, first, target.Width()).Run();
    for_see_through(Unmultiply);
  });
}

}  // namespace engine
