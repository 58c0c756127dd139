/*
 * Holds pages in a ring and turns it by one step when a finger pans. InitScroll finds the pages by
 * name, links each to its neighbours and lets TurnTo pass their poses around until the wanted page
 * is at the centre. The centre isn't stored by the turning: GetCenterObj looks for the page
 * nearest to the main camera and updates centerIndex. StartSliding sets all items moving, and
 * Update measures the time and tells the script when it is over.
 */
#include "ui/scroll/enhanced_scroll_view.h"

#include "engine/base/clock.h"
#include "engine/input/gestures.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "script/behaviour/delay_lua_fun.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

static constexpr float kTapDistance = 1000;

// ---- The ring

void EnhancedScrollView::InitScroll(const std::vector<std::string>& names, int index) {
  // Stays false if a page is missing below, so a ring that is only half built can't be turned.
  CanSlide = false;
  for (const auto& item : items_) {
    if (item) item->Arrive();
  }
  // A lost item matches no name, so it makes the ring be built again.
  const auto has_name = [](const engine::Ref<ScrollViewItem>& item, const std::string& name) {
    return item && item->object().name == name;
  };
  if (!std::ranges::equal(items_, names, has_name)) {
    items_.clear();
    for (const std::string& name : names) {
      SceneObject* page = object().Find(name);
      if (!page) return;
      items_.emplace_back(page->GetOrAdd<ScrollViewItem>());
    }
  }
  const size_t count = items_.size();
  for (size_t i = 0; i < count; ++i) {
    // Adding count first keeps the unsigned index from wrapping below 0: of five pages, page 0 has
    // page 4 on its left. A single page is its own neighbour.
    items_[i]->left = items_[(i + count - 1) % count]->object();
    items_[i]->right = items_[(i + 1) % count]->object();
  }
  CanSlide = true;
  TurnTo(index);
}

void EnhancedScrollView::TurnTo(int index) {
  const int count = static_cast<int>(items_.size());
  // GetCenterObj comes first because it also brings centerIndex up to date, which the turn below
  // starts from.
  if (!GetCenterObj() || index < 0 || index >= count) return;
  std::vector<ScrollViewItem::Pose> poses;
  // All poses are read before one is set, or later items would get poses that have already been
  // changed. With five pages, centre 1 and index 3, page 3 takes pose (3 + 1 - 3 + 5) % 5 = 1,
  // that of the centre.
  for (const auto& item : items_) poses.push_back(ScrollViewItem::PoseOf(item->object()));
  for (int i = 0; i < count; ++i) items_[i]->SetPose(poses[(i + centerIndex - index + count) % count]);
}

SceneObject* EnhancedScrollView::GetCenterObj() {
  const engine::Camera* eye = engine::Camera::Main();
  float nearest = INFINITY;
  for (size_t i = 0; eye && i < items_.size(); ++i) {
    if (!items_[i]) continue;
    const float distance = glm::distance(items_[i]->object().Position(), eye->object().Position());
    if (distance >= nearest) continue;
    nearest = distance;
    centerIndex = static_cast<int>(i);
  }
  // Without a camera the last centerIndex is used, and scripts can set it to anything, so it is
  // checked here.
  const bool is_there = centerIndex >= 0 && centerIndex < static_cast<int>(items_.size()) && items_[centerIndex];
  return is_there ? &items_[centerIndex]->object() : nullptr;
}

// ---- Turning

void EnhancedScrollView::StartSliding(SlideType direction) {
  if (!CanSlide || is_sliding_) return;
  slide_time_ = 0;
  // Told before the items start, so the script hears which page is leaving the centre.
  TellCentre(false);
  // Goes over a copy, so a change of items_ during StartMove can't break the loop.
  for (const auto& item : std::vector(items_)) {
    if (item) item->StartMove(direction);
  }
  is_sliding_ = true;
}

