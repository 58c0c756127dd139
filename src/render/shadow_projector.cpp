/*
 * Puts models on the projector's layer while they cast shadows, and undoes it for all of them at
 * once. Adding records the model in the projector's casters and a switched-off plain shadow in
 * HiddenShadows; removing empties both lists.
 */
#include "render/shadow_projector.h"

#include "config/visit.h"
#include "engine/object/layers.h"
#include "engine/object/scenes.h"

namespace pelm {

using engine::Ref;
using engine::SceneObject;

static Ref<ShadowProjector> known;

struct HiddenShadows {
  std::vector<Ref<SceneObject>> objects;  // plain ones below the models
};

bool ShadowProjector::AddShadowCasterList(SceneObject& model, bool hide_own_shadow, bool refind) {
  // A failed search leaves known null, so the next call searches again even without refind.
  if (!known || refind) {
    SceneObject* object = engine::The<engine::Scenes>().FindObject("ShadowProjector");
    known = object ? object->Get<ShadowProjector>() : nullptr;
  }
  if (!known) return false;
  if (known->caster_layer >= 0) model.SetLayerOfAll(known->caster_layer);
  SceneObject* shadow = hide_own_shadow ? model.Find("Shadow") : nullptr;
  if (shadow) {
    shadow->SetActive(false);
    OfVisit<HiddenShadows>().objects.emplace_back(shadow);
  }
  known->casters.Edit().emplace_back(model);
  return true;
}

void ShadowProjector::RemoveAllShadowCasterList() {
  if (!known) return;
  const int usual_layer = engine::The<engine::Layers>().Find("Character").value_or(0);
  for (const auto& model : std::exchange(known->casters.Edit(), {})) {
    // A model that has since been put on another layer keeps it. The rest go to the Character
    // layer, or to 0 if there is none, and not to a remembered one.
    const bool is_elsewhere = model && known->caster_layer >= 0 && model->layer != known->caster_layer;  // on a panel, say
    if (model && !is_elsewhere) model->SetLayerOfAll(usual_layer);
  }
  for (const auto& shadow : std::exchange(OfVisit<HiddenShadows>().objects, {})) {
    if (shadow) shadow->SetActive(true);
  }
}

void ShadowProjector::Describe(engine::TypeOf<ShadowProjector>& type) {
  type.ForScripts()
      .Base<GroundShadows>()
      .Field("casterLayer", &ShadowProjector::caster_layer)
      .Static<&ShadowProjector::AddShadowCasterList>()
      .Static<&ShadowProjector::RemoveAllShadowCasterList>();
}

}  // namespace pelm
