#pragma once

#include <vector>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "ui/item_template.h"

namespace engine {
class ScrollBar;
}

namespace pelm {

/// Pages in the ReScrollRect on its object. When the finger lets go, the view glides to the nearest one; marks below it
/// show which that is.
class PageScrollTool : public engine::Behaviour, public engine::PointerLostHandler {
 public:
  engine::Ref<engine::ScrollBar> scrollbar;       // that the pages lie along; without one, that of the view
  engine::Ref<engine::SceneObject> bottomParent;  // the marks lie below this
  ItemTemplate bottomPrefab;                      // the template of a mark

  engine::Callable onInitBottomItemLua;                          // (mark, page): there is a new one
  engine::Callable OnShowBottomItemLua;                          // (mark, page, whether that page is in view)
  void SetSelf(engine::Table self) { self_ = std::move(self); }  // comes first in both

  void InitPages(int count);
  void SetSelectPage(int page) { page_ = page; }  // as if it were in view
  void OnLeftClick() { GlideTo(page_ + 1); }
  void OnRightClick() { GlideTo(page_ - 1); }
  void OnBottomClick(int page);  // a mark

  static void Describe(engine::TypeOf<PageScrollTool>& type);

 private:
  void Update() override;
  void OnPointerLost(engine::PointerEvent& event) override;
  float StopOf(int page) const;  // the bar's value for that page
  void GlideTo(int page);
  void Hold();
  void LetGo();
  void ShowPage(int page);

  engine::Table self_;
  int count_ = 0, page_ = 0;
  int shown_page_ = -1;  // by the marks
  std::vector<engine::Ref<engine::SceneObject>> marks_;

  int target_page_ = 0;
  bool is_held_ = false, is_gliding_ = false;
  float speed_ = 0;
};

}  // namespace pelm
