#include "script/register.h"

#include "engine/type/type_of.h"
#include "script/host/engine_services.h"
#include "script/host/lua_manager.h"
#include "script/ui/register.h"

namespace pelm {

void RegisterScript() {
  RegisterEngineServices();
  engine::Type::Register<LuaManager>();
  RegisterPanels();
}

}  // namespace pelm
