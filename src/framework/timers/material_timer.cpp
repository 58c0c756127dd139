/*
 * Fades one material value from a start to an end over the fade time. Both constructors fill the
 * same Vector4 fields; OnStep interpolates between these, then fetches the renderer's own material
 * and writes the result as a number, or as both vector and colour.
 */
#include "framework/timers/material_timer.h"

#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"

namespace pelm {

using engine::Vector4;

MaterialTimer::MaterialTimer(float triggerTime, float holdTime, float fadeTime, engine::Ref<engine::SceneObject> target,
                             std::string propertyName, Vector4 from, Vector4 to)
    : Timer(triggerTime, holdTime),
      fade_time_(fadeTime),
      target_(std::move(target)),
      property_(std::move(propertyName)),
      from_(from),
      to_(to) {}

MaterialTimer::MaterialTimer(float triggerTime, float holdTime, float fadeTime, engine::Ref<engine::SceneObject> target,
                             std::string propertyName, float from, float to)
    : MaterialTimer(triggerTime, holdTime, fadeTime, std::move(target), std::move(propertyName), Vector4(from),
                    Vector4(to)) {
  is_float_ = true;
}

void MaterialTimer::OnStep(float stepTime) {
  // Uses the time before this step: with a fade of 2 seconds and steps of 0.5 the shares are 0,
  // 0.25, 0.5 and so on. Without a fade time the end value is there at once.
  const Vector4 value = engine::Lerp(from_, to_, fade_time_ > 0 ? elapsed_ / fade_time_ : 1);
  // Counted before the early return below, so the fade keeps its time even while there is no
  // material.
  elapsed_ += stepTime;

  auto* renderer = target_ ? target_->Get<engine::Renderer>() : nullptr;
  auto material = renderer ? renderer->OwnMaterial() : nullptr;
  if (!material) return;
  if (is_float_) {
    material->values.Edit().floats[property_] = value.x;
  } else {
    material->values.Edit().vectors[property_] = value;
    material->values.Edit().colors[property_] = {value.x, value.y, value.z,
                                                 value.w};  // if it is one, the drawing looks there
  }
}

}  // namespace pelm
