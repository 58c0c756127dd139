#pragma once

#include <optional>

#include "actor/figure/figures.h"
#include "assets/held_pool.h"

namespace pelm {

/// A figure that is on loan for as long as this lives. Its template is loaded first, if it has to be. Whenever this
/// ends, also while it loads, exactly what was taken goes back, and the figure as others expect it: on its usual layer,
/// with its own shadow and its collider.
class FigureLoan {
 public:
  explicit FigureLoan(const Figure& figure);
  /// One that is out of its pool already; others hold its template.
  explicit FigureLoan(OrmunActorCtrl* actor) { Take(actor); }
  ~FigureLoan();
  FigureLoan(const FigureLoan&) = delete;
  FigureLoan& operator=(const FigureLoan&) = delete;

  bool IsSettled() const { return is_settled_; }  // it is there, or never comes
  OrmunActorCtrl* Get() const { return actor_.Get(); }

  /// The figure goes back by itself when it has died, and its template stays held: without it the pool would go, and
  /// the figure before it lies.
  void LeaveToDie();

 private:
  void Take(OrmunActorCtrl* actor);

  bool is_settled_ = false;
  engine::Ref<OrmunActorCtrl> actor_;
  int layer_ = 0;                            // on which it came
  engine::Ref<engine::SceneObject> shadow_;  // unless it came without one
  std::optional<HeldPool> pool_;
};

}  // namespace pelm
