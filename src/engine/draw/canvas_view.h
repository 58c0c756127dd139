#pragma once

#include <functional>

#include "engine/draw/picture.h"
#include "engine/ui/canvases.h"

namespace engine {

class Material;

Look LookOf(const Material& material, Look::Depth depth);

/// What `collect` returns, once all of it shows its textures as they are now. It may be called several times: texts
/// that are new draw their letters into textures that others show too.
Picture CollectNow(const std::function<Picture()>& collect);

/// What a layer of the canvases shows. Only what has changed since the last call is looked at anew.
const std::vector<std::shared_ptr<const Item>>& ItemsOf(CanvasLayer& layer);

}  // namespace engine
