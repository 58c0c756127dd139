/*
 * Enters a group in its object's area and combines it with the groups above through outer_, which
 * Canvases sets while gathering.
 */
#include "engine/ui/canvas_group.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvases.h"

namespace engine {

void CanvasGroup::TurnedOn() {
  Area::Enter(*this, &Area::Parts::group);
  The<Canvases>().Change();
}

void CanvasGroup::TurnedOff() {
  Area::Leave(*this, &Area::Parts::group);
  The<Canvases>().Change();
}

// Alphas multiply up the chain: 0.5 within 0.5 gives 0.25.
float CanvasGroup::TotalAlpha() const { return outer_ && !ignores_outer ? alpha * outer_->TotalAlpha() : *alpha; }

// One group that lets pointers through is enough, unless a group below it ignores the outer ones.
bool CanvasGroup::TotallyBlocksPointer() const {
  return blocks_pointer && (!outer_ || ignores_outer || outer_->TotallyBlocksPointer());
}

void CanvasGroup::Describe(TypeOf<CanvasGroup>& type) {
  type.ForScripts("Engine.UI")
      .Field<&CanvasGroup::alpha>()
      .Field("blocksPointer", &CanvasGroup::blocks_pointer)
      .Field("ignoresOuter", &CanvasGroup::ignores_outer);
}

}  // namespace engine
