/*
 * Checks a component that fills a list with copies of a template and calls a script for each item.
 * The tests drive it from scripts, as its callback is a script function that writes down its
 * arguments. C++ then compares these notes with the items, their visibility and the size of the
 * list.
 */
#include "ui/prefab_helper.h"

#include "engine/asset/template.h"
#include "engine/ui/area.h"
#include "engine/ui/layout/grid_layout.h"
#include "tests/support/script_world.h"

namespace {

/// A script that fills a list and notes for which items it was called.
class ItemList : public tests::ScriptWorld {
 protected:
  ItemList() {
    list.Add<engine::Area>();
    list.Add<pelm::PrefabHelper>().prefabObj =
        std::make_shared<engine::Template>(std::make_unique<engine::SceneObject>("Item"));
    // Notes objects by their name, tables by their first element and other values as they are,
    // each with a space after it. "said" and "list" are global, so that later scripts can use
    // them.
    scripts.DoString(R"(
      said = ''
      list = Engine.Scenes.Find('List'):Get('PrefabHelper')
      list.onInitializeItemLua = function(...)
        for _, word in ipairs {...} do
          said = said .. (type(word) == 'userdata' and word.name or type(word) == 'table' and word[1] or word) .. ' '
        end
      end
    )");
  }
  std::string Said(const std::string& script) {
    // Empties the notes as it returns them, so each call gets only what its own script has caused.
    return Run(script + " local all = said said = '' return all").As<std::string>();
  }
  std::string Visible() const {
    std::string visible;
    for (const auto* item : list.Children()) visible += item->IsActiveSelf() ? '1' : '0';
    return visible;
  }

  engine::SceneObject& list = Make("List");
};

TEST_F(ItemList, ShowsAsManyItemsAsItIsAskedFor) {
  EXPECT_EQ(Said("list:CheckAndCreateObjs(3, 7)"), "Item 0 7 Item 1 7 Item 2 7 ");
  EXPECT_EQ(Said("list:SetSelf({'me'}) list:CheckAndCreateObjs(1, 8)"), "me Item 0 8 ");
  // Items that aren't needed are hidden and kept: one of three is left visible.
  EXPECT_EQ(Visible(), "100");
  // The second value, 8, is remembered from the last call, and a hidden item can be updated too.
  EXPECT_EQ(Said("list:UpdateItem(2)"), "me Item 2 8 ");
  Said("list.onInitializeItemLua = nil list:CheckAndCreateObjs(4, 0)");
  EXPECT_EQ(Visible(), "1111");
  Said("list:CheckAndCreateObjs(0, 0)");
  EXPECT_EQ(Visible(), "0000");
}

TEST_F(ItemList, TakesItsTemplateFromFilesAndFromScripts) {
  files["ui/ship.template.json"] = R"({"name": "Ship"})";
  files["list.template.json"] = R"({"name": "Ships", "PrefabHelper": {"prefabObj": "ui/ship"}})";
  auto original = engine::The<engine::Resources>().Load<engine::Template>("list");
  original->Copy();
  // The list from the file has no callback, so nothing is noted, but its item is made.
  EXPECT_EQ(Said("Engine.Scenes.Find('Ships'):Get('PrefabHelper'):CheckAndCreateObjs(1, 0)"), "");
  EXPECT_TRUE(engine::The<engine::Scenes>().FindObject("Ships/Ship"));
  Said("list.prefabObj = LuaFramework.ResourceManager.LoadPrefabFromResource('ui/ship')");
  EXPECT_EQ(Said("list:CheckAndCreateObjs(1, 7)"), "Ship 0 7 ");
}

TEST_F(ItemList, IsAsLongAsItsRowOrColumn) {
  auto& grid = list.Add<engine::GridLayout>();
  grid.SetCellSize({50, 100});
  // Cells are 50 x 100. With a gap only between rows, five items need 5 * 100 + 4 * 10 = 540 in
  // height; with a gap only between columns, 5 * 50 + 4 * 10 = 290 in width. Without gaps it is a
  // column of 500, and with both the size stays as it was.
  const struct {
    engine::Vector2 spacing, size;
  } rows[] = {{{0, 10}, {1, 540}}, {{10, 0}, {290, 1}}, {{0, 0}, {1, 500}}, {{10, 10}, {1, 1}}};
  Run("list.hasGrid = true");
  for (const auto& row : rows) {
    grid.SetSpacing(row.spacing);
    // Set back to 1 x 1 for each row, so that a side which the list leaves alone can be
    // recognized.
    engine::Area::Of(list)->SetSizeDelta({1, 1});
    Run("list:CheckAndCreateObjs(5, 0)");
    EXPECT_EQ(engine::Area::Of(list)->SizeDelta(), row.size) << row.spacing.x << " " << row.spacing.y;
  }
}

}  // namespace
