/*
 * Writes one sorting layer and order to the renderers at and below its object, at the start and
 * whenever Apply is called; renderers added later need another Apply.
 */
#include "render/sorting_layer_controller.h"

#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"

namespace pelm {

void SortingLayerController::Apply() {
  for (engine::Renderer* renderer : object().AllBelow<engine::Renderer>(true)) {
    renderer->sorting_layer = sortingLayer;
    renderer->order = sortingOrder;
  }
}

void SortingLayerController::Describe(engine::TypeOf<SortingLayerController>& type) {
  type.ForScripts().Field<&SortingLayerController::sortingLayer>()
      .Field<&SortingLayerController::sortingOrder>()
      .Method<&SortingLayerController::Apply>();
}

}  // namespace pelm
