/*
 * Passes the engine's callbacks on to script functions: Update as "Update", OnDisable as "Close",
 * reading the object's name each time.
 */
#include "launch/loading/ui_loading_update.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "script/host/call_method.h"

namespace pelm {

void UI_Loading_Update::Update() { CallMethod(object().name, "Update"); }
void UI_Loading_Update::OnDisable() { CallMethod(object().name, "Close"); }

void UI_Loading_Update::Describe(engine::TypeOf<UI_Loading_Update>&) {}

}  // namespace pelm
