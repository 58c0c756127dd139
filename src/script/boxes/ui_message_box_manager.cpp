/*
 * Keeps one message box on screen and a stack of those it has displaced. Showing a box moves the
 * current one from the panel to saved_, and closing it shows the last saved one again. Boxes move
 * between the two as shared pointers, and an unanswered box runs its GoneFunc when the last
 * pointer is dropped, so the place where a pointer is let go decides when that callback runs.
 */
#include "script/boxes/ui_message_box_manager.h"

#include <algorithm>

#include "config/visit.h"
#include "engine/base/service.h"
#include "engine/object/scene_object.h"
#include "engine/ui/canvas.h"
#include "script/boxes/ui_message_box_update.h"
#include "script/panels/panel_manager.h"

namespace pelm {

static constexpr int kOrder = 1100;  // before every panel, and before the black of a fade

UI_MessageBox_Manager& UI_MessageBox_Manager::GetInst() { return OfVisit<UI_MessageBox_Manager>(); }

// A box without NeedUnique never matches: it doesn't block another with its text, and Close can't
// find it by that text.
static bool IsUniqueWith(const std::string& text, const MessageBox* box) {
  return box && box->info.NeedUnique && box->info.ContentText == text;
}

bool UI_MessageBox_Manager::IsOnScreen(const std::string& text) const {
  return panel_ && IsUniqueWith(text, panel_->Shown());
}

bool UI_MessageBox_Manager::HasText(const std::string& text) const {
  return IsOnScreen(text) ||
         std::ranges::any_of(saved_, [&](const auto& box) { return IsUniqueWith(text, box.get()); });
}

bool UI_MessageBox_Manager::ShowMessageBox_OKCancel(UI_MessageBox_Info info) {
  // The refusal comes before anything is taken off the screen, so the box there stays as it was.
  if (info.NeedUnique && HasText(info.ContentText)) return false;
  if (auto former = TakeFromScreen()) saved_.push_back(std::move(former));
  return Show(std::make_shared<MessageBox>(std::move(info)));
}

bool UI_MessageBox_Manager::ShowMessageBox_OK(UI_MessageBox_Info info) {
  info.CancelBtnShow = false;
  return ShowMessageBox_OKCancel(std::move(info));
}

bool UI_MessageBox_Manager::ShowMessageBox_Tips(std::string contentText, UI_MessageBox_Info::Action bgFunc) {
  return ShowMessageBox_OKCancel({.ContentText = std::move(contentText),
                                  .BGFunc = std::move(bgFunc),
                                  .CancelBtnShow = false,
                                  .OkBtnShow = false,
                                  .BGBtnShow = true});
}

// The callback captures box by reference, so it has to run before CreatePanel returns. Both
// callers have emptied panel_ through TakeFromScreen, so if it is set at the end, it is this new
// panel.
bool UI_MessageBox_Manager::Show(std::shared_ptr<MessageBox> box) {
  PanelManager::CreatePanel(
      "UIPrefab/UI_MessageBox_Local",
      [&](engine::SceneObject& panel) {
        auto& layer = panel.GetOrAdd<engine::Canvas>();
        layer.own_order = true;
        layer.order = kOrder;
        panel_ = panel.Get<UI_MessageBox_Update>();
        if (panel_) panel_->Show(std::move(box));
      },
      true);
  return static_cast<bool>(panel_);
}

std::shared_ptr<MessageBox> UI_MessageBox_Manager::TakeFromScreen() {
  const auto panel = std::exchange(panel_, nullptr);
  return panel ? panel->CloseUI() : nullptr;
}

// If A, B and C were shown in turn, saved_ holds A and B; closing C shows B again and leaves A
// saved.
void UI_MessageBox_Manager::CloseUI() {
  const auto closed = TakeFromScreen();  // its callback comes last, and may show the next one
  if (saved_.empty()) return;
  auto former = std::move(saved_.back());
  saved_.pop_back();
  Show(std::move(former));
}

void UI_MessageBox_Manager::Close(const std::string& text) {
  if (IsOnScreen(text)) return CloseUI();
  const auto box = std::ranges::find_if(saved_, [&](const auto& box) { return IsUniqueWith(text, box.get()); });
  if (box == saved_.end()) return;
  // Erasing the pointer in place could run GoneFunc in the middle of a change to saved_, and that
  // callback may show or close boxes itself.
  const auto closed = std::move(*box);  // its callback comes last
  saved_.erase(box);
}

// Both locals are dropped after the manager is empty, so a box that a GoneFunc shows now isn't
// cleared with the others.
void UI_MessageBox_Manager::ClearAll() {
  const auto closed = TakeFromScreen();
  const auto forgotten = std::exchange(saved_, {});
}

}  // namespace pelm
