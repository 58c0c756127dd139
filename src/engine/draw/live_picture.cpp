/*
 * Builds the picture of one target from a background, the views of its cameras and the canvases of
 * the screen, and hands out the former picture while nothing has changed. Look compares the change
 * counters it noted last time, and collects anew if one differs.
 */
#include "engine/draw/live_picture.h"

#include <algorithm>

#include "engine/draw/canvas_view.h"
#include "engine/ui/canvas.h"

namespace engine {

static const Camera* CameraOf(const std::unique_ptr<CameraView>& view) { return view ? view->camera() : nullptr; }

bool LivePicture::MayHaveChanged(const std::vector<Camera*>& cameras) const {
  The<Canvases>().BackToFront();  // which notices more changes
  return The<Canvases>().Changes() != canvases_ || Texture::Changes() != textures_ ||
         !std::ranges::equal(cameras, views_, {}, {}, CameraOf) ||
         std::ranges::any_of(views_, [](const auto& view) { return view->MayHaveChanged(); });
}

const std::shared_ptr<const Picture>& LivePicture::Look(const std::vector<Camera*>& cameras, Vector2 size) {
  const Region all{0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
  // The background's clip doubles as the size of the last picture.
  bool is_as_large = background_ && background_->clip == all;
  if (is_as_large && !MayHaveChanged(cameras)) return picture_;

  std::vector<std::unique_ptr<CameraView>> former = std::move(views_);
  views_.clear();
  for (const Camera* camera : cameras) {
    // A view that was taken over leaves null behind, which CameraOf can take, so a camera listed
    // twice gets a second view.
    auto known = std::ranges::find(former, camera, CameraOf);
    views_.push_back(known == former.end() ? std::make_unique<CameraView>(*camera) : std::move(*known));
  }
  Item background{.color = background_color_, .look = {.mix = Look::Mix::Replace}, .clip = all, .bounds = all};
  Keep(background_, std::move(background));
  picture_ = std::make_shared<const Picture>(CollectNow([this] { return Collect(); }));
  // Noted after collecting, so changes made on the way don't cause another round.
  textures_ = Texture::Changes();
  canvases_ = The<Canvases>().Changes();
  ++version_;
  return picture_;
}

// The order is that of painting, from back to front.
Picture LivePicture::Collect() {
  Picture picture;
  picture.Add(background_);
  for (const auto& view : views_) view->AddTo(picture);
  for (CanvasLayer& layer : The<Canvases>().BackToFront()) {
    if (has_canvases_ && !layer.canvas->Eye()) picture.Add(ItemsOf(layer));
  }
  return picture;
}

}  // namespace engine
