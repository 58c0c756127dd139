/*
 * Checks which objects hear of presses, drags, drops, hovering and typing, and in which order.
 * Tiles tells the engine's Pointers which Tile rectangles lie under a pixel; Pointers then calls
 * the handlers, which note the object's name and the event in the global list calls. TakeCalls
 * returns and empties that list, so a test also uses it to throw away what it doesn't want to
 * compare. Finger and Input supply the touches.
 */
#include "engine/input/pointers.h"

#include <ranges>

#include "engine/input/event_system.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_2d.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "tests/engine/input/calls.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::PointerEvent;
using engine::Rect;
using engine::Ref;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using tests::Finger;

/// A rectangle of the screen. What was made later is in front.
struct Tile : engine::Component {
  Rect rect;
};

class Tiles : public engine::Raycaster {
 public:
  // Registers itself, so having one as a member is enough to make tiles clickable.
  Tiles() { The<engine::Pointers>().Add(*this); }
  void FindHits(Vector2 pixel, std::vector<engine::PointerHit>& hits) override {
    std::vector<Tile*> tiles = The<engine::Scenes>().FindAll<Tile>();
    // Hits are listed from front to back. A child is made after its parent and so lies in front of
    // it.
    for (Tile* tile : std::views::reverse(tiles)) {
      if (tile->rect.Contains(pixel)) hits.push_back({.object = tile->object()});
    }
  }
};

// Turns a component into a recorder for the handler interfaces it is given. Deriving from an
// interface is what makes the component a candidate for that event, so each class below lists just
// those it is to hear.
template <class... Handlers>
class Listens : public engine::Component, public Handlers... {
 public:
  std::function<void(const std::string&)> on_call;

 protected:
  void Note(const std::string& event) {
    // Noted before on_call runs, since that may destroy the object or throw, and the event is to
    // be on record all the same.
    calls.push_back(object().name + " " + event);
    if (on_call) on_call(event);
  }
};

class Button : public Listens<engine::PointerDownHandler, engine::PointerUpHandler, engine::PointerClickHandler> {
  void OnPointerDown(PointerEvent&) override { Note("down"); }
  void OnPointerUp(PointerEvent&) override { Note("up"); }
  void OnPointerClick(PointerEvent&) override { Note("click"); }
};

class Card : public Listens<engine::BeginDragHandler, engine::DragHandler, engine::EndDragHandler> {
  void OnBeginDrag(PointerEvent&) override { Note("begin drag"); }
  void OnDrag(PointerEvent& event) override { Note("drag " + std::to_string(int(event.delta.x))); }
  void OnEndDrag(PointerEvent&) override { Note("end drag"); }
};

/// Wants to be dragged up or down only.
class Column : public Card {
  // A way of (0, 40) is wanted, (40, 5) is not, and an exact diagonal isn't either.
  bool WantsDrag(Vector2 way) const override { return std::abs(way.y) > std::abs(way.x); }
};

class Loser : public Listens<engine::PointerLostHandler> {
  void OnPointerLost(PointerEvent&) override { Note("lost"); }
};

class Slot : public Listens<engine::DropHandler> {
  // Reads the dragged object's name, so the drop has to come while the drag still stands.
  void OnDrop(PointerEvent& event) override { Note("drop of " + event.dragged->name); }
};

class Watcher : public Listens<engine::PointerEnterHandler, engine::PointerExitHandler> {
  void OnPointerEnter(PointerEvent&) override { Note("enter"); }
  void OnPointerExit(PointerEvent&) override { Note("exit"); }
};

class Field : public Listens<engine::SelectHandler, engine::TypingHandler> {
  void OnSelect(bool selected) override { Note(selected ? "selected" : "deselected"); }
  void OnType(std::string_view text) override { Note("text " + std::string(text)); }
  void OnEditKey(engine::EditKey) override { Note("edit"); }
};

class Link : public Listens<engine::SelectHandler, engine::SubmitHandler> {
  // Can be selected but doesn't note it, so that the submit stands alone in the list.
  void OnSelect(bool) override {}
  void OnSubmit() override { Note("submit"); }
};

