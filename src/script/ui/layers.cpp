/*
 * Names the interface's main layer and the bubble layer for lookups by name.
 */
#include "script/ui/layers.h"

#include "engine/scene/layers.h"

namespace pelm {

void NameLayers() {
  auto& layers = engine::The<engine::Layers>();
  layers.Name(kUILayer, "UI");
  layers.Name(kBubbleLayer, "Bubble3DUI");
}

}  // namespace pelm
