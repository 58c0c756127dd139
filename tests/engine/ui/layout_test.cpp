/*
 * Checks where layout rules put the children of a panel, and that places follow when sizes, order,
 * activity or settings change. The fixture writes the places as one string, after running frames
 * so that pending layout is done, and the tests compare it with places worked out by hand. A last
 * test grows random trees of mixed rules and asks only that a second layout moves nothing.
 */
#include "engine/ui/layout/layout.h"

#include <random>

#include "engine/ui/graphics/graphic.h"
#include "engine/ui/layout/content_fit.h"
#include "engine/ui/layout/grid_layout.h"
#include "engine/ui/layout/line_layout.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::LayoutElement;
using engine::SceneObject;
using engine::The;
using engine::Vector2;

class Layouts : public tests::World {
 protected:
  Layouts() { panel.Add<Area>().SetSize({400, 300}); }

  // Adds to the panel unless another parent is given. The size is just a start, which a rule that
  // sizes its children replaces.
  Area& AddChild(Vector2 size, SceneObject* parent = nullptr) {
    Area& area = Make("child", parent ? parent : &panel).Add<Area>();
    area.SetSize(size);
    return area;
  }
  /// The distances from the left and upper edge of the parent, then the size: "10,20 100x50".
  static std::string PlaceOf(const Area& area) {
    // Corner 1 is the upper left one. The y axis points up, so the distance from the top is the
    // parent's y minus the child's.
    auto corners = area.Corners();
    auto outer = area.Outer()->Corners();
    char text[80];
    snprintf(text, sizeof text, "%g,%g %gx%g", corners[1].x - outer[1].x, outer[1].y - corners[1].y, area.Width(),
             area.Height());
    return text;
  }
  std::string Places() {
    // Changes take effect in a frame, so one has to pass before places are read. Inactive children
    // are left out, and every active one needs an area.
    Frames();
    std::string all;
    for (SceneObject* child : panel.Children()) {
      if (child->IsActive()) all += (all.empty() ? "" : " | ") + PlaceOf(*Area::Of(*child));
    }
    return all;
  }

  SceneObject& panel = Make("panel");
};

TEST_F(Layouts, PutChildrenInALineAndFollowEveryChange) {
  auto& line = panel.Add<engine::HorizontalLayout>();
  // The order is left, bottom, right, top. The second child starts at 10 + 100 + 4 = 114, and both
  // lie 20 below the top.
  line.SetPadding({10, 5, 10, 20});
  line.SetSpacing(4);
  Area& first = AddChild({100, 50});
  Area& second = AddChild({60, 30});
  EXPECT_EQ(Places(), "10,20 100x50 | 114,20 60x30");
  first.SetSize({80, 50});
  EXPECT_EQ(Places(), "10,20 80x50 | 94,20 60x30");
  second.object().SetSiblingIndex(0);
  EXPECT_EQ(Places(), "10,20 60x30 | 74,20 80x50");
  second.object().SetActive(false);
  EXPECT_EQ(Places(), "10,20 80x50");
  second.object().SetActive(true);
  first.object().Destroy();
  Frames();
  EXPECT_EQ(Places(), "10,20 60x30");
  // Right and bottom: 400 - 60 - 10 = 330 and 300 - 30 - 5 = 265.
  line.SetAlign({1, 0});
  EXPECT_EQ(Places(), "330,265 60x30");
  panel.Get<Area>()->SetSize({200, 100});
  EXPECT_EQ(Places(), "130,65 60x30");
}

