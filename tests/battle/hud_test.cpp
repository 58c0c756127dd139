/*
 * Drives the battle HUD, the hand cards and the tutorial overlay through simulated frames and a
 * simulated finger, and checks what a player would see. The shared fixture fixes the screen at
 * 1000 by 500, so a box at {0, 0} on the canvas has its middle at {500, 250}, and the finger's
 * coordinates follow from that. Many checks are made while the finger is still down, since a card
 * or target may vanish halfway through a gesture. The tutorial tests add an overlay, copied from a
 * JSON template, on top of the same canvas.
 */
#include <gmock/gmock.h>

#include "battle/cards/click_hand_card.h"
#include "battle/cards/drag_hand_card.h"
#include "battle/effects/effect_player.h"
#include "battle/effects/material_tool.h"
#include "battle/hud/battle_count_down.h"
#include "battle/hud/battle_text_pool_ctrl.h"
#include "battle/hud/hp_bar_follow_3d_game_object.h"
#include "battle/hud/text_hp_value_ctrl.h"
#include "battle/tutorial/tutorial_helper.h"
#include "battle/tutorial/tutorial_nav.h"
#include "engine/render/screen.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/type/convert.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/raw_image.h"
#include "tests/battle/battle.h"
#include "tests/support/finger.h"

namespace {

using engine::Area;
using engine::Near;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

// The members are initialised before the constructor's body runs, so the canvas already exists
// when the screen gets its size, and a frame passes before a test places its boxes.
class BattleHud : public tests::Battle {
 protected:
  BattleHud() {
    The<engine::Screen>().Resize(1000, 500);
    Frames();
  }

