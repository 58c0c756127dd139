#include "scene/register.h"

#include "engine/type/type_of.h"
#include "scene/adventure/node_range.h"

namespace pelm {

void RegisterScene() { engine::Type::Register<NodeRange>(); }

}  // namespace pelm
