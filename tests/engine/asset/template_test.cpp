/*
 * Reads templates from JSON and looks at the objects that come out. Door has a field of every kind
 * these tests need, and its Describe tells the reader their names; the fixture registers it, and a
 * reader for Badge files, before any template is loaded. Copy() makes a separate object from a
 * template, object() gives the template's own. Mistakes in a file are gathered and logged
 * together, while a missing asset costs just its field.
 */
#include "engine/asset/template.h"

#include "engine/event/component_event.h"
#include "engine/object/layers.h"
#include "tests/support/world.h"

namespace {

using engine::Color;
using engine::Ref;
using engine::Resources;
using engine::SceneObject;
using engine::Template;
using engine::The;
using engine::Vector3;

enum class Side { Left, Right };

class Badge : public engine::SharedObject {
 public:
  // The name isn't described, so it can't come from the JSON: the loader sets it from the file
  // name.
  std::string name, text;
  static void Describe(engine::TypeOf<Badge>& type) { type.Field<&Badge::text>(); }
};

struct Stop {
  Ref<SceneObject> at;
  float seconds = 0;
  static void Describe(engine::TypeOf<Stop>& type) { type.Field<&Stop::at>().Field<&Stop::seconds>(); }
};

// The computed field has a getter but nothing to set it, which makes it read-only for a template.
class Door : public engine::Component {
 public:
  Color color;
  Side side = Side::Left;
  std::shared_ptr<Badge> badge;
  std::vector<Stop> stops;
  Ref<Door> next;
  engine::ComponentEvent<> onOpen;
  int knocks = 0;

