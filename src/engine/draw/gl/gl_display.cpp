/*
 * Opens a window with an OpenGL 3.3 core context and gives the Painter a GlPainter that works in
 * it. The window comes first, then the context, then the GlPainter, and they go in the opposite
 * order. Show lets the Painter paint and swaps the buffers if it says so.
 */
#include <SDL.h>

#include <stdexcept>
#include <string_view>

#include "engine/base/service.h"
#include "engine/draw/display.h"
#include "engine/draw/gl/gl_painter.h"
#include "engine/draw/painter.h"

namespace engine {

namespace {

/// Has the graphics card paint, in step with the display.
class GlDisplay : public Display {
 public:
  GlDisplay(const std::string& title, bool may_be_software)
      : Display(title, SDL_WINDOW_OPENGL), context_(SDL_GL_CreateContext(window()), SDL_GL_DeleteContext) {
    if (!context_) throw std::runtime_error(SDL_GetError());
    // A throw from here on deletes the context and the window again. The Painter learns of the
    // GlPainter only in the last step, so it isn't left with one that has no context.
    if (!may_be_software && IsSoftware()) throw std::runtime_error("there is no graphics card");
    SDL_GL_SetSwapInterval(1);
    The<Painter>().UseGpu(std::make_unique<GlPainter>());
  }
  ~GlDisplay() override { The<Painter>().UseGpu(nullptr); }  // while there is still a context

  bool Show(bool is_lost) override {
    int width = 0, height = 0;
    // This is in pixels, which can be more than the window's own units on a dense screen.
    SDL_GL_GetDrawableSize(window(), &width, &height);
    if (The<Painter>().ShowScreen({width, height}, is_lost)) SDL_GL_SwapWindow(window());
    return The<Painter>().HasGpu();
  }

 private:
  static bool IsSoftware() {
    std::string_view card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    // Any of these within the name is enough, in just this spelling: "llvmpipe (LLVM)" counts as
    // software.
    for (const char* known : {"llvmpipe", "softpipe", "Software", "SWR"}) {
      if (card.find(known) != card.npos) return true;
    }
    return false;
  }

  std::unique_ptr<void, void (*)(SDL_GLContext)> context_;
};

}  // namespace

std::unique_ptr<Display> Display::OnGpu(const std::string& title, bool may_be_software) {
  // SDL wants these before the window is made, so they can't wait for the constructor.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  return std::make_unique<GlDisplay>(title, may_be_software);
}

}  // namespace engine
