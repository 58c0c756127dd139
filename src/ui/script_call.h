#pragma once

#include "engine/type/convert.h"

namespace pelm {

/// Calls a script's function; with the table that it belongs to before the arguments, if it has one.
template <class... Arguments>
void CallWithSelf(const engine::Callable& function, const engine::Table& self, const Arguments&... arguments) {
  if (!function) return;
  if (self)
    function(self, arguments...);
  else
    function(arguments...);
}

}  // namespace pelm
