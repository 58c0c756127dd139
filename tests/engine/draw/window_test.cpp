/*
 * Shows a small scene in an SDL window that needs no display, reads the painted pixels back and
 * feeds SDL events in. The constructor builds the scene and runs two frames, so the picture stands
 * before a test begins; Happens queues an event and runs two more, so that its effect can be
 * checked at once.
 */
#include "engine/draw/window.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "tests/support/world.h"

namespace {

using engine::The;

/// A window of 200 x 100 pixels that only the memory shows, with a red button of 40 x 20 in its upper right corner.
class WindowTest : public tests::World {
 protected:
  WindowTest() {
    setenv("DISPLAY", ":0", 0);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    The<engine::Screen>().Resize(200, 100);
    // One for all, since libdbus leaks a little with each.
    static engine::Window window({.title = "Test"}, engine::Window::PaintedBy::Cpu);
    engine::SceneObject& canvas = Make("canvas");
    canvas.Add<engine::Canvas>();
    auto& image = Make("button", &canvas).Add<engine::Image>();
    image.SetColor({1, 0, 0, 1});
    image.area().SetSize({40, 20});
    // Measured from the canvas's centre with y upwards: 60 to 100 across and 30 to 50 up, which is
    // columns 160 to 200 and rows 0 to 20 of the window.
    image.area().SetAnchoredPosition({80, 40});
    image.object().Add<engine::Button>().on_click.Add([this] { ++clicks; });
    Frames(2);
  }
  static SDL_Surface& Surface() { return *SDL_GetWindowSurface(SDL_GetWindowFromID(1)); }
  /// Counted from the upper left corner.
  static uint32_t At(int x, int y) {
    SDL_Surface& surface = Surface();
    // The pitch counts bytes, so the row is found before the cast to 32-bit pixels.
    const auto* row = static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch;
    uint8_t r, g, b;
    SDL_GetRGB(reinterpret_cast<const uint32_t*>(row)[x], surface.format, &r, &g, &b);
    return r << 16 | g << 8 | b;
  }
  void Happens(SDL_Event event) {
    SDL_PushEvent(&event);
    Frames(2);
  }

  int clicks = 0;
};

TEST_F(WindowTest, ShowsTheScreenAlsoAfterItWasCovered) {
  EXPECT_EQ(At(180, 10), 0xff0000u);
  EXPECT_EQ(At(180, 30), 0u);
  EXPECT_EQ(At(20, 90), 0u);
  // Green wipes out the old picture, so the last two checks hold only if all of it is put back.
  SDL_FillRect(&Surface(), nullptr, 0x00ff00);
  Frames(1);
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_EXPOSED;
  Happens(event);
  EXPECT_EQ(At(180, 10), 0xff0000u);
  EXPECT_EQ(At(20, 90), 0u);
}

TEST_F(WindowTest, HandsOnWhatThePersonDoes) {
  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 180, .y = 10};
  Happens(event);
  event.button.type = SDL_MOUSEBUTTONUP;
  Happens(event);
  EXPECT_EQ(clicks, 1);
}

}  // namespace
