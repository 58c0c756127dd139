// What a frame of a scrolling list costs with 100, 10,000 and 1,000,000 entries: the same, within a fifth. And what it
// costs to fill one with a million entries: no more than half as much again as a vector of them.

#include <benchmark/benchmark.h>

#include <cmath>

#include "assets/pools/pool_module.h"
#include "bench/bound.h"
#include "engine/frame/run_frame.h"
#include "engine/object/scenes.h"
#include "engine/ui/canvas.h"
#include "framework/game_modules.h"
#include "ui/lists/ui_diff_size_warp_content.h"
#include "ui/lists/ui_group_warp_content.h"
#include "ui/lists/ui_ring_wrap_content.h"
#include "ui/lists/ui_warp_content.h"
#include "ui/scroll/re_scroll_rect.h"

namespace {

using engine::Area;
using engine::SceneObject;
using engine::The;

/// A view on a list, and an item for it.
struct View {
  View() {
    // A view is built for each run of a benchmark, but the module must be registered just once in
    // the process. The comma expression registers it and then yields `true` for the static.
    static const bool once =
        (The<pelm::GameModules>().RegisterModule("PoolModule", std::make_shared<pelm::PoolModule>()), true);
    static_cast<void>(once);
    canvas.Add<engine::Canvas>();
    Area::On(view.object()).SetSize({400, 400});
    view.content = content;
    view.ends = engine::ScrollView::Ends::Open;
    // List and item are both fixed by their upper left corner, so moving the content up by some
    // distance scrolls the list by as much.
    for (Area* area : {&content, &original.Add<Area>()}) {
      area->SetAnchors({0, 1}, {0, 1});
      area->SetPivot({0, 1});
    }
    // The original serves as the pattern for the items and isn't to be seen itself.
    original.SetActive(false);
  }
  ~View() {
    // Canvas and original are separate roots in the scene, so each must be destroyed. The empty
    // frame then gives the engine a chance to finish before the next view is built.
    canvas.DestroyNow();
    original.DestroyNow();
    engine::RunFrame(0);
  }
  template <class List>
  List& Add() {
    // Called from the member initialisers of the derived types, which works because the `View`
    // part, with its canvas and scroll view, is complete by then.
    return view.object().Add<List>();
  }

