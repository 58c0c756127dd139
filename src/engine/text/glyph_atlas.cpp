/*
 * Draws glyphs with Cairo into shared textures and remembers where each one lies. At gives the
 * face for a font and size, then Get hands out its pictures. The first request for a picture runs
 * Draw, which renders the glyph onto a surface of its own, takes room through Reserve and copies
 * the pixels there. The faces all fill the same current page. At may drop all faces, so no
 * reference to a face or picture may be held across another call of it.
 */
#include "engine/text/glyph_atlas.h"

#include <cairo.h>

#include "engine/material/texture.h"

namespace engine {

constexpr int kPageSize = 256;  // small, because a page that gets another glyph counts as changed wherever it is shown
// Equals 128 pages of 256 by 256. Pages count in full as soon as they are made.
constexpr size_t kMostPixels = 8 << 20;
constexpr int kGap = 2;              // pixels between glyphs; a glyph seen from afar takes in what is beside it
constexpr float kLargestFont = 400;  // in pixels; some glyphs are ten times as wide

GlyphAtlas::Face& GlyphAtlas::At(const Font& font, float& scale) {
  // Checked here and not in Reserve, so that a face in use can't vanish while Get adds pictures to
  // it.
  if (pixels_ > kMostPixels) {  // texts that are shown keep their pages until they change
    faces_.clear();
    page_ = nullptr;
    pixels_ = 0;
  }
  cairo_matrix_t size, identity;
  cairo_scaled_font_get_font_matrix(font.get(), &size);
  // A font of size 64 gets a scale of 6.25 at most. The caller reads the lowered value and
  // enlarges the pictures to match.
  scale = std::min(scale, kLargestFont / static_cast<float>(size.yy));
  // Size 64 at scale 0.3 is 19.2 pixels, which becomes 77 quarters or 19.25 pixels. At least one
  // quarter keeps the zoom above zero.
  const int quarters = std::max(static_cast<int>(std::lround(size.yy * scale * 4)), 1);
  auto [face, is_new] = faces_.try_emplace({font.get(), quarters});
  if (!is_new) return face->second;

  const double zoom = quarters / 4.0 / size.yy;
  cairo_matrix_scale(&size, zoom, zoom);
  cairo_matrix_init_identity(&identity);
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);  // level strokes fill whole rows of pixels
  cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
  Font sized(cairo_scaled_font_create(cairo_scaled_font_get_font_face(font.get()), &size, &identity, options),
             cairo_scaled_font_destroy);
  cairo_font_options_destroy(options);
  // The key is a bare pointer. Holding the original font keeps its address from being given to
  // another one while the entry exists.
  face->second = {font, sized, {}};
  return face->second;
}

const GlyphAtlas::Picture& GlyphAtlas::Get(Face& face, uint32_t glyph, int step, bool has_own_colors) {
  // Step has to stay below kSteps, or it would hit the next glyph's key: glyph 5 with step 1 is
  // 11.
  auto [entry, is_new] = face.pictures.try_emplace(glyph * kSteps + step);
  // An empty picture is kept too, so a space is measured only once.
  if (is_new) entry->second = Draw(face, glyph, step, has_own_colors);
  return entry->second;
}

/// Cairo's rows go down.
static void CopyTo(Texture& texture, int left, int bottom, cairo_surface_t* surface) {
  int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  std::span<Pixel> pixels = texture.Edit();
  for (int y = 0; y < height; ++y) {
    const unsigned char* row =
        cairo_image_surface_get_data(surface) + static_cast<ptrdiff_t>(y) * cairo_image_surface_get_stride(surface);
    // The surface's first row goes to the highest row of the place, since the texture's rows go
    // up.
    Pixel* to = &pixels[static_cast<size_t>(bottom + height - 1 - y) * texture.Width() + left];
    for (int x = 0; x < width; ++x) {
      const uint32_t argb = reinterpret_cast<const uint32_t*>(row)[x];
      auto part = [&](int shift) { return static_cast<uint8_t>(argb >> shift); };
      // Cairo's colors are already multiplied by alpha and stay so in the texture.
      to[x] = {part(16), part(8), part(0), part(24)};
    }
  }
}

GlyphAtlas::Picture GlyphAtlas::Draw(const Face& face, uint32_t index, int step, bool has_own_colors) {
  cairo_glyph_t glyph{index, static_cast<double>(step) / kSteps, 0};
  cairo_text_extents_t ink;
  cairo_scaled_font_glyph_extents(face.sized.get(), &glyph, 1, &ink);
  if (!(ink.width > 0 && ink.height > 0)) return {};

  // With a clear edge around it. Cairo counts downwards.
  int left = static_cast<int>(std::floor(glyph.x + ink.x_bearing)) - 1;
  int right = static_cast<int>(std::ceil(glyph.x + ink.x_bearing + ink.width)) + 1;
  int top = static_cast<int>(std::floor(ink.y_bearing)) - 1;
  int bottom = static_cast<int>(std::ceil(ink.y_bearing + ink.height)) + 1;
  // Ink from 3.2 to 13.7 gives left 2 and right 15, thus 13 pixels.
  int width = right - left, height = bottom - top;

  std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> canvas(cairo_create(surface.get()), cairo_destroy);
  cairo_set_scaled_font(canvas.get(), face.sized.get());
  cairo_set_source_rgb(canvas.get(), 1, 1, 1);
  glyph.x -= left;
  glyph.y -= top;
  if (has_own_colors) {
    cairo_show_glyphs(canvas.get(), &glyph, 1);
  } else {
    cairo_glyph_path(canvas.get(), &glyph, 1);  // unlike the call above, it heeds parts of pixels
    cairo_fill(canvas.get());
  }
  cairo_surface_flush(surface.get());

  auto [x, y] = Reserve(width + kGap, height + kGap);
  CopyTo(*page_, x, y, surface.get());
  Vector2 page = page_->Size(), size(width, height);
  // A bottom of 3 below the baseline in Cairo's count becomes a y of -3 here.
  return {page_,
          {x / page.x, y / page.y, size.x / page.x, size.y / page.y},
          {static_cast<float>(left), static_cast<float>(-bottom), size.x, size.y}};
}

std::pair<int, int> GlyphAtlas::Reserve(int width, int height) {
  // The next row starts above the tallest glyph of this one.
  if (page_ && row_end_ + width > page_->Width()) {
    row_ += row_height_;
    row_height_ = row_end_ = 0;
  }
  // A full page isn't lost: its pictures share ownership of it. A glyph larger than a usual page
  // gets one of its own size.
  if (!page_ || width > page_->Width() || row_ + height > page_->Height()) {
    page_ = std::make_shared<Texture>(std::max(width, kPageSize), std::max(height, kPageSize), Pixel{0, 0, 0, 0});
    page_->name = "Glyphs";
    pixels_ += page_->Pixels().size();
    row_ = row_height_ = row_end_ = 0;
  }
  row_height_ = std::max(row_height_, height);
  return {std::exchange(row_end_, row_end_ + width), row_};
}

}  // namespace engine
