/*
 * These tests drive PanelManager through its requests, give-ups, closings and Clear, with a
 * fixture that supplies two templates and records every panel handed to its callback. A panel of
 * the package is there when CreatePanel returns, while one of a bundle needs frames, so the tests
 * step the world before they look at `opened`. The recorded references turn false once their
 * object is destroyed, which is how a closed panel is told from an open one. The later tests cover
 * panels with an owner, script callbacks and the layout on wide screens.
 */
#include "script/panels/panel_manager.h"

#include "assets/asset_bundle_module.h"
#include "config/visit.h"
#include "engine/render/screen.h"
#include "engine/type/convert.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/panels/owned_panel.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"
#include "tests/support/panels.h"

namespace {

using engine::Area;
using engine::SceneObject;
using engine::Vector2;
using pelm::PanelManager;

class Panel : public tests::Panels {
 protected:
  // The bundled template is stored inactive, so a panel that is found active was switched on by
  // the opening. The notice's anchors run from 0 to 1, so it takes the size of its parent.
  Panel() {
    Bundle("UI_Shop_Panel", R"({"name": "Shop", "active": false})");
    Package("UIPrefab/UI_Notice", R"({"name": "Notice", "Area": {"anchorMin": [0, 0], "anchorMax": [1, 1]}})");
  }