class Pointers : public tests::World {
 protected:
  // The rectangle is in pixels of the screen and doesn't depend on the parent, which matters for
  // passing events upwards and for switching off.
  SceneObject& MakeTile(std::string name, Rect rect, SceneObject* parent = nullptr) {
    SceneObject& object = Make(std::move(name), parent);
    object.Add<Tile>().rect = rect;
    return object;
  }

  Tiles tiles_;
  Finger finger_;
};

const Rect kLeft{0, 0, 100, 100}, kRight{100, 0, 100, 100};

TEST_F(Pointers, PressTheFrontmostHandlerAndClickWhereTheyCameDown) {
  MakeTile("behind", kLeft).Add<Button>();
  SceneObject& front = MakeTile("front", kLeft);
  front.Add<Button>();
  MakeTile("label", kLeft, &front);  // handles nothing, so its parent does

  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"front down", "front up", "front click"}));

  // Released over another place than it was pressed: the button hears the release but no click.
  finger_.Drag({50, 50}, {150, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"front down", "front up"}));

  front.Get<Button>()->SetEnabled(false);
  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(), Calls{});  // it is still in the way
  // The label, the front and the one behind are all found, though a press goes no further than the
  // frontmost and its parents.
  EXPECT_EQ(The<engine::Pointers>().Under({50, 50}).size(), 3u);
}

TEST_F(Pointers, DropBeforeTheDragEnds) {
  MakeTile("slot", kRight).Add<Slot>();
  SceneObject& card = MakeTile("card", kLeft);
  card.Add<Card>();
  card.Add<Button>();

  finger_.Press({50, 50});
  finger_.Move({55, 50});  // not far enough
  EXPECT_EQ(TakeCalls(), (Calls{"card down"}));
  // 60 pixels from the press. The first 10 are spent on recognising the drag, so the card hears of
  // 50; the next move counts in full, 120 - 110 = 10.
  finger_.Move({110, 50});
  finger_.Move({120, 50});
  finger_.Release();
  EXPECT_EQ(TakeCalls(), (Calls{"card begin drag", "card drag 50", "card drag 10", "card up", "slot drop of card",
                                "card end drag"}));
}

TEST_F(Pointers, DragAListByOneOfItsButtons) {
  SceneObject& list = MakeTile("list", {0, 0, 300, 100});
  list.Add<Card>();
  MakeTile("button", kLeft, &list).Add<Button>();
  // The button has no drag handler, so its parent takes the drag, and the button is released as
  // soon as that begins. The finger goes by way of the middle: 15 - 10 = 5 first, then 15.
  finger_.Drag({50, 50}, {80, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"button down", "list begin drag", "button up", "list drag 5", "list drag 15",
                                "list end drag"}));  // released over the button, yet no click
}

TEST_F(Pointers, DragWhatWantsToGoThatWay) {
  SceneObject& pages = MakeTile("pages", {0, 0, 300, 300});
  pages.Add<Card>();
  SceneObject& list = MakeTile("list", {0, 0, 300, 300}, &pages);
  list.Add<Column>();
  MakeTile("note", kLeft, &list);
  // Straight down suits the list, the nearest parent of the note that handles drags.
  finger_.Drag({50, 50}, {50, 90});
  EXPECT_EQ(TakeCalls().front(), "list begin drag");
  // 40 across and 5 down is not what the list wants, so the drag goes on to the pages.
  finger_.Drag({50, 50}, {90, 55});
  EXPECT_EQ(TakeCalls().front(), "pages begin drag");
  // With the pages out of the running no one wants this way, and the nearest handler gets the drag
  // after all.
  pages.Get<Card>()->SetEnabled(false);
  finger_.Drag({50, 50}, {90, 55});
  EXPECT_EQ(TakeCalls().front(), "list begin drag") << "nobody else does";
}

TEST_F(Pointers, AWholeSwipeFitsIntoOneFrame) {
  MakeTile("card", kLeft).Add<Card>();
  auto& input = The<engine::Input>();
  input.Press(0, {10, 50});
  input.Move(0, {40, 50});
  input.Move(0, {80, 50});
  input.Lift(0);
  Frames(2);
  // The press takes the first frame, both moves and the lift the second. The moves are told as
  // one, 80 - 10 = 70 less the 10 that start a drag.
  EXPECT_EQ(TakeCalls(), (Calls{"card begin drag", "card drag 60", "card end drag"}));
}

