#pragma once

#include <string>

#include "engine/base/text.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "game/register.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"

namespace tests {

/// A world in which panels can open.
class Panels : public World {
 protected:
  Panels() { pelm::RegisterClient(); }

  // Puts a template into an asset bundle, the only one then, or into the package itself.
  void Bundle(const std::string& name, const std::string& json) {
    StartBundles({{engine::Lower(name) + "/" + name + ".template.json", json}});
  }
  void Package(const std::string& path, const std::string& json) { files[path + ".template.json"] = json; }

  static engine::SceneObject* Find(const std::string& path) { return engine::The<engine::Scenes>().FindObject(path); }
};

/// With what the sample's package holds.
class SamplePanels : public Panels {
 protected:
  SamplePanels() { StartSample(); }
};

}  // namespace tests
