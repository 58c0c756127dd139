/*
 * Runs the screen that is shown during connecting, updating and loading. ChangeState decides which
 * parts are visible, and SetText and the progress bar methods fill them; ShowContent reveals the
 * whole and sets the package's picture. OnStart lists the loading pictures and their order,
 * through which LateUpdate or a tap then steps while playing is on. The links come from
 * SetLoadingImageState and are opened by the jump buttons.
 */
#include "update/panel/ui_res_update_panel_update.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/texts/string_const.h"
#include "engine/asset/resources.h"
#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "engine/material/sprite.h"
#include "engine/ui/area.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/on_click.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;
using State = UIResUpdateStateEnum;

// Outlives the panel, so a later one still starts black after IsReviewBuild has become false.
// ShowContent then takes the black away.
static bool uses_black_background = false;  // once a build was for a review

void UI_ResUpdate_Panel_Update::OnCreate() {
  Text_ResetCache->SetText(StringConst::GetText(109));
  Node_LoadingImg->SetActive(false);
  // Hidden until ShowContent or the review state shows them.
  for (const Part& part : m_RootObjs) part->SetActive(false);
  uses_black_background = uses_black_background || Client::IsReviewBuild;
  if (uses_black_background) m_BlackBG->SetActive(true);
}

void UI_ResUpdate_Panel_Update::OnStart() {
  OnClick(&Button_LoadingImg->object(), [this](engine::SceneObject&) { ShowNextLoadingImage(); });
  OnClick(&Button_ResetCache->object(), [](engine::SceneObject&) {
    if (auto* update = ResourceUpdateModule::GetInst()) update->DeleteLocalCacheDialog();
  });
  for (size_t i = 0; i < Button_Jump.size(); ++i) {
    OnClick(&Button_Jump[i]->object(), [this, i](engine::SceneObject&) { FollowLink(i); });
    // Hidden until SetShowJumpButton shows them. The labels are texts 209, 210 and so on, and the
    // template may have fewer labels than buttons.
    Button_Jump[i]->object().SetActive(false);
    if (i < Text_Jump.size()) Text_Jump[i]->SetText(StringConst::GetText(209 + static_cast<int>(i)));
  }

  // Only the paths are listed here. order_ holds places in this list, so the names below have to
  // keep its sequence, and the list must not change afterwards.
  pictures_ = The<engine::Resources>().List("LoadingImg", engine::Type::Of<engine::Sprite>());
  std::vector<std::string> names;
  for (const std::string& path : pictures_) names.push_back(path.substr(path.rfind('/') + 1));
  order_ = OrderLoadingImages(names);
}

// ---- What is going on.

static bool IsQuiet(State state) {
  return state == State::None || state == State::ForceUpdate || state == State::CloseServer;
}

/// What is behind the words goes with them.
void UI_ResUpdate_Panel_Update::ShowBase() {
  // Depends on both the state and is_shown_, so whoever changes one of them calls this afterwards.
  m_ObjProcessBarBase->SetActive(is_shown_ && !IsQuiet(state_) && state_ != State::ReviewMode);
}

void UI_ResUpdate_Panel_Update::ChangeState(State state) {
  const bool is_quiet = IsQuiet(state);
  const bool is_loading = state == State::LoadResource || state == State::ReviewMode;
  Text_LoadingDescribe->object().SetActive(!is_quiet);
  // While loading or in a review the words stay, but the bar goes.
  SetProcessBarShow(!is_quiet && !is_loading);
  Text_LoadingSpeed->object().SetActive(state == State::ResUpdating);
  Text_LoadingFileName->object().SetActive(state == State::FirstRunUnzip || state == State::VerifyFiles);
  if (state == State::ReviewMode) {
    for (const Part& part : m_RootObjs) part->SetActive(true);
    SetText(StringConst::GetText(104), "");
    m_ObjResetCache->SetActive(false);
  }
  // Has to be set before ShowBase, which reads it.
  state_ = state;
  ShowBase();
}

// The state picks the target: a forced update ignores both texts, connecting takes only the first,
// and downloading puts the second into the speed. In all other states it goes to the file name,
// which ChangeState shows only while unpacking or verifying.
void UI_ResUpdate_Panel_Update::SetText(const std::string& text, const std::string& second) {
  if (state_ == State::ForceUpdate) return;
  Text_LoadingDescribe->SetText(text);
  if (state_ == State::ConnectServer) return;
  (state_ == State::ResUpdating ? Text_LoadingSpeed : Text_LoadingFileName)->SetText(second);
}

void UI_ResUpdate_Panel_Update::SetProcessBar(float part) { Slider_ProcessBar->SetValue(part); }
void UI_ResUpdate_Panel_Update::SetProcessBarShow(bool shown) { m_ObjProcessBar->SetActive(shown); }

engine::Tween UI_ResUpdate_Panel_Update::MoveProcessBar(float from, float to, float seconds) {
  // Set at once, so the bar doesn't stay at its old value until the tween's first step.
  SetProcessBar(from);
  return engine::Change(*this, from, to, seconds, [this](float part) { SetProcessBar(part); });
}