  void Knock() { ++knocks; }
  static void Describe(engine::TypeOf<Door>& type) {
    type.Field<&Door::color>()
        .Field<&Door::side>()
        .Field<&Door::badge>()
        .Field<&Door::stops>()
        .Field<&Door::next>()
        .Field<&Door::onOpen>()
        .Computed("isOpen", [](const Door&) { return false; })
        .Method<&Door::Knock>();
  }
};

class Templates : public tests::World {
 protected:
  Templates() {
    engine::Type::Register<Door>();
    The<engine::AssetReaders>().AddDescribed<Badge>(".badge.json");
  }
};

TEST_F(Templates, AreReadWithAllThatAFileCanSay) {
  The<engine::Layers>().Name(9, "Houses");
  files["king.badge.json"] = R"({ "text": "crown" })";
  // References are paths from the object that holds them: "Hall/Inner" goes down, "../.." goes up
  // from Inner to House, and "/House" begins at the root and names it. A list under "Door" adds
  // one component for each entry.
  files["house.template.json"] = R"({
    "name": "House", "tag": "home", "layer": "Houses", "position": [1, 2, 3], "rotation": [0, 90, 0], "scale": [2, 2, 2],
    "Door": {
      "color": "#FF000080", "side": "Right", "badge": "king", "next": "Hall/Inner",
      "stops": [{ "at": "Hall", "seconds": 1.5 }, { "at": "/House" }],
      "onOpen": [{ "target": "Hall/Inner", "method": "Knock" }]
    },
    "children": [{
      "name": "Hall", "active": false,
      "children": [{ "name": "Inner", "Door": [{ "next": "../.." }, { "color": [0, 1, 0, 1] }] }]
    }]
  })";
  auto house = The<Resources>().Load<Template>("house");
  ASSERT_TRUE(house);
  SceneObject& copy = house->Copy();
  Door& door = *copy.Get<Door>();
  SceneObject& hall = *copy.Find("Hall");
  SceneObject& inner = *copy.Find("Hall/Inner");

  EXPECT_EQ(copy.name + copy.tag, "Househome");
  // House alone sets a layer; the objects below take it over.
  EXPECT_EQ(inner.layer, 9);
  EXPECT_EQ(copy.LocalPosition(), Vector3(1, 2, 3));
  // A quarter turn about the y axis makes forward point to the right.
  EXPECT_TRUE(engine::Near(copy.Forward(), engine::kRight));
  EXPECT_EQ(copy.LocalScale(), Vector3(2, 2, 2));
  EXPECT_TRUE(copy.IsActive());
  EXPECT_FALSE(hall.IsActive());

  // The last two digits are the opacity: hexadecimal 80 is 128 of 255.
  EXPECT_EQ(door.color, (Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_EQ(door.side, Side::Right);
  EXPECT_EQ(door.badge->name + door.badge->text, "kingcrown");
  // References must lead to objects of this copy, not to those of the template it was made from.
  EXPECT_EQ(door.stops.at(0).at, &hall);
  EXPECT_EQ(door.stops.at(0).seconds, 1.5f);
  EXPECT_EQ(door.stops.at(1).at, &copy);
  std::vector<Door*> doors = inner.All<Door>();
  ASSERT_EQ(doors.size(), 2u);
  EXPECT_EQ(door.next, doors[0]);
  EXPECT_EQ(doors[0]->next, &door);
  EXPECT_EQ(doors[1]->color, (Color{0, 1, 0, 1}));
  // Inner has two doors, and the call goes to the first, the one that "next" found too.
  door.onOpen.Raise();
  EXPECT_EQ(doors[0]->knocks, 1);
}

TEST_F(Templates, ChangeCopiesOfOthers) {
  files["door.template.json"] = R"({
    "name": "Door", "tag": "wood", "Door": { "side": "Right", "color": "#00FF00" },
    "children": [{ "name": "Handle", "tag": "brass" }, { "name": "Bell" }]
  })";
  // The second child changes its copy of the door. Children are matched by name: "Handle" is
  // changed and keeps its tag, while "Sign" matches nothing and is added.
  files["gate.template.json"] = R"({
    "name": "Gate",
    "children": [
      { "template": "door" },
      { "template": "door", "name": "Back", "Door": { "side": "Left", "next": "../Door" },
        "children": [{ "name": "Handle", "position": [1, 0, 0] }, { "name": "Sign" }] }
    ]
  })";
  SceneObject& gate = The<Resources>().Load<Template>("gate")->Copy();
  SceneObject& back = *gate.Find("Back");
  EXPECT_EQ(back.tag, "wood");
  // Handle and Bell come from the door, Sign from the gate.
  EXPECT_EQ(back.ChildCount(), 3);
  EXPECT_EQ(back.Find("Handle")->tag, "brass");
  EXPECT_EQ(back.Find("Handle")->LocalPosition(), Vector3(1, 0, 0));
  // "Door" in the gate changes the component that the copy already has and doesn't add a second
  // one. Fields it doesn't mention, such as the colour, stay as they were.
  ASSERT_EQ(back.All<Door>().size(), 1u);
  EXPECT_EQ(back.Get<Door>()->side, Side::Left);
  EXPECT_EQ(back.Get<Door>()->color, (Color{0, 1, 0, 1}));
  EXPECT_EQ(back.Get<Door>()->next, gate.Find("Door")->Get<Door>());
  // The sibling is made from the same template and mustn't notice the changes to Back.
  EXPECT_EQ(gate.Find("Door")->Get<Door>()->side, Side::Right);
}