// Preferred sizes are served first and the rest goes to flexible children, so of 300 the first
// child gets 100 and the second 200. A minimum also counts as the least a child prefers, which is
// why the two want 140 when only 100 is there.
TEST_F(Layouts, ShareRoomByWhatChildrenWishFor) {
  auto& line = panel.Add<engine::VerticalLayout>();
  line.SetSizesWidth(true);
  line.SetSizesHeight(true);
  auto& fixed = AddChild({1, 1}).object().Add<LayoutElement>();
  fixed.SetMin({50, 20});
  fixed.SetPreferred({80, 100});
  auto& flexible = AddChild({1, 1}).object().Add<LayoutElement>();
  flexible.SetMin({0, 40});
  flexible.SetFlexible({1, 1});
  EXPECT_EQ(Places(), "0,0 80x100 | 0,100 400x200");
  panel.Get<Area>()->SetSize({60, 100});  // 40 less than both prefer, of the 80 that the first can give up
  EXPECT_EQ(Places(), "0,0 60x60 | 0,60 60x40");
  // The other child now has the full 100 to itself, while the ignored one stays where the last
  // layout put it.
  flexible.SetIgnoresLayout(true);
  EXPECT_EQ(Places(), "0,0 60x100 | 0,60 60x40");
}

TEST_F(Layouts, FillAGrid) {
  auto& grid = panel.Add<engine::GridLayout>();
  // Four columns would need 430 of the 400 units, three need 320, so the fourth child begins a
  // second row at 50 + 5.
  grid.SetCellSize({100, 50});
  grid.SetSpacing({10, 5});
  for (int i = 0; i < 4; ++i) AddChild({1, 1});
  EXPECT_EQ(Places(), "0,0 100x50 | 110,0 100x50 | 220,0 100x50 | 0,55 100x50") << "as many columns as fit";
  grid.SetByColumn(true);
  // A size that is not a number must do no lasting harm: once a proper one is set, the places come
  // out right again.
  grid.SetCellSize({NAN, 50});  // a script has divided by zero
  Frames();
  grid.SetByColumn(false);
  grid.SetCellSize({100, 50});
  grid.SetLines(engine::GridLayout::Lines::Columns);
  EXPECT_EQ(Places(), "0,0 100x50 | 110,0 100x50 | 0,55 100x50 | 110,55 100x50");
  // Four cells in at most three columns need two rows. Filled column by column they use just two
  // columns, 210 wide, so aligned to the right they start at 400 - 210 = 190.
  grid.SetCount(3);
  grid.SetByColumn(true);
  grid.SetAlign({1, 1});
  EXPECT_EQ(Places(), "190,0 100x50 | 190,55 100x50 | 300,0 100x50 | 300,55 100x50");
  // A disabled grid leaves its children where they are, whatever is set on it.
  grid.SetEnabled(false);
  grid.SetCellSize({1, 1});
  EXPECT_EQ(Places(), "190,0 100x50 | 190,55 100x50 | 300,0 100x50 | 300,55 100x50");
}

// Wishes travel upwards: the cell's 70 becomes the height the row wishes for, and with the other
// child's 30 the panel fits itself to 100. Sizes then go back down to the cell. Raising the cell's
// wish to 170 has to pass through all levels in a single run.
TEST_F(Layouts, SizeAListByItsItemsAcrossSeveralLevels) {
  auto& list = panel.Add<engine::VerticalLayout>();
  list.SetSizesHeight(true);
  panel.Add<engine::ContentFit>().SetHeight(true);
  SceneObject& row = AddChild({400, 1}).object();
  row.Add<engine::HorizontalLayout>().SetSizesHeight(true);
  auto& cell = AddChild({100, 1}, &row).object().Add<LayoutElement>();
  cell.SetPreferred({100, 70});
  AddChild({400, 1}).object().Add<LayoutElement>().SetPreferred({0, 30});
  EXPECT_EQ(Places(), "0,0 400x70 | 0,70 400x30");
  EXPECT_EQ(panel.Get<Area>()->Size(), Vector2(400, 100));
  cell.SetPreferred({100, 170});
  The<engine::Layout>().Run();  // at once, without a frame
  EXPECT_EQ(panel.Get<Area>()->Size(), Vector2(400, 200));
  EXPECT_EQ(cell.object().Get<Area>()->Height(), 170);
}