  SceneObject& canvas = The<engine::Scenes>().Active().Create("canvas");
  pelm::ReScrollRect& view = canvas.AddChild("view").Add<pelm::ReScrollRect>();
  Area& content = view.object().AddChild("content").Add<Area>();
  SceneObject& original = The<engine::Scenes>().Active().Create("Item");
};

template <class List>
void Use(View& view, List& list) {
  list.scrollRect = view.view;
  list.content = view.content;
  list.goItemPrefab = engine::Ref(view.original);
}

struct Fixed : View {
  // Eight rows of 50 fill the view of 400, so ten leave two to spare while it scrolls.
  explicit Fixed(int per_line = 1) {
    Use(*this, list);
    list.arrangement = pelm::UIWarpContent::Arrangement::Vertical;
    list.cellHeight = 50;
    list.viewCount = 10;
    list.maxPerLine = per_line;
  }
  void Fill(int count) { list.Init(count); }
  pelm::UIWarpContent& list = Add<pelm::UIWarpContent>();
};

struct Grid : Fixed {
  // With four to a line, a million entries make 250,000 lines.
  Grid() : Fixed(4) {}
};

struct Groups : View {
  Groups() {
    Use(*this, list);
    list.goHeaderPrefab = engine::Ref(original);
    list.cellHeight = list.headerHeight = 50;
    list.viewPixel = 400;
  }
  void Fill(int count) {
    // Each group has a header and 9 items, so the lines add up to `count`: 100 gives 10 headers
    // and 90 items. All groups are opened, since closed ones would leave just the headers to
    // scroll. `count` should be a multiple of 10.
    list.Init(std::vector<int>(count / 10, 9));
    for (int i = 0; i < count / 10; ++i) list.SetGroupOpen(i, true);
  }
  pelm::UIGroupWarpContent& list = Add<pelm::UIGroupWarpContent>();
};

std::vector<pelm::ListItemData> Entries(int count) {
  std::vector<pelm::ListItemData> entries;
  // Heights go from 40 to 59 and repeat, so a position can't be had by multiplying one height.
  for (int i = 0; i < count; ++i) entries.push_back({i, {100, static_cast<float>(40 + i % 20)}});
  return entries;
}

struct Sizes : View {
  Sizes() {
    list.itemPrefab = engine::Ref(original);
    list.needMoveTop = false;
    list.ClearItems();
  }
  void Fill(int count) {
    list.SetData(Entries(count));
    list.Refresh();
  }
  pelm::UIDiffSizeWarpContent& list = Add<pelm::UIDiffSizeWarpContent>();
};

struct Ring : View {
  Ring() {
    list.m_Content = content;
    list.m_ItemPrefab = engine::Ref(original);
    list.m_OneItemAngle = 30;
    list.m_ViewItemNum = 10;
    list.SetShowType(static_cast<int>(pelm::RingShowType::Loop));
  }
  void Fill(int count) { list.InitItem(count); }
  pelm::UIRingWrapContent& list = Add<pelm::UIRingWrapContent>();
};

engine::PointerEvent FingerAt(float angle) {
  engine::PointerEvent event;
  // The finger moves on a circle of 100 around the middle of a 1334 x 750 screen. The angle is in
  // radians: 0 gives (667, 475), a quarter turn (767, 375).
  event.position = engine::Vector2(667 + 100 * std::sin(angle), 375 + 100 * std::cos(angle));
  return event;
}

/// To and fro, half an item in each frame.
template <class List>
void ScrollingFrame(benchmark::State& state) {
  List list;
  list.Fill(static_cast<int>(state.range(0)));
  // A ring is turned by dragging and not by moving its content, so the finger is put down once
  // before the loop.
  if constexpr (std::is_same_v<List, Ring>) {
    engine::PointerEvent event = FingerAt(3);
    list.list.OnBeginDrag(event);
  }
  for (int frame = 0; auto _ : state) {
    // Runs down from 19 to 0, up to 20 and down again, with a period of 40 frames. It never
    // depends on the number of entries, so lists of all lengths make the same movement.
    const int place = std::abs(++frame % 40 - 20);
    if constexpr (std::is_same_v<List, Ring>) {
      engine::PointerEvent event = FingerAt(3 - static_cast<float>(place) * 0.1f);
      list.list.OnDrag(event);
    } else {
      // A step of 25 is half a row of 50. The furthest point is 500, which even 100 entries in
      // lines of four, 1,250 high, can reach.
      list.content.SetAnchoredPosition({0, static_cast<float>(place) * 25});
    }
    engine::RunFrame(1 / 60.0f);
  }
}
BENCHMARK(ScrollingFrame<Fixed>)->Arg(100)->Arg(10'000)->Arg(1'000'000);
BENCHMARK(ScrollingFrame<Grid>)->Arg(100)->Arg(10'000)->Arg(1'000'000);
BENCHMARK(ScrollingFrame<Groups>)->Arg(100)->Arg(10'000)->Arg(1'000'000);
BENCHMARK(ScrollingFrame<Sizes>)->Arg(100)->Arg(10'000)->Arg(1'000'000);
BENCHMARK(ScrollingFrame<Ring>)->Arg(100)->Arg(10'000)->Arg(1'000'000);

template <class List>
void FillWithAMillion(benchmark::State& state) {
  List list;
  // The list is kept between passes, so each pass after the first refills one that is full
  // already.
  for (auto _ : state) list.Fill(1'000'000);
}
void FillAVectorWithAMillion(benchmark::State& state) {
  std::vector<pelm::ListItemData> held;
  // Making the entries and freeing those of the pass before are both timed.
  for (auto _ : state) held = Entries(1'000'000);
}
BENCHMARK(FillAVectorWithAMillion);
BENCHMARK(FillWithAMillion<Fixed>);
BENCHMARK(FillWithAMillion<Groups>);
BENCHMARK(FillWithAMillion<Sizes>);
BENCHMARK(FillWithAMillion<Ring>);

void AddAMillionOneByOne(benchmark::State& state) {
  Sizes list;
  for (auto _ : state) {
    // Emptied within the loop, so that each pass adds to an empty list and doesn't pile up another
    // million.
    list.list.ClearItems();
    for (int i = 0; i < 1'000'000; ++i) list.list.AddItem(i, {100, 40});
  }
}
BENCHMARK(AddAMillionOneByOne);

// The names have to match the registered ones in full, with type and count. If a frame with 100
// entries takes 50 microseconds, one with a million may take 60.
const bench::Bound kScrollingFrameFixed("ScrollingFrame<Fixed>/1000000", 1.2, "ScrollingFrame<Fixed>/100");
const bench::Bound kScrollingFrameGrid("ScrollingFrame<Grid>/1000000", 1.2, "ScrollingFrame<Grid>/100");
const bench::Bound kScrollingFrameGroups("ScrollingFrame<Groups>/1000000", 1.2, "ScrollingFrame<Groups>/100");
const bench::Bound kScrollingFrameSizes("ScrollingFrame<Sizes>/1000000", 1.2, "ScrollingFrame<Sizes>/100");
const bench::Bound kScrollingFrameRing("ScrollingFrame<Ring>/1000000", 1.2, "ScrollingFrame<Ring>/100");

}  // namespace
