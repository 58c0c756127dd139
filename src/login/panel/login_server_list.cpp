/*
 * Builds the server list of the login panel and keeps it in step with the ServerChoice behind it.
 * Build makes a fixed set of items once, and ShowGroup fills and shows as many of them as a group
 * needs. The option that is switched on is shared through the static
 * UILoginServerOption::serverOptionId, which Display reads to pick the view. Server ids travel as
 * the names of scene objects, and the id of the last visit is kept in the preferences under
 * LastServer.
 */
#include "login/panel/login_server_list.h"

#include <algorithm>

#include "assets/bundle_load_manager.h"
#include "engine/device/preferences.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "login/account/login_record.h"
#include "login/panel/login_panel_controls.h"
#include "login/panel/ui_login_server_option.h"
#include "text/language_service.h"
#include "ui/part.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using Server = ServerChoice::Server;

static std::string Label(int number, std::vector<engine::Value> values = {}) {
  return LanguageService::Instance().GetFromFileWithParam(TextType::INTERFACE, number, values);
}
static std::string NameOf(const Server& server) { return Label(1003, {server.id, server.name}); }

// The icon's number is computed from the state's numeric value, so the order of ServerState has to
// match that of the pictures from 2020 on.
static void SetStateIcon(engine::Image* image, const Server& server) {
  SetIcon(image, 2020 + static_cast<int>(server.state));
}

static void FillItem(SceneObject& item, const Server& server) {
  item.name = std::to_string(server.id);  // UIServerItem reads it there
  Part<engine::Text>(item, "Text_ServerItemName")->SetText(NameOf(server));
  SetStateIcon(Part<engine::Image>(item, "Image_ServerItemState").Get(), server);
}

bool LoginServerList::Build(const std::vector<Server>& all) {
  servers_ = ServerChoice(all, panel_.m_ServerOptionMax);
  // Nothing has been instantiated at this point, so a list without visible servers leaves the
  // panel's grids as they were.
  if (servers_.Shown().empty()) return false;
  for (int i = 0; i < panel_.m_ServerOptionMax; ++i) {
    items_.emplace_back(BundleLoadManager::InstantiateObject(
        &panel_.Button_ServerItem->object(), "ServerItem" + std::to_string(i), panel_.Grid_ServerContainer.Get()));
    // Items start hidden and are reused for every group. There are as many as a group has ids, 8
    // by default, so a group with distinct ids fits.
    items_.back()->SetActive(false);
  }
  // This has to come before BuildOptions: it resets LastServer to 0 if that server is gone, and
  // BuildOptions takes 0 for a first visit.
  ShowLastServer();
  BuildOptions();
  BuildRoleServers();
  return true;
}

void LoginServerList::ShowLastServer() {
  auto& preferences = The<engine::Preferences>();
  // ChooseLast falls back to the recommended server by itself; what is left to do here is to clear
  // the stale id.
  if (!servers_.ChooseLast(preferences.GetInt("LastServer"))) preferences.SetInt("LastServer", 0);
  const Server* server = servers_.Chosen();
  if (!server) return;
  FillHead(*server, false);
  FillMain(*server);
}

// ---- The options

static void FitOptions(LoginPanelControls& panel, size_t count) {
  // An option takes 75 units, less 15 after the last one. Six options need 435 and fit, so the
  // content gets 480 and scrolling is off; seven need 510 and scroll.
  const float height = 75 * static_cast<float>(count) - 15;
  const bool fits = height < 451;
  panel.Content_OptionScrollView->SetSizeDelta({0, fits ? 480 : height});
  panel.ScrollView_Option->SetEnabled(!fits);
}

