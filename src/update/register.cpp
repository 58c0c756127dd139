/*
 * Registers the download, update and notice classes with the engine's type registry, in one call
 * that has to come before they are looked up by name.
 */
#include "update/register.h"

#include "engine/type/type_of.h"
#include "update/download_manager.h"
#include "update/ftp_tool.h"
#include "update/notice/ui_login_notice_panel_update.h"
#include "update/resource_update_module.h"

namespace pelm {

void RegisterUpdate() {
  engine::Type::Register<DownloadManager, FTPTool>();
  engine::Type::Register<ResourceUpdateModule, UI_ResUpdate_Panel_Update, UI_LoginNotice_Panel_Update>();
}

}  // namespace pelm