  // Returns the request's number, which GiveUp and IsComing take. The callback runs only for a
  // panel that really came, so the size of `opened` counts arrivals and not requests.
  int Open(const std::string& path, bool is_local = false) {
    return PanelManager::CreatePanel(
        path, [this](SceneObject& panel) { opened.emplace_back(panel); }, is_local);
  }
  std::vector<engine::Ref<SceneObject>> opened;
};

TEST_F(Panel, OfThePackageIsThereAtOnce) {
  Open("UIPrefab/UI_Notice", true);
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_EQ(opened[0]->Path(), "UICanvas/GUIRoot/UI_Notice");
  EXPECT_EQ(opened[0]->layer, pelm::kUILayer);
  EXPECT_EQ(opened[0]->Get<Area>()->Size(), Vector2(1334, 750));
  EXPECT_TRUE(opened[0]->Get<pelm::LuaBehaviour>());

  // A template that the package lacks leaves two log lines and no callback, so the count stays at
  // one.
  Open("UIPrefab/UI_Missing", true);
  ExpectLogged("there is no Template");
  ExpectLogged("PanelManager::LoadPrefab::InvalidPrefab, path=UIPrefab/UI_Missing, local=True");
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(Panel, OpensOnceAtATime) {
  auto& bundles = *pelm::AssetBundleModule::GetInst();
  bundles.ReleaseMode = pelm::AssetBundleReleaseMode::IMMEDIATELY;
  bundles.IsGCInThisLoading = true;  // what nobody holds goes at once
  Open("UI_Shop_Panel");
  // Asked for again while the first is still on its way: one callback comes, and the other request
  // ends in the log line below.
  Open("UI_Shop_Panel");
  EXPECT_TRUE(opened.empty());
  Frames(2);
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_TRUE(opened[0]->IsActive());
  ExpectLogged("Shop panel has existed that can NOT create again");

  PanelManager::ClosePanelUI(opened[0].Get());
  EXPECT_FALSE(bundles.GetLoadedAssetBundle("ui_shop_panel.ormun3d"));  // who was refused doesn't hold it, either
  // No frame passes between closing and opening, so the new request meets the old panel while it
  // goes. The old reference must turn false although an object of the same name takes its place.
  Open("UI_Shop_Panel");
  Frames(2);
  EXPECT_EQ(opened.size(), 2u);
  EXPECT_FALSE(opened[0]);

  PanelManager::Clear();
  Frames(1);
  EXPECT_FALSE(opened[1]);
}

TEST_F(Panel, DoesNotComeAfterItsRequestWasGivenUp) {
  // Given up before any frame has passed, so this request must neither call back nor keep the next
  // one for the same panel from coming: one arrival, not two or none.
  PanelManager::GiveUp(Open("UI_Shop_Panel"));
  Open("UI_Shop_Panel");
  Frames(2);
  EXPECT_EQ(opened.size(), 1u);

  PanelManager::ClosePanelUI(opened[0].Get());
  // The old panel was closed only now, so after one frame this request is still waiting. Giving it
  // up in that state must count too, or a second panel would arrive.
  const int request = Open("UI_Shop_Panel");
  Frames(1);
  EXPECT_TRUE(PanelManager::IsComing(request)) << "it waits for the old one to go";
  PanelManager::GiveUp(request);
  Frames(2);
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(Panel, IsntAwaitedIfThereIsNone) {
  // The bundle is unknown, so the request is over by the time its number is returned, and nobody
  // waits in vain.
  EXPECT_FALSE(PanelManager::IsComing(Open("UI_Missing_Panel")));
  ExpectLogged("no this prefab:ui_missing_panel");
}

TEST_F(Panel, IsntTakenForOneOfAnEarlierVisit) {
  pelm::OwnedPanel former("UI_Shop_Panel");
  former.Show();
  // The request of `former` belongs to the visit that ends here, while the one after it asks for
  // the same panel in the new visit. If the two were mixed up, closing `former` would cancel the
  // new request and nothing would arrive.
  engine::The<pelm::Visit>().End();
  Open("UI_Shop_Panel");
  EXPECT_FALSE(former.IsComing());
  former.Close();
  Frames(2);
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(Panel, MayEndItsOwnerAsItComes) {
  Open("UI_Shop_Panel");
  Frames(2);
  PanelManager::ClosePanelUI(opened.front().Get(), true);  // its template stays, so the next one comes at once
  Frames(1);
  auto owner = std::make_unique<pelm::OwnedPanel>("UI_Shop_Panel");
  // The callback destroys the very owner whose Show set it, so whatever calls it can't count on
  // that owner afterwards. The panel goes with its owner, hence nothing is found at the end.
  owner->Show([&](SceneObject&) { owner = nullptr; });
  Frames(1);
  EXPECT_FALSE(owner);
  EXPECT_FALSE(Find("UI_Shop_Panel"));
}

TEST_F(Panel, OfAScriptIsHandedToItsFunction) {
  engine::Table self, given;
  SceneObject* panel = nullptr;
  const engine::Callable func = [&](engine::Table first, SceneObject* second) { given = first, panel = second; };
  // The table given last comes back as the function's first argument and the panel as its second,
  // as a method call in a script would expect.
  PanelManager::CreatePanel("UI_Shop_Panel", func, self);
  Frames(2);
  ASSERT_TRUE(panel);
  EXPECT_EQ(given, self);
  EXPECT_TRUE(panel->Get<engine::Canvas>()->own_order);
}

TEST_F(Panel, StaysInTheMiddleOfVeryWideScreens) {
  // Four children with the same kind of component but different alignments; LEFT is inactive, and
  // is expected to be moved all the same.
  Package("UIPrefab/UI_Wide", R"({"Area": {"anchorMin": [0, 0], "anchorMax": [1, 1]}, "children": [
    {"name": "LEFT", "AutoAdjustAllScreen": {"Align": "LEFT"}, "active": false,
     "Area": {"anchorMin": [0, 0], "anchorMax": [0, 1], "offsetMin": [20, 5], "offsetMax": [120, 7]}},
    {"name": "RIGHT", "AutoAdjustAllScreen": {"Align": "RIGHT"},
     "Area": {"anchorMin": [1, 0], "anchorMax": [1, 1], "offsetMin": [-100, 0], "offsetMax": [0, 0]}},
    {"name": "BOTH", "AutoAdjustAllScreen": {"Align": "LEFT_AND_RIGHT"},
     "Area": {"anchorMin": [0, 0], "anchorMax": [1, 1], "offsetMin": [0, 0], "offsetMax": [0, 0]}},
    {"name": "NONE", "AutoAdjustAllScreen": {},
     "Area": {"anchorMin": [0, 0], "anchorMax": [1, 1], "offsetMin": [0, 0], "offsetMax": [0, 0]}}]})");
  // The panel gets no wider than twice its height of 750, which is 1500. At 2340x1080 the canvas
  // is 750 * 2340 / 1080 = 1625 wide, so (1625 - 1500) / 2 = 62.5 stays free on each side; at
  // 2400x1080 it is 83.333.
  struct {
    int width, height;
    float inset;
  } rows[] = {{2160, 1080, 0}, {2340, 1080, 62.5f}, {2400, 1080, 83.333f}};
  for (const auto& row : rows) {
    engine::The<engine::Screen>().Resize(row.width, row.height);
    Open("UIPrefab/UI_Wide", true);
    SceneObject& panel = *opened.back();
    const auto at = [&](const char* part) { return panel.Find(part)->Get<Area>(); };
    EXPECT_NEAR(panel.Get<Area>()->Width(), 1500, 0.01f) << row.width;
    // Both x offsets move outwards by the inset, so the part reaches the screen's edge and keeps
    // its width: with 62.5 they go from 20 and 120 to -42.5 and 57.5. The y offsets stay.
    EXPECT_NEAR(at("LEFT")->OffsetMin().x, 20 - row.inset, 0.01f);
    EXPECT_NEAR(at("LEFT")->OffsetMax().x, 120 - row.inset, 0.01f);
    EXPECT_NEAR(at("LEFT")->OffsetMax().y, 7, 0.01f);
    EXPECT_NEAR(at("RIGHT")->OffsetMax().x, row.inset, 0.01f);
    // Grows on both sides and so fills the canvas again: 1500 + 2 * 62.5 = 1625.
    EXPECT_NEAR(at("BOTH")->Width(), 1500 + 2 * row.inset, 0.01f);
    EXPECT_NEAR(at("NONE")->Width(), 1500, 0.01f);
    // This shape is narrower than 2:1, so the inset vanishes and the offsets must return to those
    // of the template instead of adding up.
    engine::The<engine::Screen>().Resize(1334, 750);  // the player drags the window
    EXPECT_NEAR(panel.Get<Area>()->OffsetMin().x, 0, 0.01f);
    EXPECT_NEAR(at("LEFT")->OffsetMin().x, 20, 0.01f);
    PanelManager::ClosePanelUI(&panel);
    Frames(1);
  }
}

}  // namespace
