#include "engine/animation/clip_file.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/state_machine.h"
#include "engine/asset/template.h"
#include "engine/register.h"
#include "engine/ui/canvas_group.h"
#include "tests/support/world.h"

namespace engine {
namespace {

Curve Keys(const std::vector<std::vector<float>>& rows) { return ToValue(rows).As<Curve>(); }

TEST(CurveTest, RunsThroughItsKeysWithTheirSlopes) {
  struct {
    Curve curve;
    float time, want;
  } rows[] = {
      {Keys({{0, 0}, {2, 4}}), 0.5f, 1},                   // straight
      {Keys({{0, 0}, {2, 4}}), -1, 0},                     // held before
      {Keys({{0, 0}, {2, 4}}), 9, 4},                      // and after
      {Keys({{0, 0, 0}, {1, 1, 0}}), 0.25f, 0.15625f},     // gentle at both ends
      {Keys({{0, 0, 9, 1}, {1, 1, 1, 9}}), 0.25f, 0.25f},  // the sides that face each other count
      {Keys({{0, 0}, {1, 1}, {2, 0}}), 0.5f, 0.625f},      // smooth over the top
      {Curve(), 1, 0},
  };
  for (const auto& row : rows) EXPECT_FLOAT_EQ(row.curve.At(row.time), row.want) << row.time;
  EXPECT_THROW(Keys({{1, 0}, {0, 0}}), BadValue);
  EXPECT_THROW(Keys({{1}}), BadValue);
  EXPECT_EQ(Wrapped(2.5f, 1, Wrap::Loop), 0.5f);
  EXPECT_EQ(Wrapped(2.5f, 0, Wrap::Loop), 0);
}

class AnimationTest : public tests::World {
 protected:
  AnimationTest() { RegisterEngine(); }

  static std::shared_ptr<Clip> MakeClip(std::string name, float length, float height = 0, Wrap wrap = Wrap::Once) {
    auto clip = std::make_shared<Clip>();
    clip->name = std::move(name);
    clip->wrap = wrap;
    clip->SetLength(length);
    clip->SetCurves({{".", {{"position.y", Keys({{0, height}})}}}});
    return clip;
  }

  ClipPlayer& MakeDoll() {
    ClipPlayer& player = Make("Doll").Add<ClipPlayer>();
    player.SetClips(
        {MakeClip("Idle", 1, 0, Wrap::Loop), MakeClip("Walk", 1, 10, Wrap::Loop), MakeClip("Hit", 0.5f, 20)});
    return player;
  }
};

TEST_F(AnimationTest, AClipIsTheSameAsTextAndAsBytes) {
  files["notice.clip.json"] = R"({ "wrap": "Loop", "length": 3, "curves": {
    ".": { "Image.color.a": [[0, 1], [1, 0.5], [2, 0]], "position.y": [[0, 0, 1, 2], [1, 10]] },
    "Hand/Sign": { "rotation.z": [[0, 0], [1, 90]] } } })";
  const auto text = The<Resources>().Load<Clip>("notice");
  const std::string whole = WriteClipBytes(*text);
  const auto bytes = ReadClipBytes({.path = "notice.clip", .bytes = whole});
  for (const Field& field : Type::Of<Clip>().Fields())
    EXPECT_TRUE(field.get(bytes.get()) == field.get(text.get())) << field.name;

  for (size_t size = 0; size < whole.size(); ++size) {
    EXPECT_THROW(ReadClipBytes({.bytes = whole.substr(0, size)}), std::runtime_error) << "cut after " << size;
  }
}

TEST_F(AnimationTest, AClipFileMovesTurnsAndFadesWhatItNames) {
  files["notice.clip.json"] = R"({ "curves": {
    ".": { "CanvasGroup.alpha": [[0, 1], [2, 0]], "position.y": [[0, 0], [1, 10]] },
    "Hand/Sign": { "rotation.z": [[0, 0], [1, 90]] } } })";
  files["notice.template.json"] = R"({ "CanvasGroup": {}, "ClipPlayer": { "clips": ["notice"] }, "position": [5, 0, 0],
    "children": [{ "name": "Hand", "children": [{ "name": "Sign" }] }] })";
  SceneObject& notice = The<Resources>().Load<Template>("notice")->Copy();
  ClipPlayer& player = *notice.Get<ClipPlayer>();
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_EQ(player.Find("notice")->Length(), 2);
  Frames(3, 0.5f);
  EXPECT_EQ(notice.Get<CanvasGroup>()->alpha, 0.25f);
  EXPECT_EQ(notice.Position(), Vector3(5, 10, 0));
  EXPECT_TRUE(Near(notice.Find("Hand/Sign")->Right(), kUp));
  Frames(1, 0.5f);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(notice.Get<CanvasGroup>()->alpha, 0);  // and stays so
}

