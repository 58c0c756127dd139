#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/math.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;
union SDL_Event;

namespace engine {

/// Shows the screen on a display, and passes on what the person does there. It takes part in the frames by itself.
class Window {
 public:
  /// As large as the screen. Throws std::runtime_error if there is no display.
  explicit Window(const std::string& title);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

 private:
  void ReadEvents();
  void Read(const SDL_Event& event);
  void ReadKey(int key, bool is_down, bool has_control);
  void ReadFinger(int64_t id, Vector2 place, uint32_t kind);
  Vector2 ToScreen(int x, int y) const;
  void Show();

  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  SDL_Texture* texture_ = nullptr;
  uint32_t shown_ = 0;            // the version of the screen's picture that is there
  std::vector<int64_t> fingers_;  // on a touch screen; one that was lifted leaves a gap
};

}  // namespace engine