void EnhancedScrollView::Update() {
  if (!is_sliding_) return;
  slide_time_ += The<engine::Clock>().UnscaledFrameTime();
  if (slide_time_ <= playTime) return;
  is_sliding_ = false;
  TellCentre(true);
}

void EnhancedScrollView::TellCentre(bool is_done) {
  // Needs its own statement: it writes centerIndex, and the order in which a call's arguments are
  // evaluated isn't fixed.
  SceneObject* centre = GetCenterObj();
  CenterFunc(centre, is_done, centerIndex);
}

// ---- Fingers

void EnhancedScrollView::OnEnable() {
  is_panning_ = false;
  auto& gestures = The<engine::Gestures>();
  tap_ = gestures.OnTap([this](const engine::TapGesture& tap) { Tap(tap); }, engine::Gestures::From::Anywhere);
  pan_ = gestures.OnPan([this](const engine::PanGesture&) { is_panning_ = true; },
                        [this](const engine::PanGesture& pan) {
                          is_panning_ = false;
                          StartSliding(pan.Position().x > pan.BeganAt().x ? SlideType::Right : SlideType::Left);
                        });
  // Read only here, so a new dragOffset counts from the next time the list is enabled.
  pan_->least_cm = dragOffset;
}

void EnhancedScrollView::OnDisable() {
  is_panning_ = false;
  tap_ = nullptr;
  pan_ = nullptr;
}

void EnhancedScrollView::Tap(const engine::TapGesture& tap) {
  if (DelayLuaFun::IsInCountDown()) return;
  // Comes before the other checks, so a tap that hits nothing is noted as well.
  DelayLuaFun::SetNow();
  const engine::Camera* eye = engine::Camera::Main();
  if (tap.BeganOverInterface() || is_panning_ || !eye) return;
  const auto hit = The<engine::Physics>().Raycast(eye->ScreenRay(tap.Position()), kTapDistance);
  SceneObject* centre = GetCenterObj();
  if (hit && centre && hit->object->name == centre->name) ClickFunc(centre);
}

void EnhancedScrollView::EnableColliders(bool enabled) {
  for (const auto& item : items_) {
    if (auto* collider = item ? item->object().Get<engine::Collider>() : nullptr) collider->SetEnabled(enabled);
  }
}

void EnhancedScrollView::SetPageGrayState(const std::string& name, bool gray) {
  const SceneObject* page = object().Find(name);
  const auto* renderer = page ? page->Get<engine::Renderer>() : nullptr;
  // The material is shared, so other renderers that use it change too.
  if (const auto material = renderer ? renderer->SharedMaterial() : nullptr) material->values.Edit().floats["_Gray"] = gray;
}

void EnhancedScrollView::OnDestroy() {
  CanSlide = false;
  items_.clear();
}

void EnhancedScrollView::Describe(engine::TypeOf<EnhancedScrollView>& type) {
  type.ForScripts()
      .Field<&EnhancedScrollView::dragOffset>()
      .Field<&EnhancedScrollView::playTime>()
      .Field<&EnhancedScrollView::CenterFunc>()
      .Field<&EnhancedScrollView::ClickFunc>()
      .Computed(
          "centerIndex", [](const EnhancedScrollView& self) { return self.centerIndex; },
          [](EnhancedScrollView& self, int index) { self.centerIndex = index; })
      .Computed(
          "CanSlide", [](const EnhancedScrollView& self) { return self.CanSlide; },
          [](EnhancedScrollView& self, bool can_slide) { self.CanSlide = can_slide; })
      .Method<&EnhancedScrollView::InitScroll>()
      .Method<&EnhancedScrollView::StartSliding>()
      .Method<&EnhancedScrollView::ShowColliders>()
      .Method<&EnhancedScrollView::HideColliders>()
      .Method<&EnhancedScrollView::GetCenterObj>()
      .Method<&EnhancedScrollView::SetPageGrayState>();
}

}  // namespace pelm
