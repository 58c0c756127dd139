#pragma once

#include <mutex>
#include <span>
#include <vector>

#include "engine/material/texture.h"

namespace engine {

/// A texture as it is drawn: its colours multiplied with their alpha, and halved again and again for where it is shown
/// small.
class Mipmaps {
 public:
  explicit Mipmaps(const Texture& texture);  // which has to stay as it is while this is in use

  struct Level {
    int width, height;
    std::span<const Pixel> pixels;
    std::vector<Pixel> own;  // none where the texture's can be used
  };
  /// 0 is the full size. Can be called from several threads.
  const Level& At(int level) const;

  bool IsOpaque() const { return is_opaque_; }

 private:
  void MakeSmaller() const;

  bool is_opaque_;
  mutable std::vector<Level> levels_;
  mutable std::once_flag has_smaller_;
};

}  // namespace engine
