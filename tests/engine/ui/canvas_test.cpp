/*
 * Checks how canvases size themselves to the screen or a camera, in which order their graphics are
 * drawn, and which of them a pointer reaches. The fixture builds small trees of graphics without
 * shapes and turns the drawing list and the hits into strings of names. The tests change the tree,
 * the cameras, the groups or the masks and compare those strings. The last ones replace or destroy
 * components that the list refers to, after which it must hold neither leftovers nor doubles.
 */
#include "engine/ui/canvas.h"

#include "engine/input/pointer.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/graphics/mask.h"
#include "engine/ui/layout/content_fit.h"
#include "engine/ui/layout/grid_layout.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::Canvas;
using engine::CanvasGroup;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;

// Builds no shapes, since the tests ask just for the order and the hits, which depend on the area
// and not on what is drawn.
struct Plain : engine::Graphic {
  void Build(std::vector<engine::Shape>&) override {}
};

// Lets a pointer through left of pixel 600 and rejects it from there on.
struct Hole : engine::Component, engine::HitFilter {
  bool IsHit(Vector2 pixel, const engine::Camera*) const override { return pixel.x < 600; }
};

class CanvasTest : public tests::World {
 protected:
  Canvas& MakeCanvas(std::string name, SceneObject* parent = nullptr) {
    return Make(std::move(name), parent).Add<Canvas>();
  }
  /// 200 x 200 in the middle of its parent.
  Plain& Show(std::string name, SceneObject& parent) {
    auto& graphic = Make(std::move(name), &parent).Add<Plain>();
    graphic.area().SetSize({200, 200});
    return graphic;
  }
  // Names what is drawn, the backmost first. A space follows each name, so the expected strings
  // end in one, and an empty string means that nothing is shown.
  static std::string Order() {
    std::string names;
    for (const auto& layer : The<engine::Canvases>().BackToFront()) {
      for (const auto& shown : layer.shown) names += shown.graphic->object().name + " ";
    }
    return names;
  }
  // Names what a pixel hits, the frontmost first, which is the reverse of Order().
  static std::string Under(Vector2 pixel) {
    std::string names;
    for (const auto& hit : The<engine::Pointers>().Under(pixel)) names += hit.object->name + " ";
    return names;
  }
};

using CanvasSize = CanvasTest;
using DrawingOrder = CanvasTest;
using Touch = CanvasTest;

TEST_F(CanvasSize, KeepsTheReferenceOnEveryScreen) {
  Canvas& canvas = MakeCanvas("canvas");
  auto& scaler = canvas.object().Add<engine::CanvasScaler>();
  struct {
    int width, height;
    float match;
    Vector2 size;
  } rows[] = {
      {1334, 750, 0, {1334, 750}},
      {2340, 1080, 1, {1625, 750}},
      {1024, 768, 0, {1334, 1000.5f}},
      {667, 750, 0.5f, {943.28f, 1060.66f}},
  };
  canvas.object().Add<engine::ContentFit>().SetWidth(true);  // has no say here
  for (const auto& row : rows) {
    The<engine::Screen>().Resize(row.width, row.height);
    scaler.match = row.match;
    Frames();
    EXPECT_LT(glm::distance(canvas.object().Get<Area>()->Size(), row.size), 0.01f) << row.width << " x " << row.height;
    // Whatever its size in units, the canvas covers the whole screen in pixels.
    EXPECT_EQ(canvas.object().Get<Area>()->OnScreen(nullptr), (engine::Rect{0, 0, row.width * 1.f, row.height * 1.f}));
  }
}

TEST_F(CanvasSize, FillsWhatItsCameraSees) {
  Canvas& canvas = MakeCanvas("canvas");
  auto& camera = Make("camera").Add<engine::Camera>();
  camera.object().SetPosition({5, 6, 7});
  camera.object().SetEuler({0, 90, 0});
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  canvas.plane_distance = 10;
  Frames();
  // Turned by 90 degrees, the camera looks along x, so the plane lies 10 further that way: 5 + 10
  // = 15.
  EXPECT_LT(glm::distance(canvas.object().Position(), Vector3(15, 6, 7)), 1e-4f);
  engine::Rect seen = canvas.object().Get<Area>()->OnScreen(&camera);
  EXPECT_NEAR(seen.width, 1334, 0.1f);
  EXPECT_NEAR(seen.height, 750, 0.1f);
}

