#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

class OrmunActorCtrl;

/// A person in a scene. So far it only knows its figure.
class DollControl : public engine::Behaviour {
 public:
  OrmunActorCtrl* ActorCtrl();  // none before the figure has come

 private:
  engine::Ref<OrmunActorCtrl> actor_;
};

}  // namespace pelm
