/*
 * Takes a figure out of its pool once the template is there, and gives it back at the end.
 */
#include "actor/figure/figure_loan.h"

namespace pelm {

FigureLoan::FigureLoan(const Figure& figure) {
  pool_.emplace(figure.prefab, PoolRootType::ACTOR,
                [this, figure](GameObjectPool* pool) { Take(SpawnFigure(pool, figure)); });
}

void FigureLoan::Take(OrmunActorCtrl* actor) {
  is_settled_ = true;
  actor_ = actor;
}

FigureLoan::~FigureLoan() {
  // A figure that has died has released itself already.
  if (actor_ && actor_->IsInitialized()) actor_->Release();
}

void FigureLoan::LeaveToDie() {
  actor_ = nullptr;
  if (pool_) pool_->HoldForGood();
}

}  // namespace pelm
