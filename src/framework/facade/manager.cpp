#include "framework/facade/manager.h"

#include "engine/type/type_of.h"

namespace pelm {

void Manager::Describe(engine::TypeOf<Manager>& type) { type.Base<Base>(); }

}  // namespace pelm
