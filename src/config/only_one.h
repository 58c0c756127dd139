#pragma once

#include "engine/scene/scenes.h"

namespace pelm {

/// The component of a class that all use: one that is in the scenes already, or else a new one on an object of that
/// name, which survives scene changes.
template <class T>
T& OnlyOne(const char* object_name) {
  static engine::Ref<T> instance;
  auto& scenes = engine::The<engine::Scenes>();
  if (!instance) instance = scenes.FindFirst<T>();
  if (!instance) {
    engine::SceneObject& object = scenes.Active().Create(object_name);
    object.SurviveSceneChanges();
    instance = object.template Add<T>();
  }
  return *instance;
}

}  // namespace pelm
