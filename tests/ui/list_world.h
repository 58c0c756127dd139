#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/pools/pool_module.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/raw_image.h"
#include "framework/game_modules.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"
#include "ui/scroll/re_scroll_rect.h"

namespace tests {

/// A world with a view of 300 x 300 units around the pixel (500, 500), for lists whose items are 100 x 50.
class ListWorld : public World {
 protected:
  ListWorld() {
    engine::The<pelm::GameModules>().RegisterModule("PoolModule", std::make_shared<pelm::PoolModule>());
    engine::The<engine::Screen>().Resize(1000, 1000);
    canvas.Add<engine::Canvas>();
    engine::Area::On(view.object()).SetSize({300, 300});
    view.object().Add<engine::TouchArea>();
    PutToTheCorner(content);
    view.content = content;
    original.SetActive(false);
    PutToTheCorner(original.Add<engine::Area>());
    engine::Area::Of(original)->SetSizeDelta({100, 50});
  }

  static void PutToTheCorner(engine::Area& area) {
    area.SetAnchors({0, 1}, {0, 1});
    area.SetPivot({0, 1});
    area.SetAnchoredPosition({0, 0});
  }

  /// Which entry each item shows that can be seen, and where it lies in the content.
  std::map<int, engine::Vector2> Items() const {
    std::map<int, engine::Vector2> items;
    for (const auto* item : content.object().Children()) {
      if (!item->IsActive()) continue;
      EXPECT_TRUE(items.emplace(std::stoi(item->tag), item->LocalPosition()).second) << item->tag << " is there twice";
    }
    return items;
  }
  std::vector<int> Entries() const {
    std::vector<int> entries;
    for (const auto& [entry, place] : Items()) entries.push_back(entry);
    return entries;
  }
  static std::vector<int> Range(int first, int end) {
    std::vector<int> all;
    for (int i = first; i < end; ++i) all.push_back(i);
    return all;
  }

  /// For what fills items: they are marked with their entry.
  void Mark(engine::SceneObject& item, int entry) {
    item.tag = std::to_string(entry);
    filled.push_back(entry);
  }
  std::vector<int> Filled() { return std::exchange(filled, {}); }

  engine::SceneObject& canvas = Make("canvas");
  pelm::ReScrollRect& view = Make("view", &canvas).Add<pelm::ReScrollRect>();
  engine::Area& content = Make("content", &view.object()).Add<engine::Area>();
  engine::SceneObject& original = Make("Item");
  std::vector<int> filled;
};

}  // namespace tests
