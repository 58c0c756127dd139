#pragma once

#include <optional>

#include "actor/figure/figures.h"
#include "assets/held_template.h"

namespace pelm {

/// A figure that is on loan for as long as this lives. Its template is loaded first, if it has to be. Whenever this
/// ends, also while it loads, exactly what was taken goes back.
class FigureLoan {
 public:
  explicit FigureLoan(const Figure& figure);
  /// One that is out of its pool already; others hold its template.
  explicit FigureLoan(OrmunActorCtrl* actor) { Take(actor); }
  ~FigureLoan();
  FigureLoan(const FigureLoan&) = delete;
  FigureLoan& operator=(const FigureLoan&) = delete;

  bool IsSettled() const { return is_settled_; }  // it is there, or never comes
  /// A figure that has died and gone back by itself still answers, until somebody else gets it.
  OrmunActorCtrl* Get() const { return actor_.Get(); }

  /// The figure goes back by itself when it has died, and its template stays held: without it the pool would go, and
  /// the figure before it lies.
  void LeaveToDie();

 private:
  void Take(OrmunActorCtrl* actor);

  bool is_settled_ = false;
  Lent<OrmunActorCtrl> actor_;
  std::optional<HeldTemplate> pool_;
};

}  // namespace pelm
