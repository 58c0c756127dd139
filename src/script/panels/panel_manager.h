#pragma once

#include <functional>
#include <string>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"

namespace engine {
class Camera;
}

namespace pelm {

/// Opens and closes the panels of the interface. Each is a copy of a template, and one of a path can be open at a time.
/// The script module of its name hears what happens to it.
class PanelManager : public engine::Behaviour {
 public:
  /// Made on first use: on that object, or on one of its own.
  static PanelManager& GetInst(engine::SceneObject* carrier = nullptr);

  using Created = std::function<void(engine::SceneObject& panel)>;
  /// Calls when the panel is there; never if there can't be one. A local template is part of the package, and its panel
  /// is there at once; others come out of the bundles some frames later. Returns the number of the request.
  static int CreatePanel(const std::string& path, Created callback, bool isLocal);
  static bool IsComing(int request);
  static void GiveUp(int request);  // that panel doesn't come any more

  /// For scripts. Calls func(self, panel).
  static int CreatePanel(const std::string& path, engine::Callable func, engine::Table self);

  static engine::SceneObject* Find(const std::string& path);  // null if no such panel is open

  /// Also gives its template back, unless it will be needed again soon.
  static void ClosePanelUI(engine::SceneObject* panel, bool keepRes = false);
  static void Clear();  // closes all

  static engine::Camera* UICamera();  // what sees them

  static void Describe(engine::TypeOf<PanelManager>& type);
};

}  // namespace pelm
