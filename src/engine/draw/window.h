#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/display.h"
#include "engine/math/math.h"

union SDL_Event;

namespace engine {

class Texture;

/// Shows the screen on a display, and passes on what the person does there. It takes part in the frames by itself.
class Window {
 public:
  /// Who paints what it shows. The graphics card does where there is a real one.
  enum class PaintedBy { Any, Cpu, Gpu };
  /// What one recognises it by among others.
  struct Look {
    std::string title;
    std::shared_ptr<Texture> icon;  // may be none
  };
  /// As large as the screen. Throws std::runtime_error if there is no display.
  explicit Window(Look look, PaintedBy painter = PaintedBy::Any);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  /// That size, or a smaller one of the same shape that has room on the display with some of the desktop around it.
  static Vector2 WithRoomFor(Vector2 size);

 private:
  void Open(bool on_gpu, bool may_be_software);
  void ReadEvents();
  void Read(const SDL_Event& event);
  void ReadKey(int key, bool is_down, bool has_control);
  void ReadFinger(int64_t id, Vector2 place, uint32_t kind);
  Vector2 ToScreen(int x, int y) const;
  void Show();

  const Look look_;
  std::unique_ptr<Display> display_;
  bool is_lost_ = true;           // what it showed
  std::vector<int64_t> fingers_;  // on a touch screen; one that was lifted leaves a gap
  /// The frames may go on after the window's end, and then find that this has gone.
  const std::shared_ptr<void> open_ = std::make_shared<char>();
};

}  // namespace engine