TEST_F(Pointers, TellWhatIsSwitchedOffUnderThem) {
  SceneObject& panel = MakeTile("panel", kLeft);
  SceneObject& card = MakeTile("card", kLeft, &panel);
  card.Add<Card>();
  card.Add<Button>();
  card.Add<Watcher>();
  card.Add<Loser>();
  // Once with a mere press and once with a drag under way: either ends in a single "lost", with no
  // release, end of drag or exit.
  for (bool is_dragged : {false, true}) {
    finger_.Press({50, 50});
    if (is_dragged) finger_.Move({70, 50});
    TakeCalls();
    panel.SetActive(false);
    Frames(2);
    EXPECT_EQ(TakeCalls(), (Calls{"card lost"}));
    // The finger is still down, but the old press is forgotten: the card hears the finger come and
    // go, and nothing of a release, click or drag.
    panel.SetActive(true);
    finger_.Move({90, 50});
    finger_.Release();
    EXPECT_EQ(TakeCalls(), (Calls{"card enter", "card exit"})) << "it has nothing to do with that press";
  }

  // Stays in place for the rest of the test, so later clicks switch the panel off too.
  card.Get<Button>()->on_call = [&](const std::string& event) {
    if (event == "click") panel.SetActive(false);
  };
  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"card enter", "card down", "card up", "card click", "card lost"}));
  panel.SetActive(true);
  finger_.Press({50, 50});
  // No frame runs in between, so the press survives and still makes a click. The "lost" after it
  // comes from on_call, which switches the panel off at that click.
  panel.SetActive(false);  // a list takes its items back and lends them again
  panel.SetActive(true);
  TakeCalls();
  finger_.Release();
  EXPECT_EQ(TakeCalls(), (Calls{"card up", "card click", "card lost"}));

  panel.SetActive(true);
  finger_.Press({50, 50});
  TakeCalls();
  // The object stays active and its other handlers go on, yet this component is still told that it
  // lost the press.
  card.Get<Loser>()->SetEnabled(false);
  finger_.Release();
  EXPECT_EQ(TakeCalls().front(), "card lost") << "it alone was switched off";
}

TEST_F(Pointers, EnterAndLeaveObjectsWithAllThatIsAboveThem) {
  SceneObject& panel = MakeTile("panel", {0, 0, 200, 100});
  panel.Add<Watcher>();
  MakeTile("left", kLeft, &panel).Add<Watcher>();
  Finger mouse = Finger::Mouse();
  mouse.Move({50, 50});
  mouse.Move({150, 50});
  mouse.Tap({150, 50});
  // The inner object is told first. Going from 50 to 150 leaves the left part but not the panel,
  // and the tap adds nothing, since no one here handles presses.
  EXPECT_EQ(TakeCalls(), (Calls{"left enter", "panel enter", "left exit"}));
  mouse.Move({250, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"panel exit"}));
  finger_.Tap({150, 50});  // a finger comes and goes
  EXPECT_EQ(TakeCalls(), (Calls{"panel enter", "panel exit"}));

  mouse.Move({50, 50});
  TakeCalls();
  // An empty rectangle contains no pixel. The mouse doesn't move, so the next frame has to notice
  // by itself that the panel is gone from under it, and has to skip the destroyed child.
  panel.Get<Tile>()->rect = {};
  panel.Find("left")->DestroyNow();
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"panel exit"}));
}

TEST_F(Pointers, SurviveObjectsThatGoWhileTheyAreHeld) {
  SceneObject& card = MakeTile("card", kLeft);
  card.Add<Card>().on_call = [&](const std::string& event) {
    // Goes away in the middle of its own event: no drag, release, drop or end of drag may follow.
    if (event == "begin drag") card.DestroyNow();
  };
  card.Add<Button>();
  MakeTile("slot", kRight).Add<Slot>();
  finger_.Press({50, 50});
  finger_.Move({80, 50});
  finger_.Release();
  EXPECT_EQ(TakeCalls(), (Calls{"card down", "card begin drag"}));

  SceneObject& button = MakeTile("button", kLeft);
  button.Add<Button>().on_call = [&](const std::string& event) {
    // Switched off between release and click, so the click is left out.
    if (event == "up") button.SetActive(false);
  };
  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"button down", "button up"}));
}

