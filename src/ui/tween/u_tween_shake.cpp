#include "ui/tween/u_tween_shake.h"

#include "engine/base/random.h"

namespace pelm {

using engine::SceneObject;
using engine::Vector3;

uTweenShake& uTweenShake::Begin(SceneObject& object, Vector3 limit, float duration, float delay) {
  auto& tween = Renew<uTweenShake>(object, duration, delay);
  tween.limit = limit;
  tween.SetOff();
  return tween;
}

void uTweenShake::ApplyFactor(float factor, bool /*is_finished*/) {
  const auto offset = [factor](float farthest) {
    const float now = std::abs(farthest * (1 - factor));
    return engine::The<engine::Random>().Real(-now, now);
  };
  const float x = offset(limit.x), y = offset(limit.y);
  SetValue({x, y, offset(limit.z)});
}

void uTweenShake::SetValue(Vector3 offset) {
  SceneObject& shaken = object();
  if (!rest_) {
    rest_ = {shaken.Position(), shaken.LocalPosition(), shaken.Euler(), shaken.LocalEuler(), shaken.LocalScale()};
  }
  offset_ = offset;
  const bool is_local = space == Space::Self;
  switch (shakeType) {
    case eShake::Position:
      return is_local ? shaken.SetLocalPosition(rest_->local_position + offset)
                      : shaken.SetPosition(rest_->position + offset);
    case eShake::Rotation:
      return is_local ? shaken.SetLocalEuler(rest_->local_euler + offset) : shaken.SetEuler(rest_->euler + offset);
    case eShake::Scale:
      return shaken.SetLocalScale(rest_->local_scale + offset);
  }
}

void uTweenShake::Describe(engine::TypeOf<uTweenShake>& type) {
  type.ForScripts("uTools")
      .Base<uTweener>()
      .Field<&uTweenShake::limit>()
      .Field<&uTweenShake::space>()
      .Field<&uTweenShake::shakeType>()
      .Computed("target", [](const uTweenShake& self) { return &self.object(); })
      .Computed("value", &uTweenShake::Value, &uTweenShake::SetValue)
      .Method<&uTweenShake::SetShakeType>()
      .Static<&uTweenShake::Begin>();
}

}  // namespace pelm
