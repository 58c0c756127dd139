#pragma once

#include <functional>

#include "framework/facade/view.h"

namespace pelm {

/// Binds an object of the interface to the script module of its name. So far only the client's own panels can listen to
/// their buttons.
class LuaBehaviour : public View {
 public:
  using ClickAction = std::function<void(engine::SceneObject& clicked)>;
  /// In the place of whoever listened to that button before.
  void AddClick(engine::SceneObject* go, ClickAction action);
};

}  // namespace pelm
