/*
 * Describes the login panel's fields to the engine's type system and holds two helpers that the
 * panel's other classes share. SetShown switches a scene object on or off, be it a whole view or a
 * single part. SetIcon chooses between two sets of pictures by the kind of build and leaves the
 * rest to UITools.
 */
#include "login/panel/login_panel_controls.h"

#include "assets/ui_config.h"
#include "config/client/client.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "script/ui/ui_tools.h"
#include "text/text_pic.h"

namespace pelm {

// An empty reference is skipped, so callers can pass parts that a template lacks without a test of
// their own.
void SetShown(const LoginPanelControls::Part& part, bool shown) {
  if (part) part->SetActive(shown);
}

// The same number leads to different sets in review builds and in others. A number used in both,
// such as 2020 plus a server's state, therefore needs a picture in each.
void SetIcon(engine::Image* image, int number) {
  const auto kind = Client::IsReviewBuild ? UIConfigTypeEnum::Review : UIConfigTypeEnum::UIOther;
  UITools::SetImageSprite(image, static_cast<int>(kind), number);
}

// UI_Login_Panel_Update::Describe names this class as its base, so these entries count for the
// panel as well. Plain values such as m_ServerOptionMax are described along with the references.
void LoginPanelControls::Describe(engine::TypeOf<LoginPanelControls>& type) {
  using Self = LoginPanelControls;
  type.Field<&Self::Node_SwitchServer>()
      .Field<&Self::Node_SelectServer>()
      .Field<&Self::Node_Login>()
      .Field<&Self::Node_Sdk_Login_UI>()
      .Field<&Self::Text_SelectServerName>()
      .Field<&Self::Image_SelectServerState>()
      .Field<&Self::Button_SelectServer>()
      .Field<&Self::Button_GameEnter>()
      .Field<&Self::Button_ChangeServer>()
      .Field<&Self::Toggle_MyServerOption>()
      .Field<&Self::Toggle_ServerOption>()
      .Field<&Self::ToggleGroup_ServerOptionParent>()
      .Field<&Self::Content_OptionScrollView>()
      .Field<&Self::ScrollView_Option>()
      .Field<&Self::Text_TitleRecommedServerName>()
      .Field<&Self::Text_TitleRoleServerName>()
      .Field<&Self::Button_FixServerItem>()
      .Field<&Self::Text_FixServerItemName>()
      .Field<&Self::Image_FixServerItemState>()
      .Field<&Self::Image_ServerItemHighlight>()
      .Field<&Self::Button_ServerItem>()
      .Field<&Self::Grid_ServerContainer>()
      .Field<&Self::Grid_RoleServerContainer>()
      .Field<&Self::m_ServerOptionMax>()
      .Field<&Self::InputField_Account>()
      .Field<&Self::InputField_Password>()
      .Field<&Self::Toggle_RemPassword>()
      .Field<&Self::Button_Sdk_Login>()
      .Field<&Self::Text_VersionNumber>()
      .Field<&Self::Obj_LogoBGImg>()
      .Field<&Self::Obj_LogoImg>()
      .Field<&Self::Obj_LogoRoot>()
      .Field<&Self::Obj_LogoName>()
      .Field<&Self::Image_LoginBG>()
      .Field<&Self::m_sBgPath>()
      .Field<&Self::Node_OpenNotice>()
      .Field<&Self::Node_ResetCache>()
      .Field<&Self::Obj_PrivacyText>()
      .Field<&Self::Text_PrivacyText>()
      .Field<&Self::Toggle_Privacy>();
}

}  // namespace pelm
