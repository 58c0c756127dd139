/*
 * Keeps a panel at twice the canvas height in width on wider screens, and moves its marked parts
 * outwards by the same inset. MiddleOfScreen remembers the inset in force, so a repeated Keep
 * applies only the change.
 */
#include "script/panels/wide_screen.h"

#include "engine/object/scene_object.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "script/panels/auto_adjust_all_screen.h"
#include "script/ui/ui_manager.h"

namespace pelm {

static constexpr float kWidestPanel = 2 * UIManager::ManualHeight;

/// In units of the canvas, whose height is always the same on such a screen.
static float InsetFor(const engine::Screen& screen) {
  const int width = screen.Width(), height = screen.Height();
  if (float(width) / float(height) <= 2) return 0;
  // Half of the surplus width, turned from pixels into canvas units: 2400 by 1000 leaves 400
  // pixels, 200 at each side, which is 0.2 * ManualHeight.
  return float(width - 2 * height) * 0.5f * UIManager::ManualHeight / float(height);
}

static void MoveEdges(engine::Area& area, float left, float right) {
  const engine::Vector2 min = area.OffsetMin(), max = area.OffsetMax();
  area.SetOffsets({min.x + left, min.y}, {max.x + right, max.y});
}

void MiddleOfScreen::Keep(engine::Area& panel) {
  const float inset = InsetFor(engine::The<engine::Screen>()), more = inset - inset_;
  if (more == 0) return;
  // Saved only when an inset begins; later the panel's anchors are no longer its own, and the way
  // back to 0 needs these.
  if (inset_ == 0) anchors_ = {panel.AnchorMin().x, panel.AnchorMax().x};
  inset_ = inset;
  if (inset > 0) {
    panel.SetInset(engine::Area::Edge::Left, inset, kWidestPanel);
  } else {
    panel.SetAnchors({anchors_.x, panel.AnchorMin().y}, {anchors_.y, panel.AnchorMax().y});
    panel.SetOffsets({0, panel.OffsetMin().y}, {0, panel.OffsetMax().y});
  }

  for (const AutoAdjustAllScreen* part : panel.object().AllBelow<AutoAdjustAllScreen>(true)) {
    auto* area = part->object().Get<engine::Area>();
    if (!area) continue;
    switch (part->Align) {
      case AllScreenAlignment::NONE:
        break;
      case AllScreenAlignment::LEFT:
        // Both edges move alike, so the part keeps its width; LEFT_AND_RIGHT instead widens it by
        // twice the change.
        MoveEdges(*area, -more, -more);
        break;
      case AllScreenAlignment::RIGHT:
        MoveEdges(*area, more, more);
        break;
      case AllScreenAlignment::LEFT_AND_RIGHT:
        MoveEdges(*area, -more, more);
        break;
    }
  }
}

}  // namespace pelm
