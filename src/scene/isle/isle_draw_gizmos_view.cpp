/*
 * On command, gives each child of its object a ball as a sibling, in a colour chosen by the level
 * that LevelOf reads from the child's name.
 */
#include "scene/isle/isle_draw_gizmos_view.h"

#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/control/commands.h"
#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"

namespace pelm {

void IsleDrawGizmosView::OnStart() {
  engine::The<engine::Commands>().AddButton(this, "IsleTags", "shows the places of the isle, coloured by their levels",
                                            [this] { CreateTags(); });
}

int IsleDrawGizmosView::LevelOf(const std::string& place) {
  // "Camp@3" splits into two parts and gives 3. "Camp" has one part, and "Camp@x" has no number
  // after the sign, so both give 0.
  const auto parts = engine::Split(place, '@');
  return parts.size() < 2 ? 0 : engine::ParseInteger(parts[1]).value_or(0);
}

void IsleDrawGizmosView::CreateTags() {
  if (std::exchange(has_tags_, true)) return;
  // The count is taken once, before the first ball: each ball is a new child, so a loop that asked
  // again would never end.
  for (int i = 0, places = object().ChildCount(); i < places; ++i) {  // the balls come behind them
    const engine::SceneObject& place = object().Child(i);
    DrawTag(place.LocalPosition(), LevelOf(place.name));
  }
}

static engine::Color ColorOf(int level) {
  constexpr engine::Color kRed{1, 0, 0, 1}, kYellow{1, 0.92f, 0.016f, 1}, kBlue{0, 0, 1, 1}, kGreen{0, 1, 0, 1};
  // Level 0, and others outside 1 to 3, come out green.
  return level == 1 ? kRed : level == 2 ? kYellow : level == 3 ? kBlue : kGreen;
}

void IsleDrawGizmosView::DrawTag(engine::Vector3 position, int level) {
  constexpr float kRadius = 1;
  engine::SceneObject& ball = object().AddChild("Tag");
  ball.SetLocalPosition(position);
  ball.SetLocalScale(engine::kOne * 2.0f * kRadius);
  auto& renderer = ball.Add<engine::MeshRenderer>();
  renderer.mesh = engine::Mesh::Sphere();
  renderer.overrides = engine::ShaderValues{.colors = {{"_Color", ColorOf(level)}}};
}

}  // namespace pelm