TEST_F(CanvasSize, StaysWhereItIsUnderACameraOfItsOwn) {
  Canvas& canvas = MakeCanvas("canvas");
  // The camera hangs below the canvas that it shows. A canvas that moved in front of it would take
  // the camera along and drift further with each frame, which is why several frames run.
  auto& camera = Make("camera", &canvas.object()).Add<engine::Camera>();
  camera.orthographic = true;
  camera.half_height = 3.75f;
  camera.object().SetLocalPosition({0, 0, -1000});
  canvas.object().SetPosition(engine::kZero);
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  canvas.plane_distance = 10;
  Frames(3);
  EXPECT_EQ(canvas.object().Position(), engine::kZero);
  // The camera sees 2 * 3.75 = 7.5 units on 750 pixels, so one pixel is 0.01 units. The camera's
  // local -1000 becomes -10 by that scale, which is just the plane distance.
  EXPECT_TRUE(engine::Near(canvas.object().LocalScale(), Vector3(0.01f)));
  EXPECT_TRUE(engine::Near(camera.object().Position(), Vector3(0, 0, -10)));
}

TEST_F(DrawingOrder, IsThatOfTheTreeWithinACanvas) {
  Canvas& canvas = MakeCanvas("canvas");
  Plain& a = Show("a", canvas.object());
  Show("a1", a.object());
  Plain& b = Show("b", canvas.object());
  EXPECT_EQ(Order(), "a a1 b ");
  b.object().SetSiblingIndex(0);
  EXPECT_EQ(Order(), "b a a1 ");
  // Disabling the component hides this graphic alone; a1 below it stays. Deactivating the object
  // hides both.
  a.SetEnabled(false);
  EXPECT_EQ(Order(), "b a1 ");
  a.object().SetActive(false);
  EXPECT_EQ(Order(), "b ");
  a.object().SetActive(true);
  a.SetEnabled(true);
  a.object().SetParent(&b.object());
  EXPECT_EQ(Order(), "b a a1 ");
  // The whole branch goes at once, so a and a1 must leave the list together with b.
  b.object().DestroyNow();
  EXPECT_EQ(Order(), "");
}

TEST_F(DrawingOrder, FollowsCamerasAndOrdersAcrossCanvases) {
  auto& camera = Make("camera").Add<engine::Camera>();
  Canvas& front = MakeCanvas("front");
  Show("front", front.object());
  Canvas& seen = MakeCanvas("seen");
  seen.mode = Canvas::Mode::Camera;
  seen.camera = camera;
  // Even an order of 9 doesn't lift this canvas above front, which has no camera and is drawn
  // later.
  seen.order = 9;  // among those of its camera
  Show("seen", seen.object());
  Canvas& layer = MakeCanvas("layer", &front.object());
  Show("layer", layer.object());
  Show("last", front.object());
  // Without an order of its own, the nested canvas keeps its place in the tree, between front and
  // last.
  EXPECT_EQ(Order(), "seen front layer last ");
  layer.own_order = true;
  // With equal orders, the nested canvas comes after everything in the one around it; at -1 it
  // comes before.
  EXPECT_EQ(Order(), "seen front last layer ");
  layer.order = -1;
  EXPECT_EQ(Order(), "seen layer front last ");
}

TEST_F(Touch, HitsWhatLiesUnderItFrontFirst) {
  Canvas& canvas = MakeCanvas("canvas");
  Plain& back = Show("back", canvas.object());
  Plain& front = Show("front", canvas.object());
  front.area().SetAnchoredPosition({150, 0});
  // Around the middle (667, 375), back reaches from 567 to 767 and front from 717 to 917, so 740
  // lies in both and 580 in back alone.
  EXPECT_EQ(Under({740, 375}), "front back ");
  EXPECT_EQ(Under({580, 375}), "back ");
  EXPECT_EQ(Under({20, 20}), "");
  front.catches_pointer = false;
  EXPECT_EQ(Under({740, 375}), "back ");
  auto& group = canvas.object().Add<CanvasGroup>();
  group.blocks_pointer = false;
  EXPECT_EQ(Under({740, 375}), "");
  // The inner group no longer heeds the outer one, so its own setting, which still blocks, counts
  // for back.
  back.object().Add<CanvasGroup>().ignores_outer = true;
  EXPECT_EQ(Under({740, 375}), "back ");
}

TEST_F(Touch, StopsAtMasksAndFilters) {
  Canvas& canvas = MakeCanvas("canvas");
  Plain& window = Show("window", canvas.object());
  Plain& inside = Show("inside", window.object());
  inside.area().SetAnchoredPosition({150, 0});
  // The window ends at 767, and inside reaches from 717 to 917, so 800 lies beyond the window.
  EXPECT_EQ(Under({800, 375}), "inside ");
  auto& mask = window.object().Add<engine::Mask>();
  // The mask cuts off what lies outside its own area, for hits too.
  EXPECT_EQ(Under({800, 375}), "");
  EXPECT_EQ(Under({740, 375}), "inside window ");
  mask.SetShowsGraphic(false);
  // The window's hidden graphic is no longer hit, but its mask still lets through what lies
  // within.
  EXPECT_EQ(Under({740, 375}), "inside ");
  window.object().Add<Hole>();
  // The filter sits on the window, yet it also decides for the graphic below it in the tree.
  EXPECT_EQ(Under({740, 375}), "");
}

