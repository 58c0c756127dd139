/*
 * Opens a window and brings the painted screen into it without a graphics card's help. Show lets
 * the painter work first and then takes the parts it has painted. If window and picture have the
 * same size, just those parts are copied; otherwise the whole picture is stretched. Both ways go
 * through Copy, which turns the rows upside down and converts the pixels.
 */
#include "engine/draw/display.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/base/service.h"
#include "engine/draw/painter.h"
#include "engine/render/screen.h"

namespace engine {

Display::Display(const std::string& title, uint32_t flags)
    : window_(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_UNDEFINED, SDL_WINDOWPOS_UNDEFINED, The<Screen>().Width(),
                               The<Screen>().Height(), flags | SDL_WINDOW_RESIZABLE)) {
  // The destructor doesn't run after this, but there is no window to destroy either.
  if (!window_) throw std::runtime_error(SDL_GetError());
}

Display::~Display() { SDL_DestroyWindow(window_); }

namespace {

/// Copies the pixels of the screen into those of the window.
class CpuDisplay : public Display {
 public:
  explicit CpuDisplay(const std::string& title) : Display(title, 0) {}

  bool Show(bool is_lost) override {
    const Texture& picture = The<Painter>().PaintScreen();
    Regions parts = The<Painter>().TakePaintedParts();
    // What the window showed is gone, so the parts painted just now wouldn't be enough.
    if (is_lost) parts.Add({0, 0, picture.Width(), picture.Height()});
    if (parts.IsEmpty()) return true;
    // It belongs to the window and isn't freed here. It is asked for each time, because a change
    // of the window's size makes the old one invalid.
    SDL_Surface* surface = SDL_GetWindowSurface(window());
    if (!surface) return false;
    if (surface->w == picture.Width() && surface->h == picture.Height())
      ShowParts(picture, parts, *surface);
    else
      ShowStretched(picture, *surface);
    return true;
  }

 private:
  void ShowParts(const Texture& picture, const Regions& parts, SDL_Surface& surface) {
    std::vector<SDL_Rect> places;
    for (const Region& part : parts) {
      // Regions count from the bottom, SDL from the top: in a picture 600 high, a part from 40 to
      // 100 begins at 500.
      places.push_back({part.left, picture.Height() - part.top, part.Width(), part.Height()});
      Copy(picture, part, surface, places.back().x, places.back().y);
    }
    SDL_UpdateWindowSurfaceRects(window(), places.data(), static_cast<int>(places.size()));
  }

  /// The client may choose a coarser screen than the window has pixels.
  void ShowStretched(const Texture& picture, SDL_Surface& surface) {
    // A copy in between, upright and in the window's format, since SDL's stretching doesn't
    // convert formats.
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> upright(
        SDL_CreateRGBSurfaceWithFormat(0, picture.Width(), picture.Height(), 32, surface.format->format),
        SDL_FreeSurface);
    if (!upright) return;
    Copy(picture, {0, 0, picture.Width(), picture.Height()}, *upright, 0, 0);
    SDL_SoftStretchLinear(upright.get(), nullptr, &surface, nullptr);
    SDL_UpdateWindowSurface(window());
  }

  /// The picture's lowest row comes first, the window's highest.
  static void Copy(const Texture& picture, const Region& part, SDL_Surface& to, int left, int top) {
    const uint32_t format = to.format->format;
    for (int y = 0; y < part.Height(); ++y) {
      // Starts with the part's highest row: with a top of 100 that is row 99.
      const Pixel* from = &picture.Pixels()[static_cast<size_t>(part.top - 1 - y) * picture.Width() + part.left];
      // The pitch is in bytes and can be more than the pixels of a row need, so rows are found in
      // bytes.
      auto* row = static_cast<uint8_t*>(to.pixels) + static_cast<ptrdiff_t>(top + y) * to.pitch;
      if (format == SDL_PIXELFORMAT_RGB888 || format == SDL_PIXELFORMAT_ARGB8888) {  // nearly always
        auto* pixels = reinterpret_cast<uint32_t*>(row) + left;
        for (int x = 0; x < part.Width(); ++x) pixels[x] = 0xff000000u | from[x].r << 16 | from[x].g << 8 | from[x].b;
      } else {
        // One row for each call, as the rows of the two sides run in opposite directions.
        SDL_ConvertPixels(part.Width(), 1, SDL_PIXELFORMAT_RGBA32, from, part.Width() * 4, format,
                          row + static_cast<ptrdiff_t>(left) * to.format->BytesPerPixel, to.pitch);
      }
    }
  }
};

}  // namespace

std::unique_ptr<Display> Display::OnCpu(const std::string& title) { return std::make_unique<CpuDisplay>(title); }

}  // namespace engine