TEST_F(AnimationTest, ACrossFadeLeadsFromOneClipToTheOther) {
  ClipPlayer& doll = MakeDoll();
  doll.Play();
  Frames(3, 0.1f);
  doll.CrossFade("Walk", 0.4f);
  EXPECT_TRUE(doll.IsPlaying("Walk"));  // from the call on
  Frames(1, 0.1f);
  EXPECT_FLOAT_EQ(doll.object().Position().y, 2.5f);
  EXPECT_TRUE(doll.IsPlaying("Idle"));
  Frames(4, 0.1f);
  EXPECT_FLOAT_EQ(doll.object().Position().y, 10);
  EXPECT_FALSE(doll.IsPlaying("Idle"));
  Frames(20, 0.1f);
  EXPECT_GT(doll.Find("Walk")->time, 2);  // goes on growing
}

TEST_F(AnimationTest, HigherLayersHideLowerOnesUntilTheyEnd) {
  ClipPlayer& doll = MakeDoll();
  doll.Find("Hit")->layer = 1;
  doll.Play("Walk");
  doll.Play("Hit");
  Frames(1, 0.25f);
  EXPECT_EQ(doll.object().Position().y, 20);
  EXPECT_TRUE(doll.IsPlaying("Hit"));
  Frames(2, 0.25f);
  EXPECT_FALSE(doll.IsPlaying("Hit"));
  EXPECT_EQ(doll.object().Position().y, 10);
}

TEST_F(AnimationTest, AQueuedClipWaitsForAllOthers) {
  ClipPlayer& doll = MakeDoll();
  doll.Find("Hit")->wrap = Wrap::Hold;
  doll.Find("Hit")->layer = 1;
  doll.Play("Hit");
  EXPECT_TRUE(doll.Queue("Idle", 0.2f));
  Frames(1, 0.25f);
  EXPECT_FALSE(doll.IsPlaying("Idle"));
  Frames(1, 0.25f);
  EXPECT_TRUE(doll.IsPlaying("Idle"));
  Frames(2, 0.25f);
  EXPECT_FALSE(doll.IsPlaying("Hit"));  // though it would have held its end for ever
  EXPECT_FALSE(doll.Queue("Jump", 0));
}

TEST_F(AnimationTest, AClipBeginsWhereItWasSetThoughTheOthersAreStopped) {
  ClipPlayer& doll = MakeDoll();
  doll.Play("Idle");
  doll.Find("Hit")->time = 0.3f;
  doll.Stop();
  doll.Play("Hit");
  EXPECT_EQ(doll.Find("Hit")->time, 0.3f);
}

TEST_F(AnimationTest, WhatIsSetAfterAClipHoldsForItsFrame) {
  ClipPlayer& doll = MakeDoll();
  doll.Play("Walk");
  Frames();
  doll.object().SetLocalPosition({1, 2, 3});
  EXPECT_EQ(doll.object().LocalPosition(), Vector3(1, 2, 3));
}

TEST_F(AnimationTest, ADoorFollowsItsStates) {
  files["lift.clip.json"] = R"({ "curves": { ".": { "position.y": [[0, 0], [1, 4]] } } })";
  files["door.states.json"] = R"({ "triggers": ["Knock"], "states": [
    { "name": "Default", "exits": [{ "to": "Opening", "when": { "Open": true } }, { "to": "Shaking", "when": { "Knock": true } }] },
    { "name": "Opening", "clip": "lift", "speed": 2, "exits": [{ "to": "Open", "atEnd": true }] },
    { "name": "Open", "exits": [{ "to": "Default", "when": { "Open": false } }] },
    { "name": "Shaking", "length": 0.2, "exits": [{ "to": "Default", "atEnd": true }] } ] })";
  StateMachine& door = Make("Door").Add<StateMachine>();
  door.SetChart(The<Resources>().Load<StateChart>("door"));
  door.Switch("Knock");
  Frames(1, 0.1f);
  EXPECT_EQ(door.State(), "Shaking");
  EXPECT_FALSE(door.IsOn("Knock"));
  Frames(3, 0.1f);
  EXPECT_EQ(door.State(), "Default");
  door.object().SetPosition({0, 3, 0});
  door.Switch("Open");
  Frames(1, 0.1f);
  EXPECT_EQ(door.object().Position().y, 0) << "the frame that enters a state shows its beginning";
  Frames(4, 0.1f);
  EXPECT_EQ(door.State(), "Opening");
  EXPECT_EQ(door.StateLength(), 0.5f);
  Frames(2, 0.1f);
  EXPECT_EQ(door.State(), "Open");
  EXPECT_EQ(door.object().Position().y, 4);
  door.SetChart(door.Chart());
  Frames(1, 0.1f);
  EXPECT_EQ(door.State(), "Default");
}

TEST_F(AnimationTest, AChartThatLeadsNowhereIsRefused) {
  files["bad.states.json"] = R"({ "states": [{ "name": "A", "exits": [{ "to": "B" }] }] })";
  EXPECT_FALSE(The<Resources>().Load<StateChart>("bad"));
  ExpectLogged("A leads to B");
}

}  // namespace
}  // namespace engine
