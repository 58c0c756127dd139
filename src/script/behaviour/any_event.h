#pragma once

#include <optional>

#include "engine/input/pointer.h"

namespace pelm {

/// A method that handles a pointer event, for scripts: they call it without one, too.
template <auto handler, class Self>
void WithAnyEvent(Self& self, std::optional<engine::PointerEvent> event) {
  (self.*handler)(event ? *event : event.emplace());
}

}  // namespace pelm
