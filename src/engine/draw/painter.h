#pragma once

#include <memory>
#include <vector>

#include "engine/draw/gpu.h"
#include "engine/draw/live_picture.h"

namespace engine {

/// Paints what is to be seen: the screen when somebody looks, and in every frame the textures that cameras draw into.
///
/// Whoever asks for pixels gets those that the CPU paints, the same on every machine. What a window shows may come from
/// the graphics card.
class Painter {
 public:
  Painter();

  /// The screen as things stand now. It costs next to nothing if they look as they did at the last call.
  const Texture& PaintScreen();
  /// The parts of it that were painted since the last call of this.
  Regions TakePaintedParts() { return std::exchange(screen_.on_cpu.painted, {}); }

  /// This paints what only people look at from now on, until it fails or another one comes.
  void UseGpu(std::unique_ptr<Gpu> gpu) { gpu_ = std::move(gpu); }
  bool HasGpu() const { return gpu_ != nullptr; }
  /// Has it show the screen in a window of that size, which may have lost what it showed. Returns whether there is
  /// anything new.
  bool ShowScreen(Vector2 size, bool is_lost);

 private:
  /// What was painted last.
  struct Shown {
    std::shared_ptr<const Picture> picture;
    uint32_t picture_version = 0, texture_version = 0;
    Regions painted;
  };
  /// A texture, and what is to be seen there.
  struct Target {
    std::shared_ptr<Texture> texture;
    LivePicture picture;
    bool is_screen = false;
    Shown on_cpu{}, on_gpu{};

    bool Paint(const std::vector<Camera*>& cameras, Gpu* gpu);  // null: on the CPU
  };

  bool PaintScreen(Gpu* gpu);
  void PaintTextures(Gpu* gpu);
  template <class Work>
  bool OnGpu(const Work& work);

  std::unique_ptr<Gpu> gpu_;
  Target screen_{std::make_shared<Texture>(1, 1), {{0, 0, 0, 1}, true}, true};
  std::vector<Target> textures_;
};

}  // namespace engine
