#include "actor/figure/figure_loan.h"

#include "engine/object/layers.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"

namespace pelm {

FigureLoan::FigureLoan(const Figure& figure) {
  pool_.emplace(figure.prefab, PoolRootType::ACTOR,
                [this, figure](GameObjectPool* pool) { Take(SpawnFigure(pool, figure)); });
}

void FigureLoan::Take(OrmunActorCtrl* actor) {
  is_settled_ = true;
  actor_ = actor;
  if (!actor) return;
  layer_ = actor->object().layer;
  engine::SceneObject* shadow = actor->object().Find("Shadow");
  if (shadow && shadow->IsActiveSelf()) shadow_ = shadow;
}

/// Panels and projected shadows put figures on other layers and hide parts of them.
FigureLoan::~FigureLoan() {
  if (!actor_ || !actor_->IsInitialized()) return;
  engine::SceneObject& figure = actor_->object();
  if (figure.layer != layer_) figure.SetLayerOfAll(engine::The<engine::Layers>().Find("Character").value_or(0));
  if (shadow_) shadow_->SetActive(true);
  if (auto* box = figure.GetBelow<engine::BoxCollider>(true)) box->object().SetActive(true);
  actor_->Release();
}

void FigureLoan::LeaveToDie() {
  actor_ = nullptr;
  if (pool_) pool_->HoldForGood();
}

}  // namespace pelm
