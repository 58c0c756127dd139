/*
 * Registers soundID as a field in the component's type description.
 */
#include "script/behaviour/sound_id.h"

#include "engine/type/type_of.h"

namespace pelm {

void SoundID::Describe(engine::TypeOf<SoundID>& type) { type.Field<&SoundID::soundID>(); }

}  // namespace pelm