  // The place counts from the middle of the parent: {300, 0} on the canvas has its middle at {800,
  // 250} on the screen. A box made later under the same parent lies above the earlier ones.
  Area& Box(const std::string& name, Vector2 place, Vector2 size, SceneObject* parent) {
    Area& area = Area::On(Make(name, parent));
    area.object().Add<engine::RawImage>();
    area.SetAnchoredPosition(place);
    area.SetSizeDelta(size);
    return area;
  }
  SceneObject& canvas = Make("Canvas").Add<engine::Canvas>().object();
  tests::Finger finger;
};

TEST_F(BattleHud, NumbersPopUpOverFighters) {
  auto& texts = Make("Texts").Add<pelm::TextHPValueCtrl>();
  SceneObject& original = Make("Number");
  auto& number = original.Add<pelm::BattleTextPoolCtrl>();
  auto& words = original.Add<engine::Text>();
  number.textComponent = words;
  original.SetActive(false);
  // The three kinds of text share one original. Originals and offset are set before
  // SetPoolItemData, so that the pools are built from them.
  texts.m_kTextDamage = texts.m_kTextSkillDescribe = texts.m_kTextBuffHarmful = engine::Ref(original);
  texts.m_damageOffset = {0, 1, 0};
  texts.SetPoolItemData();

  pelm::OrmunBattleEngine::Pause(true);  // which doesn't hold them
  for (int i = 0; i < 3; ++i) texts.DisplayTextDamage(-250, fighter.object());
  texts.DisplayTextDamage(1, enemy.object());
  texts.DisplayTexSkillDescribe("Anchor!", enemy.object());
  // Looks just below the controller's own object, so a text that hangs below a fighter isn't
  // counted here.
  const auto heights = [&] {
    std::vector<float> heights;
    for (auto* text : texts.object().AllBelow<pelm::BattleTextPoolCtrl>())
      heights.push_back(text->object().Position().y);
    return heights;
  };
  // Texts over one fighter are stacked by m_damageOffset while the earlier ones still show: 0, 1,
  // 2. The enemy's number starts at 0 again. "Anchor!" is missing because it hangs below the enemy
  // itself.
  EXPECT_THAT(heights(), testing::UnorderedElementsAre(0, 1, 2, 0));
  EXPECT_EQ(enemy.object().GetBelow<engine::Text>()->GetText(), "Anchor!");
  texts.DisplayTexBuffHarmful(1, enemy.object());
  EXPECT_EQ(heights().size(), 5u);
  // Long enough for the texts to run out. The skill text must also leave the enemy, or it would
  // stay attached to a fighter after its time.
  Seconds(1.1f);
  EXPECT_TRUE(heights().empty());
  EXPECT_FALSE(enemy.object().GetBelow<engine::Text>(true));
  pelm::OrmunBattleEngine::Pause(false);

  // The pool is looked up by name in a module that outlives the controller, so it has to go when
  // the controller does.
  texts.object().DestroyNow();
  Frames();
  EXPECT_FALSE(pelm::Module<pelm::PoolModule>().CheckPoolExist("Text_Damage"));
}

TEST_F(BattleHud, BarsFaceTheCameraAndStayReadable) {
  // The bar is a child of the fighter and would grow with it. It must divide the parent's scale
  // out of its own: 0.006 times 2.
  fighter.object().SetLocalScale({2, 2, 2});
  auto& bar = Make("Bar", &fighter.object()).Add<pelm::HpBarFollow3DGameObject>();
  bar.SetTransformOffset({0, 2, 0});
  fighter.object().SetPosition(camera.object().Position() + Vector3(0, -2, 32));
  Frames();
  EXPECT_TRUE(Near(bar.object().LocalScale().x, 0.006f));  // 0.012 in the world
  EXPECT_TRUE(Near(bar.object().Rotation(), camera.object().Rotation()));

  auto& clock = Make("Clock").Add<engine::Text>();
  auto& count = clock.object().Add<pelm::BattleCountDown>();
  count.SetStartTime(2);
  std::vector<std::string> shown;
  // Fifty steps of 0.1 are 5 seconds, well past the 2 it counts, so a clock that ran on below zero
  // would add further entries. Repeated texts are written down once.
  for (int i = 0; i < 50; ++i) {
    Frames(1, 0.1f);
    if (shown.empty() || shown.back() != clock.GetText()) shown.push_back(clock.GetText());
  }
  EXPECT_THAT(shown, ElementsAre("2", "1", "0"));
}

TEST_F(BattleHud, MaterialsComeAndGo) {
  const auto skin = std::make_shared<engine::Material>("Skin"), ice = std::make_shared<engine::Material>("Ice");
  auto& body = fighter.object().Find("Body")->Add<engine::SkinnedMeshRenderer>();
  body.SetSharedMaterials({skin});
  // The renderer sits on the child "Body" while the fighter is passed, so the tool has to search
  // below it. Adding the same material twice gives two entries, and a single removal takes out
  // both.
  for (int i = 0; i < 2; ++i) pelm::MaterialTool::AddMaterial(&fighter.object(), ice);
  EXPECT_THAT(body.SharedMaterials(), ElementsAre(skin, ice, ice));
  pelm::MaterialTool::RemoveMaterial(&fighter.object(), ice);
  EXPECT_THAT(body.SharedMaterials(), ElementsAre(skin));
  auto& holder = body.object().Add<pelm::MaterialHolder>();
  holder.Render = body;
  holder.Mats = {skin, ice};
  // With two materials, index 1 picks the ice. Indexes 2 and -1 lie outside the list and must
  // leave that choice as it is.
  for (int index : {1, 2, -1}) holder.SetRenderMat(index);
  EXPECT_EQ(body.SharedMaterial(), ice);
}

TEST_F(BattleHud, AnIconFliesToItsPlace) {
  SceneObject &icon = Make("Icon"), &way = Make("Way"), &goal = Make("Goal"), &flash = Make("Flash");
  // The icon is kept inactive until its references are set, because becoming active is what
  // switches the highlight off. With flash set later, it would still be showing.
  icon.SetActive(false);
  icon.AddChild("Image_Icon");
  auto& player = icon.Add<pelm::EffectPlayer>();
  way.SetPosition({0, 10, 0});
  goal.SetPosition({10, 10, 0});
  player.intervalTrans = way;
  player.toTrans = goal;
  player.highlightEffect = flash;
  icon.SetActive(true);
  EXPECT_FALSE(flash.IsActive());
  // The last three numbers are the flight, the wait before it and the glow after it. At 0.4 s the
  // icon still waits, at 1.65 s it has arrived (0.5 + 1) and glows, and at 2.15 s the glow is over
  // (1.8).
  player.PlayEffect(0, 0, 0, 1, 0.5f, 0.3f);
  Seconds(0.4f);
  EXPECT_EQ(icon.Position(), engine::kZero);
  Seconds(1.25f);
  EXPECT_EQ(icon.Position(), goal.Position());
  EXPECT_TRUE(flash.IsActive());
  Seconds(0.5f);
  EXPECT_FALSE(icon.IsActiveSelf() || flash.IsActive());
  EXPECT_EQ(icon.Position(), engine::kZero);

  // Without a wait, half a second is the middle of the flight. The next run must begin at the
  // start and not where this one was cut off.
  player.PlayEffect(0, 0, 0, 1, 0, 0.3f);
  Seconds(0.5f);
  icon.SetActive(false);  // on its way
  player.PlayEffect(0, 0, 0, 1, 0.5f, 0.3f);
  Seconds(0.4f);
  EXPECT_EQ(icon.Position(), engine::kZero);
  // Starts anew while the previous run is still waiting. A second later the icon is halfway, and
  // hiding it must put it back at once, without another run or frame.
  player.PlayEffect(0, 0, 0, 1, 0.5f, 0.3f);
  Seconds(1);
  icon.SetActive(false);  // on its way
  EXPECT_EQ(icon.Position(), engine::kZero);
}

TEST_F(BattleHud, ACardLeavesTheHandWhereItMay) {
  // The row is 300 high in a list of 100, so the content can move 200 in total, from -100 to 100
  // around its middle. The limits checked further down come from this.
  auto& list = Box("List", {0, 0}, {400, 100}, &canvas).object().Add<engine::ScrollView>();
  SceneObject& row = Box("Row", {0, 0}, {400, 300}, &list.object()).object();
  list.content = Area::Of(row);
  auto& card = Box("Card", {0, 0}, {60, 60}, &Make("Cell", &row)).object().Add<pelm::DragHandCard>();
  auto& place = Box("Place", {300, 0}, {100, 100}, &canvas).object().Add<pelm::DropHandCard>();
  // With these two flags a vertical drag belongs to the list and a sideways one takes the card.
  // DragParam is the number that the begin and drop callbacks receive.
  card.hasScroll = true;
  card.isDragY = false;
  card.DragParam = 7;
  card.SetParent(&canvas);
  std::vector<std::string> told;
  card.DragBeginFun = [&](int number, int, engine::Ref<SceneObject>) { told.push_back("begin" + std::to_string(number)); };
  card.DragEndFun = [&](int, int) { told.push_back("end"); };
  place.GetDropFun = [&](int number, int) { told.push_back("drop" + std::to_string(number)); };
  Frames();

  finger.Drag({500, 250}, {500, 290});  // up: the list moves
  EXPECT_THAT(told, ElementsAre());
  EXPECT_GT(row.LocalPosition().y, 10);
  // Lets the list come to rest before it is put back, or its remaining motion would carry the card
  // away from the finger's next press.
  Frames(60);
  list.content->SetAnchoredPosition({0, 0});
  finger.Drag({500, 250}, {800, 250});
  Frames();
  // The drop is told before the end, so a listener to the end can rely on the drop having been
  // handled. Exchanging the list also empties it.
  EXPECT_THAT(std::exchange(told, {}), ElementsAre("begin7", "drop7", "end"));
  EXPECT_FALSE(card.m_DraggingIcon);

  // The card rides with the row to 250 + 150 = 400, which is where the finger presses. Taking the
  // card sideways must not hold the list, which returns to its limit of 100 meanwhile.
  list.content->SetAnchoredPosition({0, 150});  // beyond its end
  finger.Press({500, 400});
  finger.Move({600, 400});
  finger.Move({630, 400});
  Frames(60);
  EXPECT_NEAR(list.content->AnchoredPosition().y, 100, 1);
  finger.Move({650, 250});
  ASSERT_TRUE(card.m_DraggingIcon);
  EXPECT_NEAR(card.m_DraggingIcon->Position().x, 650, 1);
  // The finger is still down here, so the dragged copy must be removed by the card's being hidden
  // and can't wait for the release.
  card.object().SetActive(false);  // the hand closes
  Frames();
  EXPECT_FALSE(card.m_DraggingIcon);
  finger.Release();

  card.object().SetActive(true);
  list.content->SetAnchoredPosition({0, 0});
  // An upward drag on the card is handed on to the list. When the card is hidden in the middle of
  // it, the card must let go of the list too, or the content would hang beyond 100 until the
  // finger lifts.
  finger.Press({500, 250});
  for (float y : {290.0f, 600.0f}) finger.Move({500, y});  // moves the list beyond its end
  EXPECT_GT(list.content->AnchoredPosition().y, 110);
  card.object().SetActive(false);
  Frames(60);
  EXPECT_NEAR(list.content->AnchoredPosition().y, 100, 1) << "nobody holds the list any more";
  finger.Release();

  card.object().SetActive(true);
  list.content->SetAnchoredPosition({0, 0});
  // Now the card itself is dragged instead of a copy, so hiding it must put it back in its place
  // and not destroy it.
  card.isSelf = true;
  for (int i = 0; i < 2; ++i) {  // the hand closes again, and the card can still be taken after that
    const Vector3 place = card.object().Position();
    finger.Press(Vector2(place));
    finger.Move(Vector2(place) + Vector2(30, 0));
    finger.Move(Vector2(place) + Vector2(60, 0));
    EXPECT_EQ(card.m_DraggingIcon, &card.object());
    card.object().SetActive(false);
    finger.Release();
    card.object().SetActive(true);
    Frames();
    EXPECT_EQ(card.object().Position(), place);
  }

  card.isSelf = false;
  const auto start = Vector2(card.object().Position());
  finger.Press(start);
  for (float way : {30.0f, 60.0f}) finger.Move(start + Vector2(way, 0));
  // A reference that turns false once the object is destroyed, which a plain pointer wouldn't do.
  // The copy isn't part of the card's own object, so the card has to take it along.
  const engine::Ref<SceneObject> copy = card.m_DraggingIcon;
  ASSERT_TRUE(copy);
  card.object().DestroyNow();
  Frames();
  EXPECT_FALSE(copy) << "the hand is dealt anew";

  SceneObject& cell = Make("Cell", &row);
  const engine::Ref<SceneObject> last = Box("Last", {0, 0}, {60, 60}, &cell).object();
  auto& taken = last->Add<pelm::DragHandCard>();
  taken.isSelf = true;
  taken.SetParent(&canvas);
  // Ends the press left over from the destroyed card, so that the next one starts a new gesture.
  finger.Release();
  finger.Press(Vector2(last->Position()));
  finger.Move(Vector2(last->Position()) + Vector2(30, 0));
  finger.Move(Vector2(last->Position()) + Vector2(30, 0));
  ASSERT_EQ(last->Parent(), &canvas);
  // The dragged card hangs below the canvas at this point, so it survives its cell. When it is
  // then hidden there is no parent to return to, and it must be destroyed rather than left on the
  // canvas.
  cell.DestroyNow();
  last->SetActive(false);
  Frames();
  EXPECT_FALSE(last) << "it has no place to go back to";
}

// Both boxes cover {500, 250} and the card, made later, lies on top. It passes the click on to the
// button and reports its own afterwards, so the button comes first in the list.
TEST_F(BattleHud, AClickOnACardReachesWhatLiesBelow) {
  auto& button = Box("Button", {0, 0}, {100, 100}, &canvas).object().Add<engine::Button>();
  auto& card = Box("Card", {0, 0}, {60, 60}, &canvas).object().Add<pelm::ClickHandCard>();
  std::vector<std::string> told;
  button.on_click.Add([&] { told.push_back("button"); });
  card.OnPointerClickFun = [&](int, int) { told.push_back("card"); };
  finger.Tap({500, 250});
  EXPECT_EQ(told.back(), "card");
  EXPECT_EQ(told.front(), "button");
}

class Tutorial : public BattleHud {
 protected:
  Tutorial() {
    panel.SetAnchors({0, 0}, {1, 1});
    panel.SetSizeDelta({0, 0});
    // The file must be in place before Load asks for it. The helper's fields name children of the
    // template, so those names have to match.
    files["tutorial.template.json"] = R"({"name": "Tutorial", "Area": {"anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0]},
      "TutorialHelper": {"m_transProxy": "Hole", "m_hollowMask": "Mask", "m_arrowParent": "Arrow", "m_forward": "Mask"},
      "children": [{"name": "Mask", "Area": {"anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0]}, "HollowOutMask": {}, "EventForward": {}},
                   {"name": "Hole", "Area": {}}, {"name": "Arrow", "Area": {}}]})";
    original = The<engine::Resources>().Load<engine::Template>("tutorial");
    // The copy joins the canvas after the panel, which was made with the members, so the overlay
    // lies above the panel and gets the taps first.
    helper = original->Copy(&canvas).Get<pelm::TutorialHelper>();
    hole = Area::Of(*helper->object().Find("Hole"));
  }
  engine::Rect Hole() { return hole->OnScreen(nullptr); }
  Vector2 Arrow() { return Vector2(helper->object().Find("Arrow")->Position()); }

  Area& panel = Area::On(Make("Panel", &canvas));
  std::shared_ptr<engine::Template> original;
  pelm::TutorialHelper* helper = nullptr;
  Area* hole = nullptr;
};

