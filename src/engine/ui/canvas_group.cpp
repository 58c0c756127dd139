#include "engine/ui/canvas_group.h"

#include "engine/type/type_of.h"
#include "engine/ui/canvases.h"

namespace engine {

void CanvasGroup::TurnedOn() { The<Canvases>().Change(); }
void CanvasGroup::TurnedOff() { The<Canvases>().Change(); }

float CanvasGroup::TotalAlpha() const { return outer_ && !ignores_outer ? alpha * outer_->TotalAlpha() : alpha; }

bool CanvasGroup::TotallyBlocksPointer() const {
  return blocks_pointer && (!outer_ || ignores_outer || outer_->TotallyBlocksPointer());
}

void CanvasGroup::Describe(TypeOf<CanvasGroup>& type) {
  type.Field("alpha", &CanvasGroup::alpha)
      .Field("blocksPointer", &CanvasGroup::blocks_pointer)
      .Field("ignoresOuter", &CanvasGroup::ignores_outer);
}

}  // namespace engine
