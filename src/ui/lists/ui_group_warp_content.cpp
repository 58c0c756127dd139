/*
 * Shows groups of entries by translating between three ways to count: a place among all headers
 * and items, which items_ works with; an Entry of group and item; and the index that pools and
 * callbacks get. groups_ holds the counts and finds what is in view, and each change ends in
 * FitContent and LayOut. Since take_back looks up the place in groups_ to find the right pool,
 * items must go back before groups_ forgets or renumbers their places.
 */
#include "ui/lists/ui_group_warp_content.h"

#include "engine/ui/controls/scroll_view.h"
#include "ui/layout/area_length.h"
#include "ui/script_call.h"

namespace pelm {

using engine::SceneObject;

UIGroupWarpContent::UIGroupWarpContent() {
  items_.lend = [this](int place) { return Lend(place); };
  items_.take_back = [this](SceneObject& item, int place) {
    const Entry entry = groups_.At(place);
    PoolFor(entry).TakeBack(item, IndexOf(entry));
  };
  items_.place = [this](SceneObject& item, int place) { Place(item, place); };
  items_.fill = [this](SceneObject& item, int place) { Fill(item, place); };
}

// ---- Groups

void UIGroupWarpContent::Init(std::vector<int> counts) {
  // Kept because Build does nothing until the list has been active; OnCreate then builds from it.
  // Empty counts leave the list as it is.
  requested_ = std::move(counts);
  Build();
}

void UIGroupWarpContent::Build() {
  if (!WasActive() || requested_.empty() || !HasParts("UIGroupWarpContent", &goHeaderPrefab)) return;
  OpenPools();
  // Items go back while groups_ still knows whether each is a header or an item.
  items_.Clear();
  groups_.Clear();
  // A count below 0 makes an empty group.
  for (int count : requested_) groups_.Add(std::max(count, 0), false);
  FitContent();
  LayOut();
}

void UIGroupWarpContent::OpenPools() {
  item_pool_.Open(goItemPrefab, 4, content->object(), *this);
  header_pool_.Open(goHeaderPrefab, 2, content->object(), *this);
  FollowView();
}

void UIGroupWarpContent::AddHeader(int count) {
  if (!HasParts("UIGroupWarpContent", &goHeaderPrefab)) return;
  // A list can begin with AddHeader, without Init, so the pools may not be open yet.
  if (!header_pool_.IsOpen()) OpenPools();
  groups_.Add(std::max(count, 0), true);
  FitContent();
  LayOut();
}

void UIGroupWarpContent::AddItem(int group, int count) {
  if (!groups_.Has(group) || count < 1) return;
  // Uses the old counts, so it comes before Resize. In a group of 3 items, new ones go in at
  // {group, 3}, right behind the last, and what follows moves on by count.
  items_.Insert(groups_.PlaceOf({group, groups_.ItemsIn(group)}), count);
  Resize(group, groups_.ItemsIn(group) + count);
}

void UIGroupWarpContent::DelItem(int group, int count) {
  // Asking for more than the group has erases nothing, rather than all of it.
  if (!groups_.Has(group) || count < 1 || count > groups_.ItemsIn(group)) return;
  // Of 5 items, erasing 2 starts at item 3. This precedes Resize because the place, and the pool
  // each item returns to, are looked up with the old counts.
  items_.Erase(groups_.PlaceOf({group, groups_.ItemsIn(group) - count}), count);
  Resize(group, groups_.ItemsIn(group) - count);
}

void UIGroupWarpContent::Resize(int group, int count) {
  groups_.Resize(group, count);
  FitContent();
  LayOut();
}

void UIGroupWarpContent::ClickHeader(int group) {
  if (!groups_.Has(group)) return;
  // items_ hears of no insert or erase: opening a group changes what is in view, not the places.
  groups_.SetOpen(group, !groups_.IsOpen(group));
  // Filled again because the callbacks are told whether the group is open.
  RefreshHeader(group);
  LayOut();
  FitContent();
}

void UIGroupWarpContent::SetGroupOpen(int group, bool open) {
  if (groups_.Has(group)) groups_.SetOpen(group, open);
}

// ---- The layout

void UIGroupWarpContent::FitContent() {
  groups_.SetSizes({headerHeight, cellHeight, heightSpace});
  if (content) SetLength(*content, engine::kVertical, groups_.Height());
}

void UIGroupWarpContent::LayOut() {
  // Set here too, since scrolling calls only this method and scripts can change the sizes at any
  // time.
  groups_.SetSizes({headerHeight, cellHeight, heightSpace});
  if (content) items_.Show(groups_.InView(content->AnchoredPosition().y, viewPixel));
}

SceneObject* UIGroupWarpContent::Lend(int place) {
  const Entry entry = groups_.At(place);
  SceneObject* item = PoolFor(entry).Lend(IndexOf(entry));
  // A hovering header lies over items, so it has to come after them among the children to be drawn
  // on top.
  if (item) item->SetSiblingIndex(entry.IsHeader() ? content->object().ChildCount() : 0);  // headers are in front
  return item;
}

void UIGroupWarpContent::Place(SceneObject& item, int place) const {
  const Entry entry = groups_.At(place);
  // Every layout places the items again, which is how a hovering header keeps up with the
  // scrolling. Only the height is set; x and z stay as they are in the copy.
  const bool hovers = topHover && entry.IsHeader();
  engine::Vector3 position = item.LocalPosition();
  position.y = -(hovers ? groups_.HoveringTop(entry.group, content->AnchoredPosition().y) : groups_.TopOf(entry));
  item.SetLocalPosition(position);
}

void UIGroupWarpContent::Fill(SceneObject& item, int place) {
  const Entry entry = groups_.At(place);
  // The template's name tells the callbacks which kind they fill. An index alone wouldn't, as
  // headers count by group and items through all groups.
  const std::string original = entry.IsHeader() ? goHeaderPrefab->name : goItemPrefab->name;
  const int index = IndexOf(entry);
  const bool is_open = entry.IsHeader() && groups_.IsOpen(entry.group);
  if (onInitializeItem) onInitializeItem(item, original, index, is_open);
  CallWithSelf(onInitializeItemLua, self_, item, original, index, is_open);
}

void UIGroupWarpContent::TellStop() {
  if (onStop) onStop();
  onStopLua();
}

void UIGroupWarpContent::ResetPos() {
  if (scrollRect) RewindContent(*scrollRect, engine::kVertical);
}

// ---- Filling

void UIGroupWarpContent::RefreshHeader(int group) {
  if (groups_.Has(group)) items_.Fill(groups_.PlaceOf({group, -1}));
}

void UIGroupWarpContent::RefreshGroup(int group) {
  for (int place : items_.Entries()) {
    const Entry entry = groups_.At(place);
    if (entry.group == group && !entry.IsHeader()) items_.Fill(place);
  }
  RefreshHeader(group);
}

void UIGroupWarpContent::RefreshAll() {
  // Groups are gathered before anything is filled, since filling runs scripts that may change what
  // is in view.
  std::vector<int> groups;
  for (int place : items_.Entries()) {
    const Entry entry = groups_.At(place);
    if (entry.IsHeader()) groups.push_back(entry.group);
  }
  for (int group : groups) {
    RefreshHeader(group);  // scripts may rely on it before the items, and after them
    RefreshGroup(group);
  }
}

void UIGroupWarpContent::OnDestroy() {
  // Items return to their pools first, and only then do the pools close.
  SnappingList::OnDestroy();
  item_pool_.Close();
  header_pool_.Close();
}

void UIGroupWarpContent::Describe(engine::TypeOf<UIGroupWarpContent>& type) {
  type.ForScripts()
      .Base<SnappingList>()
      .Field<&UIGroupWarpContent::goHeaderPrefab>()
      .Field<&UIGroupWarpContent::topHover>()
      .Field<&UIGroupWarpContent::cellHeight>()
      .Field<&UIGroupWarpContent::headerHeight>()
      .Field<&UIGroupWarpContent::heightSpace>()
      .Field<&UIGroupWarpContent::viewPixel>()
      .Method<&UIGroupWarpContent::Init>()
      .Method<&UIGroupWarpContent::GetItemIndexInGroup>()
      .Method<&UIGroupWarpContent::GetItemGroupId>()
      .Method<&UIGroupWarpContent::SetGroupOpen>()
      .Method<&UIGroupWarpContent::GetGroupCount>()
      .Method<&UIGroupWarpContent::AddHeader>()
      .Method<&UIGroupWarpContent::AddItem>()
      .Method<&UIGroupWarpContent::DelItem>()
      .Method<&UIGroupWarpContent::ResetPos>()
      .Method<&UIGroupWarpContent::ClickHeader>()
      .Method<&UIGroupWarpContent::RefreshHeader>()
      .Method<&UIGroupWarpContent::RefreshGroup>()
      .Method<&UIGroupWarpContent::RefreshAll>();
}

}  // namespace pelm
