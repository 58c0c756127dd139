#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/object/behaviour.h"
#include "engine/tween/tween.h"
#include "update/panel/loading_images.h"

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace pelm {

/// What the client is doing until the login. Each shows other parts of the panel.
enum class UIResUpdateStateEnum {
  None,
  ConnectServer,
  FirstRunUnzip,
  VerifyFiles,
  ResTryUpdate,
  ResUpdating,
  ForceUpdate,
  CloseServer,
  LoadResource,
  ReviewMode
};

/// The screen that the player sees while the client connects, downloads and loads: on the root of its template, which
/// names its parts. ResourceUpdateModule opens it, and passes on what others want to show.
class UI_ResUpdate_Panel_Update : public engine::Behaviour {
 public:
  void ChangeState(UIResUpdateStateEnum state);
  void SetText(const std::string& text, const std::string& second);  // where the second goes depends on the state
  void SetProcessBar(float part);
  void SetProcessBarShow(bool shown);
  engine::Tween MoveProcessBar(float from, float to, float seconds);

  /// Shows the panel itself, which is hidden behind the logo at first. Returns whether the package has a picture for
  /// behind it. A build for a store's review shows nothing else.
  bool ShowContent();

  // ---- Pictures that change meanwhile.
  void StartPlayLoadingImage(bool keepTimer);
  void PausePlayLoadingImage() { is_playing_ = false; }
  bool IsPlaying() const { return is_playing_; }
  void ShowNextLoadingImage();
  void ShowFirstLoadingImage();

  // ---- Links.
  void SetLoadingImageState(int buttons, const std::string& link_1, const std::string& link_2, int seconds);
  void SetShowJumpButton(bool shown);  // if SetLoadingImageState has allowed it

  static void Describe(engine::TypeOf<UI_ResUpdate_Panel_Update>& type);

 private:
  void OnCreate() override;
  void OnStart() override;
  void LateUpdate() override;
  void ShowBase();
  void FollowLink(size_t number) const;
  void Show(const std::string& path);

  using Part = engine::Ref<engine::SceneObject>;
  std::vector<Part> m_RootObjs;  // all that is shown of it
  Part m_BlackBG;
  engine::Ref<engine::Text> Text_LoadingDescribe, Text_LoadingSpeed, Text_LoadingFileName;
  engine::Ref<engine::Slider> Slider_ProcessBar;
  Part m_ObjProcessBar, m_ObjProcessBarBase;
  Part m_ObjResetCache;
  engine::Ref<engine::Button> Button_ResetCache;
  engine::Ref<engine::Text> Text_ResetCache;
  Part m_ObjNodeLoadingRoot, Node_LoadingImg;
  engine::Ref<engine::Image> Image_Loading;
  float m_ShowNextLoadingImgTime = 2;  // seconds; 0 for a picture that only changes when it is tapped
  engine::Ref<engine::Button> Button_LoadingImg;
  std::vector<engine::Ref<engine::Button>> Button_Jump;
  std::vector<engine::Ref<engine::Text>> Text_Jump;

  UIResUpdateStateEnum state_ = UIResUpdateStateEnum::None;
  bool is_shown_ = false;              // its content
  std::vector<std::string> pictures_;  // their paths: each is loaded when it is shown
  LoadingImageOrder order_;
  size_t next_ = 0;  // in the round
  double last_change_ = 0;
  bool is_playing_ = false;
  std::array<std::string, 2> links_;
  bool may_show_links_ = false;
};

}  // namespace pelm
