/*
 * Describes the class to scripts, with Base as its base.
 */
#include "framework/facade/manager.h"

#include "engine/type/type_of.h"

namespace pelm {

void Manager::Describe(engine::TypeOf<Manager>& type) { type.ForScripts().Base<Base>(); }

}  // namespace pelm
