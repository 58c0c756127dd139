/*
 * Offers Base to scripts without listing any members.
 */
#include "framework/facade/base.h"

#include "engine/type/type_of.h"

namespace pelm {

void Base::Describe(engine::TypeOf<Base>& type) { type.ForScripts(); }

}  // namespace pelm
