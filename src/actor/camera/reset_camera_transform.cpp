/*
 * Stores the local position, rotation and scale of a camera object and of its parent in Save, and
 * writes them back in Reset; an object without a Camera is left alone.
 */
#include "actor/camera/reset_camera_transform.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace pelm {

using engine::SceneObject;

ResetCameraTransform::Place ResetCameraTransform::Place::Of(const SceneObject& object) {
  return {object.LocalPosition(), object.LocalRotation(), object.LocalScale()};
}

void ResetCameraTransform::Place::Give(SceneObject& object) const {
  object.SetLocalPosition(position);
  object.SetLocalRotation(rotation);
  object.SetLocalScale(scale);
}

void ResetCameraTransform::Save() {
  if (!object().Get<engine::Camera>()) return;
  own_ = Place::Of(object());
  if (const SceneObject* parent = object().Parent()) parents_ = Place::Of(*parent);
}

// Needs an earlier Save: until then the stored places are position 0, no rotation and scale 1.
void ResetCameraTransform::Reset() {
  if (!object().Get<engine::Camera>()) return;
  own_.Give(object());
  if (SceneObject* parent = object().Parent()) parents_.Give(*parent);
}

}  // namespace pelm
