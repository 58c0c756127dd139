/*
 * Fills the logo panel from two sources: the client's settings choose the layout and give the
 * rights text, the package's give the health advice. OnCreate does this once. OnStart then
 * publishes the panel for GetInst, so callers must expect null until that has run.
 */
#include "launch/logo/ui_logo_panel.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "engine/ui/graphics/text.h"
#include "script/panels/panel_manager.h"

namespace pelm {

static engine::Ref<UI_Logo_Panel> instance;

UI_Logo_Panel* UI_Logo_Panel::GetInst() { return instance.Get(); }

/// "0" stands for none. The template's own text stays then.
static void Write(const engine::SceneObject* label, const std::string& text) {
  // Find may not have found the label in this layout; then nothing is written.
  engine::Text* written = label ? label->Get<engine::Text>() : nullptr;
  if (written && !text.empty() && text != "0") written->SetText(text);
}

void UI_Logo_Panel::OnStart() { instance = this; }

/// Before the first picture.
void UI_Logo_Panel::OnCreate() {
  const int layout = Client::Client_Config().LogoType;
  const std::string& rights = Client::Client_Config().LogoText;
  DebugLog::LogFormat("UI_Logo_Panel,LogoType:{0},LogoText:{1}", layout, rights);
  // This layout hides every node, so there is nothing to fill in.
  if (layout == 1) return ShowBlackBG();

  // Layouts 2 and 3 share the second node, and 3 also hides the rights text. Any other number
  // shows the first node.
  const bool is_second = layout == 2 || layout == 3;
  m_NodeType1->SetActive(!is_second);
  m_NodeType2->SetActive(is_second);
  m_TextInfoB->object().SetActive(layout != 3);
  Write(&m_TextInfoB->object(), rights);

  const PkgCustomCfg& package = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg();
  // Only 0 writes advice into the first node; a layout of 4, say, shows that node with the
  // template's advice.
  if (layout == 0) {
    Write(m_NodeType1->Find("Text_Info"), package.healthAnn1);
    Write(m_NodeType1->Find("Text_Info/Text_Info1"), package.healthAnn2);
  } else if (is_second) {
    Write(m_NodeType2->Find("Text_Info"), package.healthAnn1);
  }
}

void UI_Logo_Panel::ShowBlackBG() {
  m_NodeType1->SetActive(false);
  m_NodeType2->SetActive(false);
  m_TextInfoB->object().SetActive(false);
}

void UI_Logo_Panel::CloseUI() { PanelManager::ClosePanelUI(&object(), true); }

void UI_Logo_Panel::Describe(engine::TypeOf<UI_Logo_Panel>& type) {
  type.Field<&UI_Logo_Panel::m_NodeType1>().Field<&UI_Logo_Panel::m_NodeType2>().Field<&UI_Logo_Panel::m_TextInfoB>();
}

}  // namespace pelm
