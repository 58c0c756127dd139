#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/event/event.h"
#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"
#include "engine/ui/area.h"
#include "ui/lists/parts/entry_line.h"
#include "ui/lists/parts/item_pool.h"
#include "ui/lists/parts/live_items.h"

namespace pelm {

class ReScrollRect;

/// An entry of a list whose items have different sizes.
struct ListItemData {
  int index = 0;  // in the list, or among those that wait with it
  engine::Vector2 itemSize{0, 0};

  static void Describe(engine::TypeOf<ListItemData>& type);
};

/// A list whose items have different sizes, such as a chat: below each other or side by side, from the content's upper
/// left. It needs a ReScrollRect on its object.
///
/// It can get longer at both ends. Entries that were queued there come in when the player drags the list to that end;
/// if there are none, a script is asked for some first.
class UIDiffSizeWarpContent : public engine::Behaviour, public engine::PointerClickHandler {
 public:
  UIDiffSizeWarpContent();

  enum class Layout { Vertical, Horizontal };
  enum class Alignment { Left, Mid, Right, Top, Bottom };
  Layout layout = Layout::Vertical;
  engine::Vector2 spacing{0, 0};
  bool needMoveTop = true;  // a new entry at the end of a vertical list comes into view
  ItemTemplate itemPrefab;
  Alignment alignment = Alignment::Left;  // for scripts, the list doesn't heed it

  /// Is told which item to fill for which index. A script's onInitializeItemLua is called after it.
  std::function<void(engine::SceneObject& item, int index)> onInitializeItem;
  engine::Callable onInitializeItemLua;
  void SetSelf(engine::Table self) { self_ = std::move(self); }  // comes first in all calls of scripts

  // ---- Entries
  enum class LoadType { Top, Default, Bottom };  // queued before the first, at the end now, queued behind the last
  /// Indices count from 0: in the list, and in each queue.
  void AddItem(int index, engine::Vector2 size, LoadType mode = LoadType::Default);
  void ClearItems();  // but not what is queued
  void Refresh();     // lays out again

  // Called when the player has dragged the list to an end where nothing is queued, and when what was queued has come in
  // but isn't shown yet.
  engine::Callable onLoadHistoryItemLua, onHistoryAddLua;  // before the first
  engine::Callable onLoadNewItemLua, onNewItemAddLua;      // behind the last

  const std::vector<ListItemData>& Data() const { return data_; }
  void SetData(std::vector<ListItemData> data);
  std::vector<ListItemData> QueuedAtTop() const { return {top_.queue.begin() + top_.leaving, top_.queue.end()}; }
  void SetQueuedAtTop(const std::vector<ListItemData>& queue);

  // ---- For derived classes.
  virtual void OnProgress(float /*part*/) {}  // how far it is scrolled, 0 to 1
  virtual void OnClick(int /*index*/) {}
  void OnPointerClick(engine::PointerEvent& event) override;

  ReScrollRect* _ScrollRect() const;  // on its object
  engine::Area* _Content() const;

  static void Describe(engine::TypeOf<UIDiffSizeWarpContent>& type);

 private:
  /// One end of the list, where more can come in.
  struct End {
    std::vector<ListItemData> queue;
    int leaving = 0;      // that are on their way from there into the list
    bool is_open = true;  // for the next ones
  };

  void OnDestroy() override { items_.Clear(); }

  void SetUp();
  void Measure();
  void ShowEnd();
  void FitContent();
  engine::Axis Axis() const { return layout == Layout::Vertical ? engine::kVertical : engine::kHorizontal; }
  int FirstIndex() const;
  engine::Vector2 PlaceOf(int index) const;
  void Scrolled();

  // What happens at the ends.
  void FollowFinger();
  void EndDrag(engine::Vector2 finger);
  engine::Routine Load(End& end);
  engine::Routine TakeIn(End& end);

  std::vector<ListItemData> data_;
  EntryLine line_;  // where they lie
  std::optional<std::pair<Layout, float>> measured_for_;
  LiveItems items_;
  ItemPool pool_;
  engine::Table self_;

  bool is_set_up_ = false;
  engine::Ref<ReScrollRect> view_;
  engine::Vector2 view_size_{0, 0};
  engine::Subscription scrolling_;
  int first_index_ = 0;  // when it was laid out

  End top_, bottom_;
  engine::Vector2 drag_began_{0, 0}, drag_ended_{0, 0};  // in pixels
};

}  // namespace pelm
