#include "actor/figure/figure_loan.h"

#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/scene/layers.h"
#include "script/host/util.h"

namespace pelm {

FigureLoan::FigureLoan(const Figure& figure)
    : pool_(figure.prefab, PoolRootType::ACTOR, [this, figure](GameObjectPool* pool) {
        is_settled_ = true;
        actor_ = SpawnFigure(pool, figure);
        if (actor_) layer_ = actor_->object().layer;
      }) {}

/// Panels and projected shadows put figures on other layers and hide parts of them.
static void MakeUsual(engine::SceneObject& figure, bool is_on_own_layer) {
  if (!is_on_own_layer) {
    if (engine::SceneObject* shadow = figure.Find("Shadow")) shadow->SetActive(true);
    Util::SetLayer(&figure, engine::The<engine::Layers>().Find("Character").value_or(0));
  }
  if (auto* box = figure.GetBelow<engine::BoxCollider>(true)) box->object().SetActive(true);
}

FigureLoan::~FigureLoan() {
  if (!actor_ || !actor_->IsInitialized()) return;
  MakeUsual(actor_->object(), actor_->object().layer == layer_);
  actor_->Release();
}

void FigureLoan::LeaveToDie() {
  actor_ = nullptr;
  pool_.HoldForGood();
}

}  // namespace pelm
