/*
 * Turns a sprite, or a plain rectangle without one, into quads or a fan of triangles. Build finds
 * the frame and hands it to AddSector for fills that turn and to AddPieces for everything else.
 * Both write uv from 0 to 1 across the sprite, and Build maps that onto the sprite's part of its
 * texture at the end. AddPieces cuts columns and rows independently of each other and makes a quad
 * wherever two of them cross.
 */
#include "engine/ui/graphics/image.h"

#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"

namespace engine {

void Image::SetSprite(std::shared_ptr<Sprite> sprite) {
  sprite_ = std::move(sprite);
  // Unlike the settings that go through Change, this redraws even if the sprite is the same.
  Redraw();
  Relayout();
}

void Image::SetOverrideSprite(std::shared_ptr<Sprite> sprite) {
  override_ = std::move(sprite);
  Redraw();
  Relayout();
}

// Needs a current sprite, which the callers check first. With 100 wanted by the canvas and 50 in
// the sprite a pixel is 2 units; without a scaler above, the default of a new one counts.
float Image::UnitsPerPixel() const {
  const auto* scaler = object().GetAbove<CanvasScaler>();
  float wanted = scaler ? scaler->pixels_per_unit : CanvasScaler().pixels_per_unit;
  return Current()->pixels_per_unit > 0 ? wanted / Current()->pixels_per_unit : 1;
}

Vector2 Image::PreferredSize() const {
  const Sprite* sprite = Current();
  if (!sprite) return {0, 0};
  Vector2 pixels{sprite->rect.width, sprite->rect.height};
  // These kinds need room for their ends only: borders of 8 and 8 pixels ask for 16, however large
  // the sprite is.
  if (kind_ == Kind::Sliced || kind_ == Kind::Tiled) {
    pixels = {sprite->border.x + sprite->border.z, sprite->border.y + sprite->border.w};
  }
  return pixels * UnitsPerPixel();
}

void Image::TakeSpriteSize() {
  const Sprite* sprite = Current();
  if (sprite) area().SetSize(Vector2(sprite->rect.width, sprite->rect.height) * UnitsPerPixel());
}

Rect Image::Frame() const {
  Rect frame = area().GetRect();
  const Sprite* sprite = Current();
  bool stretches = kind_ == Kind::Simple || kind_ == Kind::Filled;
  if (!keeps_aspect_ || !stretches || !sprite || sprite->rect.width <= 0 || sprite->rect.height <= 0) return frame;
  // The smaller scale lets the whole sprite fit. A sprite of 50 x 50 in 200 x 100 gets scale 2 and
  // becomes 100 x 100; a pivot of 0.5 then moves it 50 to the right.
  float scale = std::min(frame.width / sprite->rect.width, frame.height / sprite->rect.height);
  Vector2 size = Vector2(sprite->rect.width, sprite->rect.height) * scale;
  Vector2 pivot = area().Pivot();
  return {frame.x + (frame.width - size.x) * pivot.x, frame.y + (frame.height - size.y) * pivot.y, size.x, size.y};
}

namespace {
/// A stretch along one axis: from where to where it goes, and what it shows of the sprite (0 to 1).
struct Piece {
  float from, to;
  float shows_from, shows_to;
};

/// How a sprite is laid along one axis: in pixels its length and what keeps its size at both ends, in units a pixel
/// there and one between them. What is between them is repeated, or stretched if `unit` is 0.
struct Cut {
  float pixels, low, high;
  float end_unit, unit;
};

// Needs `pixels` above 0, since it divides by it.
std::vector<Piece> Lay(const Cut& cut, float from, float length) {
  std::vector<Piece> pieces;
  float begin = from + cut.low * cut.end_unit, end = from + length - cut.high * cut.end_unit;
  float shows_begin = cut.low / cut.pixels, shows_end = 1 - cut.high / cut.pixels;
  if (cut.low > 0) pieces.push_back({from, begin, 0, shows_begin});
  // False when the ends take up all the room, and then there is no middle piece.
  if (begin < end) {
    constexpr float kMostTiles = 256;
    float tile = (cut.pixels - cut.low - cut.high) * cut.unit;
    // The number of tiles may be a fraction: 30 units of room for tiles of 12 make 2.5, and the
    // last piece goes from 24 to 30 and shows half of the middle. At the limit the tiles grow
    // instead, since the room is divided by their number.
    float tiles = tile > 0 ? std::min((end - begin) / tile, kMostTiles) : 1;
    for (float i = 0; i < tiles; ++i) {
      float next = std::min(i + 1, tiles);
      pieces.push_back({begin + (end - begin) * i / tiles, begin + (end - begin) * next / tiles, shows_begin,
                        shows_begin + (shows_end - shows_begin) * (next - i)});
    }
  }
  if (cut.high > 0) pieces.push_back({end, from + length, shows_end, 1});
  return pieces;
}

Piece FillUp(float from, float length, float amount, bool from_far_end) {
  float start = from_far_end ? 1 - amount : 0;
  return {from + length * start, from + length * (start + amount), start, start + amount};
}
}  // namespace

void Image::AddPieces(const Rect& frame, Shape& shape) const {
  // One piece each way is the plain stretched picture. It stays so for a sliced or tiled image
  // whose sprite is missing or has no size.
  std::vector<Piece> columns{{frame.x, frame.Right(), 0, 1}}, rows{{frame.y, frame.Top(), 0, 1}};
  const Sprite* sprite = Current();
  if (kind_ == Kind::Filled) {
    bool far = fill_origin_ == 1;
    // Fills that turn don't come here, so what isn't horizontal is vertical.
    if (fill_method_ == Fill::Horizontal)
      columns = {FillUp(frame.x, frame.width, fill_amount_, far)};
    else
      rows = {FillUp(frame.y, frame.height, fill_amount_, far)};
  } else if (kind_ != Kind::Simple && sprite && sprite->rect.width > 0 && sprite->rect.height > 0) {
    const Vector4& border = sprite->border;
    float units = UnitsPerPixel(), end_units = units;
    // Where the ends don't fit all of them shrink, so that round corners stay round.
    if (border.x + border.z > 0) end_units = std::min(end_units, frame.width / (border.x + border.z));
    // Both axes share one scale: borders of 20 and 20 in a width of 30 lower it from 1 to 0.75 for
    // the top and bottom too.
    if (border.y + border.w > 0) end_units = std::min(end_units, frame.height / (border.y + border.w));
    // Tiles keep their full size even where the ends had to shrink.
    float tile_units = kind_ == Kind::Tiled ? units : 0;
    columns = Lay({sprite->rect.width, border.x, border.z, end_units, tile_units}, frame.x, frame.width);
    rows = Lay({sprite->rect.height, border.y, border.w, end_units, tile_units}, frame.y, frame.height);
  }
  for (const Piece& row : rows) {
    for (const Piece& column : columns) {
      shape.AddQuad({{column.from, row.from}, GetColor(), {column.shows_from, row.shows_from}},
                    {{column.from, row.to}, GetColor(), {column.shows_from, row.shows_to}},
                    {{column.to, row.to}, GetColor(), {column.shows_to, row.shows_to}},
                    {{column.to, row.from}, GetColor(), {column.shows_to, row.shows_from}});
    }
  }
}

/// What the hand of a clock has passed over: a fan around the middle, an edge or a corner.
void Image::AddSector(const Rect& frame, Shape& shape) const {
  static constexpr Vector2 kCorners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  static constexpr Vector2 kEdges[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
  Vector2 center(0.5f);
  // Degrees grow against the clock from the right, so -90 points down. Origins are counted with
  // the clock, hence 90 less for each.
  float whole = 360, start = -90 - 90.0f * static_cast<float>(fill_origin_);
  if (fill_method_ != Fill::Radial360) {
    bool by_corner = fill_method_ == Fill::Radial90;
    center = (by_corner ? kCorners : kEdges)[fill_origin_];
    whole = by_corner ? 90 : 180;
    // From an edge or a corner the sweep begins along the frame's side: the lower left corner goes
    // from 0 to 90.
    start += 90;
  }
  // The sweep is always built against the clock, so a clockwise fill moves its start and keeps its
  // end. A quarter of the full circle from the bottom runs from 180 to 270, which is from the left
  // to the bottom.
  if (fills_clockwise_) start += whole * (1 - fill_amount_);
  float end = start + whole * fill_amount_;

  auto add = [&](Vector2 point) {
    Vector2 place{frame.x + point.x * frame.width, frame.y + point.y * frame.height};
    shape.vertices.push_back({place, GetColor(), point});
  };
  auto add_at = [&](float degrees) {  // on the edge of the frame
    Vector2 reach{center.x == 0.5f ? 0.5f : 1, center.y == 0.5f ? 0.5f : 1};
    Vector2 way{std::cos(degrees / kDegrees), std::sin(degrees / kDegrees)};
    // Dividing by the larger part pushes the point out to the edge. At 45 degrees from the lower
    // left corner it lands on (1, 1).
    add(center + way * reach / std::max(std::abs(way.x), std::abs(way.y)));
  };
  add(center);
  add_at(start);
  // Starts at the first diagonal past `start`: 45 for 0, 225 for 180. Without a point there the
  // straight side of a triangle would cut off the frame's corner.
  for (float corner = std::floor((start + 45) / 90) * 90 + 45; corner < end; corner += 90) add_at(corner);
  add_at(end);
  for (int i = 2; i < static_cast<int>(shape.vertices.size()); ++i) {
    // The points run against the clock, so taking i before i - 1 turns each triangle with the
    // clock.
    for (int corner : {0, i, i - 1}) shape.indices.push_back(corner);
  }
}

std::optional<Rect> Image::Reach() const { return area().GetRect(); }

void Image::Build(std::vector<Shape>& shapes) {
  if (kind_ == Kind::Filled && fill_amount_ <= 0) return;
  Shape& shape = shapes.emplace_back();
  // Relies on the order of Fill, where the kinds that turn come last.
  if (kind_ == Kind::Filled && fill_method_ >= Fill::Radial90)
    AddSector(Frame(), shape);
  else
    AddPieces(Frame(), shape);

  const Sprite* sprite = Current();
  if (!sprite || !sprite->texture) return;
  shape.texture = sprite->texture;
  const Rect& part = sprite->rect;
  for (Vertex& vertex : shape.vertices) {
    // For a part that begins at 64 and is 32 wide in a texture of 128, 0.5 becomes (64 + 16) / 128
    // = 0.625.
    vertex.uv = (Vector2(part.x, part.y) + vertex.uv * Vector2(part.width, part.height)) / sprite->texture->Size();
  }
}

void Image::Describe(TypeOf<Image>& type) {
  type.ForScripts("Engine.UI")
      .Base<Graphic>()
      .Property("sprite", &Image::GetSprite, &Image::SetSprite)
      .Property("overrideSprite", &Image::OverrideSprite, &Image::SetOverrideSprite)
      .Property("kind", &Image::GetKind, &Image::SetKind)
      .Property("keepsAspect", &Image::KeepsAspect, &Image::SetKeepsAspect)
      .Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount)
      .Property("fillMethod", &Image::FillMethod, &Image::SetFillMethod)
      .Property("fillOrigin", &Image::FillOrigin, &Image::SetFillOrigin)
      .Property("fillsClockwise", &Image::FillsClockwise, &Image::SetFillsClockwise)
      .Method<&Image::TakeSpriteSize>();
}

}  // namespace engine
