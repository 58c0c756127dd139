#pragma once

#include <string>

#include "engine/object/scene_object.h"
#include "engine/register.h"
#include "engine/scene/scenes.h"
#include "script/ui/register.h"
#include "tests/support/world.h"

namespace tests {

/// A world in which panels can open.
class Panels : public World {
 protected:
  Panels() {
    engine::RegisterEngine();
    pelm::RegisterPanels();
  }

  /// Puts a template where the asset bundles would be, or into the package itself.
  void Bundle(const std::string& name, const std::string& json) { files["bundles/" + name + ".template.json"] = json; }
  void Package(const std::string& path, const std::string& json) { files[path + ".template.json"] = json; }

  static engine::SceneObject* Find(const std::string& path) { return engine::The<engine::Scenes>().FindObject(path); }
};

}  // namespace tests
