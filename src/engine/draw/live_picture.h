#pragma once

#include <memory>
#include <vector>

#include "engine/draw/camera_view.h"
#include "engine/draw/picture.h"

namespace engine {

/// What is to be seen in one target, kept up to date. At rest nothing is looked at.
class LivePicture {
 public:
  /// `background` lies under what the cameras see, and the canvases of the screen over it if they are wanted.
  LivePicture(Color background, bool has_canvases) : background_color_(background), has_canvases_(has_canvases) {}

  /// As things stand now, in a target of that size.
  const std::shared_ptr<const Picture>& Look(const std::vector<Camera*>& cameras, Vector2 size);
  /// Rises when that may have brought something new.
  uint32_t Version() const { return version_; }

 private:
  bool MayHaveChanged(const std::vector<Camera*>& cameras) const;
  Picture Collect();

  Color background_color_;
  bool has_canvases_;

  std::shared_ptr<const Picture> picture_;
  uint32_t version_ = 0;
  std::shared_ptr<const Item> background_;
  std::vector<std::unique_ptr<CameraView>> views_;
  uint64_t canvases_ = ~0ull, textures_ = ~0ull;  // their changes that are in the picture
};

}  // namespace engine
