#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Area;
class Button;
class Image;
class InputField;
class ScrollView;
class Text;
class Toggle;
}  // namespace engine

namespace pelm {

class TextPic;

/// The parts of the login panel, as its template names them.
class LoginPanelControls : public engine::Behaviour {
 public:
  using Part = engine::Ref<engine::SceneObject>;
  using Text = engine::Ref<engine::Text>;
  using Image = engine::Ref<engine::Image>;
  using Button = engine::Ref<engine::Button>;

  // ---- The views, of which one is seen.
  Part Node_SwitchServer;  // the main one: the chosen server, and the way into the game
  Part Node_SelectServer;  // the list of all servers
  Part Node_Login;         // name and password
  Part Node_Sdk_Login_UI;  // waits for the platform's account

  // ---- The main view.
  Text Text_SelectServerName;
  Image Image_SelectServerState;
  Button Button_SelectServer, Button_GameEnter, Button_ChangeServer;  // locked until the player has agreed

  // ---- The list: a column of options, and the servers of the chosen one.
  engine::Ref<engine::Toggle> Toggle_MyServerOption;  // where the player has been
  engine::Ref<engine::Toggle> Toggle_ServerOption;    // a template: a group of servers
  Part ToggleGroup_ServerOptionParent;
  engine::Ref<engine::Area> Content_OptionScrollView;
  engine::Ref<engine::ScrollView> ScrollView_Option;
  Text Text_TitleRecommedServerName, Text_TitleRoleServerName;
  Button Button_FixServerItem;  // heads the list
  Text Text_FixServerItemName;
  Image Image_FixServerItemState, Image_ServerItemHighlight;
  Button Button_ServerItem;  // a template: a server
  Part Grid_ServerContainer, Grid_RoleServerContainer;
  int m_ServerOptionMax = 8;  // servers of a group

  // ---- The account.
  engine::Ref<engine::InputField> InputField_Account, InputField_Password;
  engine::Ref<engine::Toggle> Toggle_RemPassword;
  Part Button_Sdk_Login;  // tries the platform's once more

  // ---- What is there in all views.
  Text Text_VersionNumber;
  Part Obj_LogoBGImg, Obj_LogoImg, Obj_LogoRoot;
  std::string Obj_LogoName = "UI_P_Logo_01";
  Image Image_LoginBG;
  std::string m_sBgPath = "UIPrefab/Loa_BackPage_01";
  Part Node_OpenNotice, Node_ResetCache;
  Part Obj_PrivacyText;
  engine::Ref<TextPic> Text_PrivacyText;
  engine::Ref<engine::Toggle> Toggle_Privacy;

  static void Describe(engine::TypeOf<LoginPanelControls>& type);
};

// They do nothing without the part.
void SetShown(const LoginPanelControls::Part& part, bool shown);
/// One of the client's numbered pictures.
void SetIcon(engine::Image* image, int number);

}  // namespace pelm