TEST_F(Templates, ListAllTheirMistakes) {
  // The object has no name of its own, so the messages call it "/bad" after the file.
  files["bad.template.json"] = R"({
    "layer": "Ui", "Dor": {}, "position": [1, 2],
    "Door": {
      "colour": "#FFFFFF", "color": "red", "side": "Up", "next": "Twins", "isOpen": true,
      "stops": [{ "at": "Twins/Twin" }], "onOpen": [{ "target": "/bad", "method": "Explode" }]
    },
    "children": [
      { "name": "Twins", "children": [{ "name": "Twin" }, { "name": "Twin", "Door": 3 }, 5] },
      { "name": "Copy", "template": "none" }
    ]
  })";
  EXPECT_FALSE(The<Resources>().Load<Template>("bad"));
  // Mistakes in the objects come first, those in component fields after them, because a reference
  // can be checked only when all objects are there. Taking the errors out leaves the fixture's
  // list empty.
  EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{R"(A resource: bad.template.json: 13 mistakes
  /bad, layer: there is no layer "Ui"; nearest: "UI"
  /bad, Dor: there is no such component; nearest: "Door"
  /bad, position: a list of 3 numbers was expected, not [1, 2]
  /bad/Twins/: it isn't written as {...}
  /bad/Copy, template: there is no Template "none"
  /bad, Door.colour: there is no such field; nearest: "color"
  /bad, Door.color: "red" is no colour like "#FFE0C0"
  /bad, Door.side: "Up" is none of Left, Right
  /bad, Door.next: "Twins" has no Door
  /bad, Door.isOpen: it can only be read
  /bad, Door.stops: several objects are called "Twins/Twin"
  /bad, Door.onOpen: nothing there has a method "Explode"
  /bad/Twins/Twin, Door: its fields aren't written as {...})"});
}

TEST_F(Templates, ReferencesMayPassTwinsAgainAndAgain) {
  // The path goes down to a Twin and up again 51 times, and two objects have that name. Following
  // both separately would double the ways at every step, up to 2^51, so equal places have to be
  // merged. All ways end at the door itself, so the reference is clear in the end.
  std::string path = "Twin";
  for (int i = 0; i < 50; ++i) path += "/../Twin";
  files["door.template.json"] = R"({ "Door": { "next": ")" + path + R"(/.." }, "children": [{ "name": "Twin" },
                                     { "name": "Twin" }] })";
  auto door = The<Resources>().Load<Template>("door");
  ASSERT_TRUE(door);
  EXPECT_EQ(door->object().Get<Door>()->next, door->object().Get<Door>());
}

TEST_F(Templates, AMissingAssetLeavesAGap) {
  // A badge that can't be found is logged and leaves a null pointer; the template still loads with
  // its other fields. A missing template for a child makes loading fail instead.
  files["door.template.json"] = R"({ "name": "Door", "Door": { "badge": "queen", "side": "Right" } })";
  auto door = The<Resources>().Load<Template>("door");
  ASSERT_TRUE(door);
  EXPECT_EQ(door->object().Get<Door>()->badge, nullptr);
  EXPECT_EQ(door->object().Get<Door>()->side, Side::Right);
  ExpectLogged("door.template.json: /Door, Door.badge: there is no Badge \"queen\"");
}

TEST_F(Templates, CannotContainThemselves) {
  files["a.template.json"] = R"({ "children": [{ "template": "b" }] })";
  files["b.template.json"] = R"({ "children": [{ "template": "a" }] })";
  EXPECT_FALSE(The<Resources>().Load<Template>("a"));
  ExpectLogged("refers to itself");
}

TEST_F(Templates, CanBeMadeInPieces) {
  files["boat.template.json"] = R"({ "children": [{ "name": "Mast", "template": "mast" }] })";
  files["mast.template.json"] = R"({ "children": [{ "name": "Flag" }] })";
  files["knot.template.json"] = R"({ "children": [{ "template": "knot" }] })";
  std::shared_ptr<Template> boat, knot;
  {
    // While this lives, Load returns templates that aren't finished yet. They can be continued
    // after it is gone.
    const Template::InPieces in_pieces;
    boat = The<Resources>().Load<Template>("boat");
    knot = The<Resources>().Load<Template>("knot");
  }
  EXPECT_TRUE(boat->Continue());
  // Copy does all the remaining work, also that of the mast, so the next Continue has nothing left
  // to do.
  EXPECT_TRUE(boat->Copy().Find("Mast/Flag")) << "who needs it sooner gets it finished";
  EXPECT_FALSE(boat->Continue());
  // Load had already returned the knot, so the mistake comes out here, when the object is needed.
  EXPECT_THROW(knot->object(), std::runtime_error) << "it contains itself";
}

}  // namespace
