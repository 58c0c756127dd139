#pragma once

#include "engine/type/ref.h"

namespace engine {
class Camera;
class CanvasScaler;
class EventSystem;
class SceneObject;
}  // namespace engine

namespace pelm {

/// The objects that the interface stands on.
struct UIRoot {
  engine::Ref<engine::SceneObject> canvas_object, panels;
  engine::Ref<engine::CanvasScaler> scaler;
  engine::Ref<engine::Camera> camera;

  /// Takes over those that the scene brought below its "UICanvas". What it lacks stays empty, with a line in the log.
  void Adopt(engine::SceneObject& canvas);
  void Build();
};

/// Null if there is one already.
engine::EventSystem* AddEventSystem(engine::SceneObject& canvas);

}  // namespace pelm
