#pragma once

#include "ui/lists/parts/item_groups.h"
#include "ui/lists/parts/item_pool.h"
#include "ui/lists/parts/snapping_list.h"

namespace pelm {

/// A vertical list of groups that open and close: a header, and below it the items of the group.
///
/// Items are numbered through all groups.
class UIGroupWarpContent : public SnappingList {
 public:
  UIGroupWarpContent();

  ItemTemplate goHeaderPrefab;
  float headerHeight = 0, cellHeight = 0, heightSpace = 0;
  float viewPixel = 200;  // from the top of the view, in which there are items
  bool topHover = true;   // the header of an open group stays in view while the group does

  /// Is told which header or item to fill: it is a copy of the template of that name. A script's onInitializeItemLua is
  /// called after it, with the same arguments.
  std::function<void(engine::SceneObject& item, const std::string& original, int index, bool is_open)> onInitializeItem;

  void Init(std::vector<int> counts);  // begins anew, with so many items in each group. All are closed
  void AddHeader(int count);           // one more group, which is open
  void AddItem(int group, int count);
  void DelItem(int group, int count);  // the last ones of the group
  int GetGroupCount(int group) const { return groups_.Has(group) ? groups_.ItemsIn(group) : -1; }

  void ClickHeader(int group);              // opens or closes it
  void SetGroupOpen(int group, bool open);  // is seen when the list moves

  // The group of an item, and its place there; -1 if there is no such item.
  int GetItemGroupId(int index) const { return groups_.FindItem(index).group; }
  int GetItemIndexInGroup(int index) const { return groups_.FindItem(index).item; }

  // Fill again what is in view.
  void RefreshHeader(int group);
  void RefreshGroup(int group);
  void RefreshAll();

  void ResetPos();

  static void Describe(engine::TypeOf<UIGroupWarpContent>& type);

 private:
  void OnCreate() override { Build(); }
  void OnDestroy() override;
  void Scrolled() override { LayOut(); }
  void TellStop() override;

  void Build();
  void OpenPools();
  void Resize(int group, int count);
  void FitContent();
  void LayOut();

  using Entry = ItemGroups::Entry;
  ItemPool& PoolFor(Entry entry) { return entry.IsHeader() ? header_pool_ : item_pool_; }
  int IndexOf(Entry entry) const { return entry.IsHeader() ? entry.group : groups_.NumberOf(entry); }
  engine::SceneObject* Lend(int place);
  void Place(engine::SceneObject& item, int place) const;
  void Fill(engine::SceneObject& item, int place);

  std::vector<int> requested_;  // by Init, which may come before the list is active
  ItemGroups groups_;
  ItemPool item_pool_, header_pool_;
};

}  // namespace pelm