TEST_F(Tutorial, TheHoleLiesOverItsTarget) {
  Area& button = Box("Ok", {100, 50}, {200, 100}, &panel.object());
  int clicks = 0;
  button.object().Add<engine::Button>().on_click.Add([&] { ++clicks; });
  // These tests pass true where the target moves or grows afterwards, and false where it is looked
  // at just once.
  helper->SetTarget(&button.object(), true);
  helper->ArrowFollow(pelm::ElementSide::RightBottom);
  // The button's middle is at {600, 300}, and half its size takes the lower left corner to {500,
  // 250}. The arrow stands 35 and 25 beyond the right and bottom edges: 100 + 35 and 50 + 25.
  EXPECT_EQ(Hole(), (engine::Rect{500, 250, 200, 100}));
  EXPECT_EQ(Arrow(), Vector2(600 + 135, 300 - 75));
  button.SetAnchoredPosition({-100, 50});
  Frames(2);
  EXPECT_EQ(Hole().x, 300);

  finger.Tap({500 - 300, 250});
  EXPECT_EQ(clicks, 0);  // the overlay has it
  finger.Tap({400, 300});
  EXPECT_EQ(clicks, 1);
  // The middle of the screen moves to {400, 300}, so the button's middle is at x 300 and its left
  // edge at 200.
  The<engine::Screen>().Resize(800, 600);
  Frames(2);
  EXPECT_EQ(Hole().x, 200);

  // On another canvas, and in the scene.
  Area& other = Box("Other", {0, 0}, {50, 50}, &Make("Above").Add<engine::Canvas>().object());
  helper->SetTarget(&other.object(), false);
  EXPECT_EQ(Hole(), (engine::Rect{375, 275, 50, 50}));
  // Has no canvas above it, so its size of 2 by 1 is in world units and the hole has to be found
  // through the camera. The middle must be at half of 800, and the width twice the height.
  Area& sign = Area::On(Make("Sign"));
  sign.SetSizeDelta({2, 1});
  sign.object().SetPosition(camera.object().Position() + Vector3(0, 0, 10));
  helper->SetTarget(&sign.object(), false);
  EXPECT_NEAR(Hole().Center().x, 400, 1);
  EXPECT_NEAR(Hole().width, 2 * Hole().height, 1);
}