void LoginServerList::BuildOptions() {
  SceneObject& mine = panel_.Toggle_MyServerOption->object();
  // The other options are named after their groups, which start at 1 for positive ids. So 0
  // matches none of them, and Display shows the player's own servers for it.
  mine.name = "0";
  const bool is_first_visit = The<engine::Preferences>().GetInt("LastServer") == 0;
  // Recommended can't be null here, as Build has returned already if no server is shown.
  if (is_first_visit) UILoginServerOption::serverOptionId = servers_.GroupOf(servers_.Recommended()->id);

  const int size = panel_.m_ServerOptionMax;
  for (const int group : servers_.Groups()) {
    SceneObject& option = *BundleLoadManager::InstantiateObject(
        &panel_.Toggle_ServerOption->object(), std::to_string(group), panel_.ToggleGroup_ServerOptionParent.Get());
    // Each new option goes in front of those made before it: groups 1, 2, 3 end up as 3, 2, 1.
    option.SetSiblingIndex(2);  // so the newest servers come first
    // With a size of 8, group 3 is labelled 17 to 24. The label gives the range of ids, even if
    // some of them have no server.
    Part<engine::Text>(option, "Text_ServerOptionName")->SetText(Label(1008, {size * (group - 1) + 1, size * group}));
    option.SetActive(true);
    if (group == UILoginServerOption::serverOptionId) option.Get<engine::Toggle>()->SetOn(true);
  }
  mine.SetActive(!is_first_visit);
  if (is_first_visit) ShowGroup(UILoginServerOption::serverOptionId);
  // The extra one is the option for the player's own servers, which is counted even while it is
  // hidden.
  FitOptions(panel_, 1 + servers_.Groups().size());
}

void LoginServerList::BuildRoleServers() {
  // The outer loop gives the items the order of the server list. Records of hidden or vanished
  // servers find no match and get no item.
  for (const Server& server : servers_.Shown()) {
    for (const LoginRecord::Data& record : LoginRecord::GetAll()) {
      if (record.zone != server.id) continue;
      FillItem(*BundleLoadManager::InstantiateObject(&panel_.Button_ServerItem->object(), "",
                                                     panel_.Grid_RoleServerContainer.Get()),
               server);
    }
  }
}

// ---- The servers of an option

void LoginServerList::Display() {
  const int group = UILoginServerOption::serverOptionId;  // which may be gone since the player was here last
  if (std::ranges::find(servers_.Groups(), group) == servers_.Groups().end())
    ShowMyServers();
  else
    ShowGroup(group);
}

void LoginServerList::ShowMyServers() {
  // This also chooses the last server again and rewrites the main view, so a choice made in
  // another group gives way to it.
  ShowLastServer();
  panel_.Text_TitleRecommedServerName->SetText(Label(1011));
  panel_.Text_TitleRoleServerName->SetText(Label(1012));
  for (const auto& item : items_) item->SetActive(false);
  panel_.Grid_RoleServerContainer->SetActive(true);
}

void LoginServerList::ShowGroup(int group) {
  panel_.Grid_RoleServerContainer->SetActive(false);
  panel_.Text_TitleRecommedServerName->SetText(Label(1013));
  panel_.Text_TitleRoleServerName->SetText(Label(1014));
  if (const Server* recommended = servers_.Recommended()) FillHead(*recommended, true);
  const std::vector<Server> servers = servers_.InGroup(group);
  for (size_t i = 0; i < items_.size(); ++i) {
    // For a group of three servers, items 0 to 2 are filled and shown and the rest are hidden.
    // Hidden ones keep their old content until they are filled again.
    items_[i]->SetActive(i < servers.size());
    if (i >= servers.size()) continue;
    FillItem(*items_[i], servers[i]);
    if (SceneObject* highlight = items_[i]->Find("Image_Higlight")) highlight->SetActive(false);
  }
}

void LoginServerList::FillHead(const Server& server, bool is_highlighted) {
  panel_.Button_FixServerItem->object().name = std::to_string(server.id);
  panel_.Text_FixServerItemName->SetText(NameOf(server));
  SetStateIcon(panel_.Image_FixServerItemState.Get(), server);
  panel_.Image_ServerItemHighlight->object().SetActive(is_highlighted);
}

// ---- The chosen one

void LoginServerList::FillMain(const Server& server) {
  panel_.Text_SelectServerName->SetText(NameOf(server));
  SetStateIcon(panel_.Image_SelectServerState.Get(), server);
}

void LoginServerList::Choose(int id) {
  const Server* server = servers_.Find(id);
  if (!server) return;
  // The pointer stays valid, because Choose changes just the stored id and not the list that it
  // points into.
  servers_.Choose(id);
  FillMain(*server);
}

}  // namespace pelm
