#pragma once

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace pelm {

/// Places a small window, such as the tip of an item, beside something else, so that all of it is on the screen.
class UIScreenAdapter : public engine::Component {
 public:
  /// To the right, to the left, above or below: the first that has room. It stays where it is if there is none.
  void AdaptScreen(const engine::SceneObject& target);

  static void Describe(engine::TypeOf<UIScreenAdapter>& type);
};

}  // namespace pelm
