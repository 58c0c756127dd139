#pragma once

namespace pelm {

/// For who works on panels and wants to look at them: `panel UI_Shop_Panel`, `message "Hello there"`.
void AddPanelCommands();

}  // namespace pelm
