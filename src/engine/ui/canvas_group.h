#pragma once

#include "engine/object/component.h"
#include "engine/type/seen.h"

namespace engine {

/// Fades everything at and below its object, or lets pointers through it.
class CanvasGroup : public Component {
 public:
  Seen<float> alpha = 1;
  bool blocks_pointer = true;
  Seen<bool> ignores_outer = false;  // groups further up have no say here

  // Together with the groups further up.
  float TotalAlpha() const;
  bool TotallyBlocksPointer() const;

  static void Describe(TypeOf<CanvasGroup>& type);

 private:
  friend class Canvases;
  void TurnedOn() override;
  void TurnedOff() override;

  const CanvasGroup* outer_ = nullptr;
};

}  // namespace engine
