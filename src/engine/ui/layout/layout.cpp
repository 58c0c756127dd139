#include "engine/ui/layout/layout.h"

#include <algorithm>

#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout/layout_rule.h"

namespace engine {

Layout::Layout() {
  The<FrameLoop>().At(FrameLoop::Phase::Layout, [this] { Run(); });
}

template <class Visit>
static void ForEachWithin(const Area& area, Visit visit) {
  for (int i = 0; i < area.object().ChildCount(); ++i) {
    Area* inner = Area::Of(area.object().Child(i));
    if (inner && inner->IsActive()) visit(*inner);
  }
}

static bool HasRules(const Area* area) { return area && !area->parts.rules.empty(); }

void Layout::Mark(Area& area) {
  if (area.is_marked_ || !area.IsActive()) return;
  const bool is_laid = HasRules(area.Outer());
  if (!is_laid && !HasRules(&area)) return;        // nobody cares
  if (top_ && (is_laid || &area == top_)) return;  // what is being laid out changes by that, and comes to it anyway
  area.is_marked_ = true;
  marked_.push_back(&area);
}

void Layout::Forget(Area& area) { std::ranges::replace(marked_, &area, nullptr); }

void Layout::Run() {
  The<Canvases>().Fit();
  // What stretches in an area that was laid out, and has rules of its own, is marked meanwhile and comes later.
  for (size_t i = 0; i < marked_.size(); ++i) {
    if (!marked_[i] || !marked_[i]->is_marked_ || !marked_[i]->IsActive()) continue;
    top_ = marked_[i];
    while (HasRules(top_->Outer())) top_ = top_->Outer();
    Guard("A layout", [this] {
      for (Axis axis : {kHorizontal, kVertical}) {  // heights may depend on widths
        SizeByContent(*top_, axis);
        PlaceContent(*top_, axis);
      }
    });
  }
  for (Area* area : marked_) {
    if (area) area->is_marked_ = false;
  }
  marked_.clear();
  top_ = nullptr;
}

/// From the innermost outwards, so that those around know the sizes.
void Layout::SizeByContent(Area& area, Axis axis) {
  if (!HasRules(&area)) return;
  ForEachWithin(area, [axis](Area& inner) { SizeByContent(inner, axis); });
  for (LayoutRule* rule : area.parts.rules) rule->SizeArea(axis);
}

/// From the outermost inwards. An area that sizes itself has the last word.
void Layout::PlaceContent(Area& area, Axis axis) {
  area.is_marked_ = false;
  for (LayoutRule* rule : area.parts.rules) rule->SizeArea(axis);
  for (LayoutRule* rule : area.parts.rules) rule->PlaceChildren(axis);
  if (HasRules(&area)) ForEachWithin(area, [axis](Area& inner) { PlaceContent(inner, axis); });
}

}  // namespace engine