TEST_F(Touch, FiltersMayEndWhatLiesUnderIt) {
  // Destroys another graphic while the hits are being gathered, and then asks for the list again.
  // The search must neither touch the destroyed victim nor rely on a list that has changed
  // meanwhile.
  struct Trap : engine::Component, engine::HitFilter {
    engine::Ref<SceneObject> victim;
    bool IsHit(Vector2, const engine::Camera*) const override {
      if (victim) victim->DestroyNow();
      The<engine::Canvases>().BackToFront();
      return true;
    }
  };
  Canvas& canvas = MakeCanvas("canvas");
  SceneObject& victim = Show("victim", canvas.object()).object();
  // The door was added last, so it is asked first, and the victim behind it is gone before its
  // turn.
  Show("door", canvas.object()).object().Add<Trap>().victim = victim;
  EXPECT_EQ(Under({667, 375}), "door ");
}

TEST_F(Touch, ReachesOnlyWhatACameraShows) {
  auto& camera = Make("camera").Add<engine::Camera>();
  Canvas& canvas = MakeCanvas("canvas");
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  Show("seen", canvas.object());
  // A frame has to pass first, so that the canvas is placed before its camera.
  Frames();
  EXPECT_EQ(Under({667, 375}), "seen ");
  // The camera now leaves out the layer of the graphic, and what it doesn't show can't be touched.
  camera.culling_mask = 1 << 5;
  EXPECT_EQ(Under({667, 375}), "");
  camera.culling_mask = ~0u;
  camera.SetEnabled(false);
  EXPECT_EQ(Under({667, 375}), "");
}

TEST_F(CanvasTest, GroupsFadeWhatIsBelowThem) {
  Canvas& canvas = MakeCanvas("canvas");
  canvas.object().Add<CanvasGroup>().alpha = 0.5f;
  Plain& graphic = Show("graphic", canvas.object());
  auto& group = graphic.object().Add<CanvasGroup>();
  group.alpha = 0.5f;
  // Nested groups multiply: 0.5 * 0.5 = 0.25. Ignoring the outer one leaves 0.5.
  EXPECT_EQ(The<engine::Canvases>().BackToFront()[0].shown[0].group->TotalAlpha(), 0.25f);
  group.ignores_outer = true;
  EXPECT_EQ(The<engine::Canvases>().BackToFront()[0].shown[0].group->TotalAlpha(), 0.5f);
}

TEST_F(CanvasTest, AComponentCanReplaceAnotherWithinAFrame) {
  Plain& former = Show("graphic", MakeCanvas("canvas").object());
  SceneObject& object = former.object();
  // Destroy, unlike DestroyNow, may leave the old component in place for now, so old and new can
  // meet on the object. After the frame, the new graphic and the new group must be the ones in
  // use.
  former.Destroy();
  object.Add<CanvasGroup>().Destroy();
  Plain& next = object.Add<Plain>();
  object.Add<CanvasGroup>().alpha = 0.5f;
  Frames();
  const auto& shown = The<engine::Canvases>().BackToFront().at(0).shown;
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0].graphic, &next);
  EXPECT_EQ(shown[0].group->TotalAlpha(), 0.5f);
}

TEST_F(CanvasTest, NothingIsShownTwice) {
  Canvas& outer = MakeCanvas("outer");
  Canvas& inner = MakeCanvas("inner", &outer.object());
  Show("graphic", inner.object());
  // A second canvas on the same object must not list the graphics again.
  outer.object().Add<Canvas>();
  EXPECT_EQ(Order(), "graphic ");
  outer.object().Get<Area>()->DestroyNow();
  EXPECT_EQ(Order(), "graphic ");
}

TEST_F(CanvasTest, WhatIsShownCanBeHiddenAfterItsAreaHasGone) {
  SceneObject& object = Show("graphic", MakeCanvas("canvas").object()).object();
  object.Add<engine::Mask>();
  auto& grid = object.Add<engine::GridLayout>();
  EXPECT_EQ(Order(), "graphic ");
  object.Get<Area>()->DestroyNow();
  EXPECT_EQ(Order(), "");
  // Changing the layout must also work while the object has no area.
  grid.SetSpacing({1, 1});
  object.SetActive(false);
  object.SetActive(true);
  // The graphic is back after switching the object off and on, although the test adds no area
  // itself.
  EXPECT_EQ(Order(), "graphic ");
}

}  // namespace
