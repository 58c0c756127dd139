/*
 * Tells from the fingers in Update and the content's movement in LateUpdate when a press begins
 * and when the content has come to rest. Both go by is_pressed_ and tells_rest_: while a finger is
 * down, LateUpdate only notes the position. Once it is up, the distance since the last frame
 * decides whether to report the rest and whether to pull the nearest item to snap_to_. A derived
 * list sets the functions of items_ and calls FollowView to hear of scrolling.
 */
#include "ui/lists/parts/snapping_list.h"

#include "config/log/debug_log.h"
#include "engine/input/input.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/layout/layout.h"

namespace pelm {

using engine::The;
using engine::Vector3;

/// Below this speed, in units of the world a frame, an item snaps.
static constexpr float kSnappingSpeed = 0.5f;
static constexpr float kAtRest = 0.01f;

int SnappingList::GetCurrentLerpIndex() const {
  return content ? FindNearestChild(content->object(), snap_to_).index : -1;
}

bool SnappingList::HasParts(const std::string& class_name, const ItemTemplate* header) const {
  if (scrollRect && content && goItemPrefab && (!header || *header)) return true;
  const auto text = [](const auto& part) { return part ? engine::ToValue(part).ToText() : ""; };
  DebugLog::LogErrorFormat(
      "异常:请检测<{0}>对象上{1}对应ScrollRect、Content、GoItemPrefab{2} 是否存在值....{3} _{4}_{5}{6}", object().name,
      class_name, header ? "、GoHeaderPrefab" : "", text(scrollRect), text(content), text(goItemPrefab),
      header ? "_" + text(*header) : "");
  return false;
}

void SnappingList::FollowView() {
  scrollRect->on_changed.RemoveAll();
  scrolling_ = scrollRect->on_changed.Subscribe([this](engine::Vector2) { Scrolled(); });
}

void SnappingList::OnStart() {
  if (!content) return;
  // The layout has to run first, since it may still move the content, and items would then snap to
  // the wrong place.
  The<engine::Layout>().Run();
  last_position_ = content->object().Position();
  snap_to_ = {last_position_.x, last_position_.y, 0};
}

void SnappingList::Update() {
  // Two fingers count as no press: a second one ends it, and lifting that one begins a new press.
  const bool was_pressed = std::exchange(is_pressed_, The<engine::Input>().Fingers().size() == 1);
  if (!is_pressed_) return;
  tells_rest_ = true;
  if (was_pressed) return;
  if (CanLerp && scrollRect) scrollRect->inertia = true;  // it glides again, though an item hadn't arrived yet
  if (onBeginDrag) onBeginDrag();
  onBeginDragLua();
}

void SnappingList::LateUpdate() {
  if (!content || !scrollRect) return;
  const Vector3 position = content->object().Position();
  const float speed = glm::distance(position, std::exchange(last_position_, position));
  if (is_pressed_) return;
  // A tap that moves nothing is told too, as the first frame after it has speed 0.
  if (speed == 0 && std::exchange(tells_rest_, false)) TellStop();
  // The parts are checked again because scripts called by TellStop may have taken them away.
  if (CanLerp && speed < kSnappingSpeed && content && scrollRect) {
    PullContent(*scrollRect, FindNearestChild(content->object(), snap_to_).way, lerpType, 1, kAtRest);
  }
}

// A derived list's take_back uses members of that list. They still exist here, but no longer in
// this class's destructor.
void SnappingList::OnDestroy() { items_.Clear(); }

void SnappingList::Describe(engine::TypeOf<SnappingList>& type) {
  type.Field<&SnappingList::scrollRect>()
      .Field<&SnappingList::content>()
      .Field<&SnappingList::goItemPrefab>()
      .Field<&SnappingList::onInitializeItemLua>()
      .Field<&SnappingList::onBeginDragLua>()
      .Field<&SnappingList::onStopLua>()
      .Field<&SnappingList::CanLerp>()
      .Field<&SnappingList::lerpType>()
      .Method<&SnappingList::AddInitFunction>();
}

}  // namespace pelm
