#pragma once

namespace pelm {

/// For people who work on panels and want to look at them: `panel UI_Shop_Panel`.
void AddPanelCommands();

}  // namespace pelm
