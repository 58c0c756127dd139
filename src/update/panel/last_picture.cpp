/*
 * Covers the screen with a copy of what it last showed. Keep paints the screen into a texture and
 * puts it on a canvas that survives scene changes; End or the time limit in LateUpdate removes it.
 */
#include "update/panel/last_picture.h"

#include "engine/base/clock.h"
#include "engine/draw/painter.h"
#include "engine/object/scenes.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/raw_image.h"

namespace pelm {

using engine::The;

static engine::Ref<LastPicture> shown;

void LastPicture::Keep() {
  // Removed at once, so the old picture is gone before the screen is painted again, and there is
  // only one.
  End();
  const engine::Texture& screen = The<engine::Painter>().PaintScreen();
  engine::SceneObject& canvas = The<engine::Scenes>().Active().Create("LastPicture");
  canvas.SurviveSceneChanges();
  canvas.Add<engine::Canvas>().order = 1;
  engine::SceneObject& picture = canvas.AddChild("Picture");
  auto& area = picture.Add<engine::Area>();
  area.SetAnchors({0, 0}, {1, 1});
  area.SetOffsets({0, 0}, {0, 0});
  picture.Add<engine::RawImage>().SetTexture(screen.Cut({0, 0, screen.Size().x, screen.Size().y}));
  shown = canvas.Add<LastPicture>();
}

void LastPicture::End() {
  if (shown) shown->object().DestroyNow();
}

void LastPicture::OnCreate() {
  constexpr double kLongest = 1;  // second
  // Unscaled, so a paused or slowed game doesn't hold the picture longer.
  end_ = The<engine::Clock>().UnscaledTime() + kLongest;
}

void LastPicture::LateUpdate() {
  if (The<engine::Clock>().UnscaledTime() > end_) object().Destroy();
}

}  // namespace pelm
