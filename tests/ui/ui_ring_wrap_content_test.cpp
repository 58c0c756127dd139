/*
 * Checks a list whose items lie on a circle that a finger turns. The fixture switches the scroll
 * view off, so what moves the content is the ring alone, and places an item every 30 + 6 = 36
 * degrees. Tests turn the ring along an arc, let time pass for it to settle, and then compare its
 * angle with the items that exist.
 */
#include "ui/lists/ui_ring_wrap_content.h"

#include <gmock/gmock.h>

#include "tests/ui/list_world.h"

namespace {

using engine::Vector2;
using pelm::UIRingWrapContent;

class RingList : public tests::ListWorld {
 protected:
  RingList() {
    view.SetEnabled(false);
    content.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    content.SetAnchoredPosition({0, 0});
    list.m_Content = content;
    list.m_ItemPrefab = engine::Ref(original);
    list.m_Radius = 100;
    list.m_OneItemAngle = 30;
    list.m_ItemOffsetAngle = 6;
    list.onInitializeItem = [this](engine::SceneObject& item, int index) { Mark(item, index); };
  }
  /// Along the circle on the left side, upwards.
  void Turn(int degrees) {
    // Angle 0 is straight above the middle at (500, 500) and 90 to its left. Steps of 4 needn't
    // hit the end: a turn of 150 stops at 16, not at 14.
    const auto at = [](int angle) {
      const float radians = static_cast<float>(angle) / engine::kDegrees;
      return Vector2(500 - 120 * std::sin(radians), 500 + 120 * std::cos(radians));
    };
    finger.Press(at(170));
    for (int angle = 164; angle >= 164 - degrees; angle -= 4) finger.Move(at(angle));
    finger.Release();
  }
  // Signed, so that a clockwise turn reads -81 and not 279.
  float Angle() const { return engine::DeltaAngle(0, content.object().Euler().z); }

  UIRingWrapContent& list = view.object().Add<UIRingWrapContent>();
  tests::Finger finger;
};

TEST_F(RingList, HasItemsForTheArcInView) {
  list.InitItem(10);
  EXPECT_EQ(Entries(), Range(0, 4));
  EXPECT_NEAR(Items()[1].x, 100 * std::cos(36 / engine::kDegrees), 0.01f);
  EXPECT_GT(Items()[1].y, 0);
  Turn(80);
  Seconds(0.5f);
  EXPECT_NEAR(Angle(), -81, 0.5f);
  EXPECT_EQ(Entries(), Range(1, 6));
  for (const auto* item : content.object().Children()) EXPECT_NEAR(item->Up().y, 1, 0.01f) << "upright";

  list.ReCreateAll();
  Frames(2);
  EXPECT_EQ(Angle(), 0);
  for (const auto* item : content.object().Children()) EXPECT_NEAR(item->Up().y, 1, 0.01f) << "upright from the start";

  list.SetDirection(static_cast<int>(pelm::RingDirection::contraclockwise));
  list.InitItem(10);
  EXPECT_LT(Items()[1].y, 0);
}

TEST_F(RingList, TurnsBackAtItsEnds) {
  // Four items fit at 36 degrees each, so six may turn by 2 * 36 = 72 and three not at all; a loop
  // rests where the finger leaves it.
  const struct {
    int count, turn;
    pelm::RingShowType type;
    float rest;
  } rows[] = {{6, 150, pelm::RingShowType::Normal, -72},  // two more than there is room for
              {6, 150, pelm::RingShowType::Loop, -149},
              {3, 60, pelm::RingShowType::Normal, 0},
              {0, 60, pelm::RingShowType::Normal, 0}};
  for (const auto& row : rows) {
    list.SetShowType(static_cast<int>(row.type));
    list.InitItem(row.count);
    Frames();
    Turn(row.turn);
    Seconds(1.5f);
    EXPECT_NEAR(Angle(), row.rest, 0.5f) << row.count;
  }
}

TEST_F(RingList, TurnsBackAlsoWhenItWasHiddenUnderTheFinger) {
  list.InitItem(3);
  finger.Press({400, 500});
  for (int y = 520; y <= 600; y += 20) finger.Move({400, static_cast<float>(y)});
  Frames(20);
  EXPECT_GT(std::abs(Angle()), 10);
  // The release comes while the list is hidden, so the way back has to begin when it is shown
  // again.
  view.object().SetActive(false);
  finger.Release();
  view.object().SetActive(true);
  Seconds(1.5f);
  EXPECT_NEAR(Angle(), 0, 0.5f);
}

TEST_F(RingList, GetsAndLosesItems) {
  list.InitItem(3);
  list.AddItem();
  EXPECT_EQ(Entries(), Range(0, 4));
  Filled();
  list.DelItem(1);
  EXPECT_EQ(Entries(), Range(0, 3));
  EXPECT_EQ(Filled(), Range(1, 3)) << "those behind it";
  list.RemoveItem(-1);
  list.RemoveItem(9);
  list.UpdateItemData(0, {});
  std::vector<int> updated;
  list.onInitializeItemLua = [&](engine::Value, engine::SceneObject*, int index) { updated.push_back(index); };
  // The number counts from 1, and the index that arrives from 0.
  list.UpdateItemData(1, {});
  EXPECT_EQ(updated, Range(0, 1));
  EXPECT_TRUE(Filled().empty());
}

TEST_F(RingList, TakesAFingerInItsMiddleAndItemsWithoutAnAngle) {
  list.InitItem(10);
  finger.Press({500, 520});
  // In the middle itself a direction has no angle, and a NaN computed from it would stay in the
  // turn for good.
  finger.Move({500, 500});
  finger.Move({500, 490});
  finger.Release();
  Seconds(1);
  EXPECT_TRUE(std::isfinite(Angle()));
  // With no angle between two items, a division by it has no finite result.
  list.m_OneItemAngle = list.m_ItemOffsetAngle = 0;
  list.InitItem(10);
  Turn(40);
  Seconds(1);
  EXPECT_TRUE(std::isfinite(Angle()));
}

}  // namespace
