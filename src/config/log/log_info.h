#pragma once

#include "engine/base/log.h"
#include "engine/data/format.h"

namespace pelm {

/// A line for whoever runs the client: LogInfo("创建角色{0}...", name).
template <class... Arguments>
void LogInfo(std::string_view format, const Arguments&... arguments) {
  engine::The<engine::Log>().Info(engine::Format(format, arguments...));
}

}  // namespace pelm
