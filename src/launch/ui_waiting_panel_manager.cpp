/*
 * Hands out the one shared UI_Waiting_Panel_Manager, which engine::The keeps.
 */
#include "launch/ui_waiting_panel_manager.h"

#include "engine/base/service.h"

namespace pelm {

UI_Waiting_Panel_Manager& UI_Waiting_Panel_Manager::GetInstance() { return engine::The<UI_Waiting_Panel_Manager>(); }

}  // namespace pelm
