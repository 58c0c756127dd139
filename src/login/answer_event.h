#pragma once

#include "engine/event/event.h"
#include "engine/type/callable.h"
#include "engine/type/convert.h"

namespace pelm {

/// Tells whether a server has accepted what it was asked. Scripts have one place for a function of theirs.
class AnswerEvent : public engine::Event<bool> {
 public:
  engine::Callable script;

  void Raise(bool accepted) const {
    Event::Raise(accepted);
    if (script) script(accepted);
  }
};

}  // namespace pelm