bool UI_ResUpdate_Panel_Update::ShowContent() {
  const auto& package = PackageCustomCfgMgr::GetInst();
  const bool is_review = Client::IsReviewBuild;
  const bool has_picture =
      is_review ? package.SetReviewSetupLoadingImage(*Image_Loading) : package.SetResLoadingBGImage(*Image_Loading);
  if (has_picture) Image_Loading->SetKeepsAspect(false);
  // Stretches the picture over its whole parent, with no margin.
  if (has_picture && is_review) {
    Image_Loading->area().SetAnchors({0, 0}, {1, 1});
    Image_Loading->area().SetOffsets({0, 0}, {0, 0});
  }
  if (!has_picture && is_review) DebugLog::LogFormat("未设置过审loading图,ChannelConfigInfo == null");
  m_ObjNodeLoadingRoot->SetActive(has_picture);
  Node_LoadingImg->SetActive(has_picture);
  if (uses_black_background) m_BlackBG->SetActive(is_review);
  // In a review the root parts stay hidden, and only the picture or the black background is left.
  // ReviewMode in ChangeState shows them again.
  is_shown_ = !is_review;
  for (const Part& part : m_RootObjs) part->SetActive(is_shown_);
  ShowBase();
  return has_picture;
}

// ---- Pictures.

void UI_ResUpdate_Panel_Update::StartPlayLoadingImage(bool keepTimer) {
  is_playing_ = true;
  // Starts a full interval from now. With keepTimer the old time counts on: after a pause longer
  // than the interval, the next LateUpdate changes the picture at once.
  if (!keepTimer) last_change_ = The<engine::Clock>().UnscaledTime();
}

void UI_ResUpdate_Panel_Update::Show(const std::string& path) {
  const auto picture = The<engine::Resources>().Load<engine::Sprite>(path);
  // The picture before it stays.
  if (!picture) return;  // the log says why
  Image_Loading->SetColor({1, 1, 1, 1});
  // An override hides the normal sprite, so the new one wouldn't be seen without this.
  Image_Loading->SetOverrideSprite(nullptr);  // that of the package
  Image_Loading->SetSprite(picture);
}

void UI_ResUpdate_Panel_Update::ShowNextLoadingImage() {
  // An empty round would also make the remainder below divide by zero.
  if (order_.round.empty() || !is_playing_) return;
  Show(pictures_[order_.round[next_]]);
  // Goes on even if the picture couldn't be loaded, so one bad file doesn't stop the round. With
  // three pictures next_ runs 0, 1, 2, 0.
  next_ = (next_ + 1) % order_.round.size();
  // After a tap, too, the new picture gets its full time.
  last_change_ = The<engine::Clock>().UnscaledTime();
}

void UI_ResUpdate_Panel_Update::ShowFirstLoadingImage() {
  // Works while paused as well, and leaves the round and the timer as they are.
  if (order_.first) Show(pictures_[*order_.first]);
}

void UI_ResUpdate_Panel_Update::LateUpdate() {
  const double passed = The<engine::Clock>().UnscaledTime() - last_change_;
  // With 2 seconds the picture changes in the first frame after more than 2 have passed. During a
  // pause the call returns early and the timer isn't reset.
  if (m_ShowNextLoadingImgTime > 0 && passed > m_ShowNextLoadingImgTime) ShowNextLoadingImage();
}

// ---- Links.

void UI_ResUpdate_Panel_Update::SetLoadingImageState(int buttons, const std::string& link_1, const std::string& link_2,
                                                     int seconds) {
  m_ShowNextLoadingImgTime = static_cast<float>(seconds);
  // Any number but 0 allows the buttons. An empty link keeps the one set earlier.
  may_show_links_ = buttons != 0;
  if (!link_1.empty()) links_[0] = link_1;
  if (!link_2.empty()) links_[1] = link_2;
}

void UI_ResUpdate_Panel_Update::FollowLink(size_t number) const {
  // The number is the button's place. The template may have more buttons than there are links;
  // those do nothing, like one whose link is empty.
  if (number < links_.size() && !links_[number].empty()) The<engine::Device>().OpenAddress(links_[number]);
}

void UI_ResUpdate_Panel_Update::SetShowJumpButton(bool shown) {
  if (!may_show_links_) return;
  for (const auto& button : Button_Jump) button->object().SetActive(shown);
}

void UI_ResUpdate_Panel_Update::Describe(engine::TypeOf<UI_ResUpdate_Panel_Update>& type) {
  using Self = UI_ResUpdate_Panel_Update;
  // The interval is among the fields, so the template can give its own in place of 2 seconds,
  // until SetLoadingImageState sets another.
  type.Field<&Self::m_RootObjs>()
      .Field<&Self::m_BlackBG>()
      .Field<&Self::Text_LoadingDescribe>()
      .Field<&Self::Text_LoadingSpeed>()
      .Field<&Self::Slider_ProcessBar>()
      .Field<&Self::m_ObjProcessBar>()
      .Field<&Self::m_ObjProcessBarBase>()
      .Field<&Self::m_ObjResetCache>()
      .Field<&Self::m_ObjNodeLoadingRoot>()
      .Field<&Self::Text_LoadingFileName>()
      .Field<&Self::Button_ResetCache>()
      .Field<&Self::Text_ResetCache>()
      .Field<&Self::Node_LoadingImg>()
      .Field<&Self::Image_Loading>()
      .Field<&Self::m_ShowNextLoadingImgTime>()
      .Field<&Self::Button_LoadingImg>()
      .Field<&Self::Button_Jump>()
      .Field<&Self::Text_Jump>();
}

}  // namespace pelm
