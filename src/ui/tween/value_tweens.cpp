#include "ui/tween/value_tweens.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"

namespace pelm {

using engine::Color;
using engine::Graphic;

const TweenedGraphics::Graphics& TweenedGraphics::Of(const engine::SceneObject& object, bool with_children) {
  if (!graphics_) {
    const std::vector<Graphic*> found = with_children ? object.AllBelow<Graphic>() : object.All<Graphic>();
    graphics_.emplace(found.begin(), found.end());
  }
  return *graphics_;
}

void uTweenColor::SetValue(Color color) {
  TweenKind::SetValue(color);
  if (!target) target = object();
  for (const auto& graphic : graphics_.Of(*target, includeChildren)) {
    if (graphic) graphic->SetColor(color);
  }
}

void uTweenColor::ApplyFactor(float factor, bool /*is_finished*/) { SetValue(Lerp(from, to, factor)); }

void uTweenAlpha::OnStart() {
  TweenKind::OnStart();
  has_group_ = object().Get<engine::CanvasGroup>();
}

void uTweenAlpha::SetValue(float alpha) {
  TweenKind::SetValue(alpha);
  if (has_group_) {
    if (auto* group = object().Get<engine::CanvasGroup>()) group->alpha = alpha;
    return;
  }
  for (const auto& graphic : graphics_.Of(object(), includeChildren)) {
    if (!graphic) continue;
    Color color = graphic->GetColor();
    color.a = alpha;
    graphic->SetColor(color);
  }
}

void uTweenColor::Describe(engine::TypeOf<uTweenColor>& type) {
  DescribeKind(type, false).Field<&uTweenColor::target>().Field<&uTweenColor::includeChildren>();
}

void uTweenAlpha::Describe(engine::TypeOf<uTweenAlpha>& type) {
  DescribeKind(type).Field<&uTweenAlpha::includeChildren>();
}

}  // namespace pelm