// No rule sizes the frame; its anchors stretch it over the panel. When the panel grows from 400 to
// 500, the group inside the frame still has to notice and move its child from 300 to 400.
TEST_F(Layouts, ReachAGroupInsideOfWhatStretches) {
  Area& frame = AddChild({0, 0});
  frame.SetAnchors({0, 0}, {1, 1});
  frame.object().Add<engine::HorizontalLayout>().SetAlign({1, 1});
  Area& child = AddChild({100, 50}, &frame.object());
  Frames();
  EXPECT_EQ(PlaceOf(child), "300,0 100x50");
  panel.Get<Area>()->SetSize({500, 300});
  Frames();
  EXPECT_EQ(PlaceOf(child), "400,0 100x50");
}

/// As high as its width makes it, like a text.
struct Label : engine::Graphic {
  float PreferredWidth() const override { return 90; }
  // At a width of 90 it is 10 high, at 30 it is 30. Widths below 1 count as 1, which avoids a
  // division by zero and limits the height to 900.
  float PreferredHeight() const override { return std::ceil(90 / std::max(area().Width(), 1.0f)) * 10; }
  void Build(std::vector<engine::Shape>&) override {}
};

/// Trees of all rules, one below the other, as no designer would think them up.
class AnyLayout : public Layouts {
 protected:
  // Each object gets one to four children until the depth is used up, so a depth of 3 gives four
  // levels and at most 4 + 16 + 64 + 256 = 340 objects.
  void Grow(SceneObject& parent, int depth) {
    for (int i = Pick(1, 4); i > 0; --i) {
      SceneObject& object = AddChild({Pick(0, 200) * 1.0f, Pick(0, 200) * 1.0f}, &parent).object();
      if (Pick(0, 2) == 0) object.Add<Label>();
      if (Pick(0, 2) == 0) object.Add<LayoutElement>().SetMin({Pick(-1, 99) * 1.0f, Pick(-1, 99) * 1.0f});
      AddRules(object);
      if (depth > 0) Grow(object, depth - 1);
    }
  }

  // Half of the objects fit themselves to their content. Independently of that, a quarter each get
  // a grid, a row or a column, and the last quarter no group at all.
  void AddRules(SceneObject& object) {
    if (Pick(0, 1) == 0) {
      auto& fit = object.Add<engine::ContentFit>();
      fit.SetWidth(Pick(0, 1));
      fit.SetHeight(Pick(0, 1));
    }
    int kind = Pick(0, 3);
    if (kind == 0) object.Add<engine::GridLayout>().SetLines(engine::GridLayout::Lines(Pick(0, 2)));
    if (kind == 1) Vary(object.Add<engine::HorizontalLayout>());
    if (kind == 2) Vary(object.Add<engine::VerticalLayout>());
  }

  void Vary(engine::LineLayout& line) {
    line.SetSizesWidth(Pick(0, 1));
    line.SetSizesHeight(Pick(0, 1));
    line.SetFillsWidth(Pick(0, 1));
    line.SetFillsHeight(Pick(0, 1));
    line.SetPadding({3, 4, 5, 6});
  }

  // The generator starts from its default seed, so the same trees come again in each run with the
  // same library. Adding, removing or moving a call changes all the draws that follow.
  int Pick(int low, int high) { return std::uniform_int_distribution(low, high)(random_); }
  std::mt19937 random_;
};

TEST_F(AnyLayout, ComesToRest) {
  for (int tree = 0; tree < 100; ++tree) {
    SceneObject& root = AddChild({400, 300}).object();
    AddRules(root);
    Grow(root, 3);
    Frames();
    std::vector<Area*> areas = root.AllBelow<Area>();
    std::vector<engine::Rect> places;
    for (Area* area : areas) places.push_back(area->GetRect());
    // Marking every area forces a full second layout. Had the first stopped before it settled, or
    // did two rules pull against each other, some rectangle would now differ.
    for (Area* area : areas) The<engine::Layout>().Mark(*area);
    Frames();
    int moved = 0;
    for (size_t i = 0; i < areas.size(); ++i) moved += areas[i]->GetRect() != places[i];
    EXPECT_EQ(moved, 0) << "in tree " << tree;
    root.DestroyNow();
  }
}

}  // namespace
