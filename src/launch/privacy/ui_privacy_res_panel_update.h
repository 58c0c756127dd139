#pragma once

#include "engine/object/behaviour.h"
#include "launch/privacy/privacy_res_mgr.h"

namespace engine {
class Area;
class Image;
class Text;
}  // namespace engine

namespace pelm {

/// The panel that tells the player how their data is used, page by page, and asks whether they agree. A player who
/// doesn't leaves the game. On the root of its template, which names its parts.
class UI_PrivacyRes_Panel_Update : public engine::Behaviour {
 public:
  void SetWin(PrivacyResMgr::PrivacyCfg texts);
  void CloseUI();

  static void Describe(engine::TypeOf<UI_PrivacyRes_Panel_Update>& type);

 private:
  void Clicked(const engine::SceneObject& clicked);
  void ShowPages(bool shown);  // else what comes before them
  void ShowPage(size_t page);
  engine::Routine Refuse();

  using Part = engine::Ref<engine::SceneObject>;
  engine::Ref<engine::Image> m_Image_BlackBG;
  Part m_Node_Privacy;
  engine::Ref<engine::Text> m_Privacy_Title, m_Privacy_Content;
  engine::Ref<engine::Area> m_Privacy_Content_rt;
  Part m_Privacy_Btn_1, m_Privacy_Btn_2, m_Privacy_Btn_3;  // agree, refuse, the next page
  Part m_Node_Dialog, m_Dialog_Title_Root;
  engine::Ref<engine::Text> m_Dialog_Title, m_Dialog_Content;
  Part m_Dialog_Btn_1, m_Dialog_Btn_2;  // to the pages, agree

  PrivacyResMgr::PrivacyCfg texts_;
  size_t page_ = 0;
};

}  // namespace pelm