TEST_F(Tutorial, TheHoleGrowsWithItsTargetAlsoIfItWasSetUpBeforeItIsSeen) {
  Area& button = Box("Ok", {0, 0}, {200, 100}, &panel.object());
  // The target is set while the helper is inactive, so following it must begin once the helper is
  // shown. The hole gets 1.1 s to reach the new width.
  helper->object().SetActive(false);
  helper->SetTarget(&button.object(), true);
  helper->object().SetActive(true);
  button.SetSizeDelta({300, 100});
  Seconds(1.1f);
  EXPECT_EQ(Hole().width, 300);
}

TEST_F(Tutorial, WaitsForWhatIsToCome) {
  std::vector<std::string> found;
  helper->FindAction = [&](engine::Ref<SceneObject> object) { found.push_back(object ? object->name : "none"); };
  // The third argument limits the search: after 0.5 s the callback gets an empty reference.
  helper->FindGameObject("Ship", 0, 0.5f, false);
  Seconds(1);
  EXPECT_THAT(found, ElementsAre("none"));
  // A limit of 0 means none, so a second without a ship reports nothing. The 0.2 delays the
  // answer: it is missing 0.1 s after the ship appears and there at 0.3 s.
  helper->FindGameObject("Ship", 0.2f, 0, false);
  Seconds(1);
  Make("Ship");
  Seconds(0.1f);
  EXPECT_EQ(found.size(), 1u);
  Seconds(0.2f);
  EXPECT_THAT(found, ElementsAre("none", "Ship"));

  int events = 0, touches = 0;
  auto& button = Box("Ok", {0, 0}, {20, 20}, &panel.object()).object().Add<engine::Button>();
  button.on_click.Add([&] { ++events; });
  helper->EventAction = [&] { events += 10; };
  helper->AnyClickAction = [&] { ++touches; };
  // The taps at {50, 50} are far from the button at {500, 250}, so a click can reach it just by
  // being forwarded. Two taps give 12: the button twice, EventAction once with its 10.
  // AnyClickAction hears both.
  helper->ForwardEvent(&button.object());
  for (int i = 0; i < 2; ++i) {
    finger.Tap({50, 50});
    Seconds(0.5f);
  }
  EXPECT_EQ(events, 12);
  EXPECT_EQ(touches, 2);

  // Forwarding is set up again before the helper goes. The result is 13 and not 23, because the
  // button still gets the click but the helper's EventAction is no longer called.
  helper->ForwardEvent(&button.object());
  helper->DestroyNow();  // the overlay still passes clicks on
  finger.Tap({50, 50});
  EXPECT_EQ(events, 13);
}

}  // namespace
