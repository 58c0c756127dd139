#pragma once

#include <mutex>
#include <optional>
#include <span>
#include <vector>

#include "engine/material/opacity.h"
#include "engine/material/texture.h"

namespace engine {

/// A texture as it is drawn: halved again and again for where it is shown small.
class Mipmaps {
 public:
  Mipmaps(std::span<const Pixel> pixels, int width, int height);  // they have to stay while this is in use

  struct Level {
    int width, height;
    std::span<const Pixel> pixels;
    std::vector<Pixel> own;  // empty for the full size
  };
  /// 0 is the full size. Can be called from several threads.
  const Level& At(int level) const;

  bool IsOpaque() const { return is_opaque_; }
  bool IsOpaque(const Rect& part) const { return is_opaque_ || opacity_->IsOpaque(part); }  // in pixels

 private:
  void MakeSmaller() const;

  bool is_opaque_;
  std::optional<Opacity> opacity_;  // where it isn't
  mutable std::vector<Level> levels_;
  mutable std::once_flag has_smaller_;
};

}  // namespace engine
