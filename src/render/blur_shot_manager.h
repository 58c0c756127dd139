#pragma once

#include <memory>

#include "engine/material/texture.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// Shows what was on the screen a moment ago, blurred, behind a panel.
class BlurShotManager : public engine::Object {
 public:
  static BlurShotManager& Instance();

  void Snapshot();  // keeps a blurred picture of the screen
  /// Puts the kept picture behind everything on an object, unless it already has one there.
  void Mount(engine::SceneObject* object, float depth);
  void Remove(bool keep_shot = false);

  static void Describe(engine::TypeOf<BlurShotManager>& type);

 private:
  std::shared_ptr<engine::Texture> shot_;
  engine::Ref<engine::SceneObject> backdrop_;
};

}  // namespace pelm
