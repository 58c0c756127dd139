#include "ui/register.h"

#include "engine/type/type_of.h"
#include "ui/prefab_helper.h"

namespace pelm {

void RegisterUi() { engine::Type::Register<PrefabHelper>(); }

}  // namespace pelm
