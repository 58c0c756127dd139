#include "engine/ui/layout/layout.h"

#include <algorithm>

#include "engine/frame/frame_loop.h"
#include "engine/object/scene_object.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout/layout_rule.h"

namespace engine {

Layout::Layout() {
  The<FrameLoop>().At(FrameLoop::Phase::Layout, [this] { Run(); });
}

void Layout::Mark(Area& area) {
  if (area.is_marked_ || !area.IsActive()) return;
  if (area.parts.rules.empty() && (!area.Outer() || area.Outer()->parts.rules.empty())) return;  // nobody cares
  area.is_marked_ = true;
  marked_.push_back(&area);
}

void Layout::Forget(Area& area) { std::ranges::replace(marked_, &area, nullptr); }

void Layout::Run() {
  The<Canvases>().Fit();
  // Laying out marks areas in turn. Those that it has visited are done; the others lie further down and come later.
  for (size_t i = 0; i < marked_.size(); ++i) {
    Area* top = marked_[i];
    if (!top || !std::exchange(top->is_marked_, false) || !top->IsActive()) continue;
    while (top->Outer() && !top->Outer()->parts.rules.empty()) top = top->Outer();
    LayOut(*top, kHorizontal);
    LayOut(*top, kVertical);  // heights may depend on widths
    top->is_marked_ = false;
  }
  marked_.clear();
}

void Layout::LayOut(Area& area, Axis axis) {
  if (area.parts.rules.empty()) return;
  for (LayoutRule* rule : area.parts.rules) rule->SizeArea(axis);
  for (LayoutRule* rule : area.parts.rules) rule->PlaceChildren(axis);
  for (int i = 0; i < area.object().ChildCount(); ++i) {
    Area* inner = Area::Of(area.object().Child(i));
    if (!inner || !inner->IsActive()) continue;
    inner->is_marked_ = false;
    LayOut(*inner, axis);
  }
}

}  // namespace engine
