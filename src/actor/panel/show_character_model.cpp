/*
 * Keeps at most one doll for a panel and replaces it when another model is asked for. The doll is
 * set up in the same call that requests it, without waiting for its model.
 */
#include "actor/panel/show_character_model.h"

#include "actor/doll/doll_control.h"
#include "actor/panel/place_on_panel.h"
#include "config/visit.h"
#include "engine/object/scene_object.h"

namespace pelm {

ShowCharacterModel& ShowCharacterModel::GetInst() { return OfVisit<ShowCharacterModel>(); }

void ShowCharacterModel::ShowPlayerModel(const std::string& model, int scale, const std::string& name,
                                         engine::SceneObject* parent) {
  // Only the model's name is compared: the same model with another scale, name or parent changes
  // nothing until HidePlayerModel is called.
  if (doll_ && doll_->ModelName == model) return;
  HidePlayerModel();
  DollControl& doll = DollControl::CreateDollAsync({.model = model,
                                                    .scale = scale,
                                                    .name = name,
                                                    .parent = parent,
                                                    .euler = {0, 180, 0},
                                                    .type = DollTypeEnum::UIShow,
                                                    .is_on_panel = true});
  doll.object().SetLocalScale(engine::Vector3(2.6f));
  PlaceOnPanel(doll.object(), {0, -230, -200});
  doll_ = doll;
}

void ShowCharacterModel::HidePlayerModel() {
  // The field is emptied before the release, so a second call, or the destructor after it, finds
  // nothing to do.
  if (const auto doll = std::exchange(doll_, nullptr)) doll->Release();
}

void ShowCharacterModel::Describe(engine::TypeOf<ShowCharacterModel>& type) {
  type.ForScripts()
      .Static<&GetInst>()
      .Method<&ShowCharacterModel::ShowPlayerModel>()
      .Method<&ShowCharacterModel::HidePlayerModel>();
}

}  // namespace pelm
