#include "battle/register.h"

#include "battle/hp_bar_follow.h"
#include "engine/type/type_of.h"

namespace pelm {

void RegisterBattle() { engine::Type::Register<HPBarFollow>(); }

}  // namespace pelm
