#pragma once

namespace engine {

void RegisterRender();

}  // namespace engine
