#pragma once

#include "engine/object/component.h"

namespace engine {

/// The switch and the settings of pointer events, for scenes and scripts. Without one they just work.
class EventSystem : public Component {
 public:
  // Pixels that a finger moves before it drags.
  float DragThreshold() const;
  void SetDragThreshold(float pixels);

  static void Describe(TypeOf<EventSystem>& type);

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { OnEnable(); }  // nobody else could switch them on again
};

}  // namespace engine
