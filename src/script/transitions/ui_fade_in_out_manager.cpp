#include "script/transitions/ui_fade_in_out_manager.h"

#include "engine/base/service.h"

namespace pelm {

UI_FadeInOut_Manager& UI_FadeInOut_Manager::GetInst() { return engine::The<UI_FadeInOut_Manager>(); }

}  // namespace pelm
