/*
 * Gives a panel a fixed width in the middle of a very wide screen, then pushes its marked parts
 * back out by the same inset. Their offsets are moved from where they stand, so a second call for
 * the same panel would move them again.
 */
#include "script/ui/wide_screen.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "script/ui/auto_adjust_all_screen.h"
#include "script/ui/ui_manager.h"

namespace pelm {

static constexpr float kWidestPanel = 2 * UIManager::ManualHeight;

void KeepToTheMiddle(engine::Area& panel, int screen_width, int screen_height) {
  // As floats, because 2400 / 1000 in whole numbers would be 2 and pass for narrow.
  if (float(screen_width) / float(screen_height) <= 2) return;
  // Half the surplus width, turned from pixels into panel units: at 2400 by 1000 it is 200 pixels,
  // or a fifth of ManualHeight.
  const float inset = float(screen_width - 2 * screen_height) * 0.5f * UIManager::ManualHeight / float(screen_height);
  panel.SetInset(engine::Area::Edge::Left, inset, kWidestPanel);

  for (const AutoAdjustAllScreen* part : panel.object().AllBelow<AutoAdjustAllScreen>(true)) {
    auto* area = part->object().Get<engine::Area>();
    if (!area) continue;
    engine::Vector2 min = area->OffsetMin(), max = area->OffsetMax();
    switch (part->Align) {
      case AllScreenAlignment::NONE:
        // Goes on with the next part, past SetOffsets.
        continue;
      case AllScreenAlignment::LEFT:
        // Both offsets move together, so the part keeps its width; LEFT_AND_RIGHT moves them apart
        // and widens it by twice the inset.
        min.x -= inset, max.x -= inset;
        break;
      case AllScreenAlignment::RIGHT:
        min.x += inset, max.x += inset;
        break;
      case AllScreenAlignment::LEFT_AND_RIGHT:
        min.x -= inset, max.x += inset;
        break;
    }
    area->SetOffsets(min, max);
  }
}

}  // namespace pelm
