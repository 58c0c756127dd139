#pragma once

#include "engine/object/scene_object.h"

namespace pelm {

/// What a template should have below an object: Part<engine::Text>(item, "Title"). Where it hasn't, using the part is
/// an error that names its class.
template <class T>
engine::Ref<T> Part(const engine::SceneObject& object, const char* path) {
  const engine::SceneObject* part = path ? object.Find(path) : nullptr;
  return part ? part->Get<T>() : nullptr;
}

}  // namespace pelm