TEST_F(Pointers, FindWhatCamerasShowBehindTheInterface) {
  SceneObject& eye = Make("eye");
  eye.Add<engine::Camera>();
  SceneObject& near = Make("near");
  SceneObject& far = Make("far");
  // Both lie straight ahead of the camera, at depths of 5 and 9, one with a flat collider and one
  // with a solid one, and are sorted together by distance.
  near.SetPosition({0, 0, 5});
  far.SetPosition({0, 0, 9});
  far.Add<engine::BoxCollider>();
  near.Add<engine::Collider2D>();
  near.Add<Button>();
  Vector2 middle = The<engine::Screen>().Size() / 2.0f;
  SceneObject& tile = MakeTile("tile", {middle.x - 10, middle.y - 10, 20, 20});

  std::vector<std::string> names;
  for (const auto& hit : The<engine::Pointers>().Under(middle)) names.push_back(hit.object->name);
  // The tile comes before whatever a camera shows. It alone counts as interface, so without it the
  // same pixel is over none, although the colliders are still hit.
  EXPECT_EQ(names, (Calls{"tile", "near", "far"}));
  EXPECT_TRUE(The<engine::Pointers>().IsOverInterface(middle));
  tile.SetActive(false);
  EXPECT_FALSE(The<engine::Pointers>().IsOverInterface(middle));
  finger_.Tap(middle);
  EXPECT_EQ(TakeCalls(), (Calls{"near down", "near up", "near click"}));
}

TEST_F(Pointers, EndWhatIsUnderWayWhenSwitchedOff) {
  SceneObject& button = MakeTile("button", kLeft);
  button.Add<Watcher>();
  button.Add<Button>();
  button.Add<Card>();
  button.Add<Loser>();
  finger_.Press({50, 50});
  finger_.Move({70, 50});
  TakeCalls();
  SceneObject& system = Make("EventSystem");
  // Switching the component off in the middle of a drag ends hovering and the press in the next
  // frame. The later release and tap then reach nobody.
  system.Add<engine::EventSystem>().SetEnabled(false);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"button exit", "button lost"}));
  finger_.Release();
  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(), Calls{});
  // A disabled event system blocks the pointers, but having none doesn't, so they work again.
  system.DestroyNow();
  finger_.Press({50, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"button enter", "button down"}));
}

TEST_F(Pointers, GiveWhatIsTypedToTheSelectedObject) {
  MakeTile("field", kLeft).Add<Field>();
  MakeTile("link", kRight).Add<Link>();
  auto& input = The<engine::Input>();
  // Nothing is selected yet, so this text goes to no one and isn't kept for the field.
  input.Type("lost");
  finger_.Tap({50, 50});
  input.Type("ab");
  input.Type(engine::EditKey::Enter);
  // What was typed is handed out before this tap moves the selection, so the field gets it and is
  // deselected afterwards.
  finger_.Tap({150, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"field selected", "field text ab", "field edit", "field deselected"}));
  // The link takes no typing, so Enter reaches it as a submit.
  input.Type(engine::EditKey::Enter);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"link submit"}));
}

TEST_F(Pointers, AnErrorInAHandlerStopsNobodyElse) {
  SceneObject& button = MakeTile("button", kLeft);
  button.Add<Button>().on_call = [](const std::string& event) {
    if (event == "click") throw std::runtime_error("broken");
  };
  // A second handler on the same object: both hear each event, and its click has to come although
  // the first one throws at its own.
  button.Add<Button>();
  finger_.Tap({50, 50});
  EXPECT_EQ(TakeCalls(),
            (Calls{"button down", "button down", "button up", "button up", "button click", "button click"}));
  ExpectLogged("broken");
}

}  // namespace
