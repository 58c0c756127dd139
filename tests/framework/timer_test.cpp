/*
 * Checks single timers and the list that runs them, with ticks given by hand. A timer waits for
 * its delay, then steps during its hold time, in each tick or in intervals, and tells its
 * beginning, steps and end through virtual methods and events. The callbacks write into one list
 * of texts, which shows both what happened and in which order. The later tests change the list
 * from within callbacks, where the order of adding, clearing and walking matters most.
 */
#include "framework/timers/timer.h"

#include <gmock/gmock.h>

#include "framework/timers/timer_mgr.h"
#include "tests/support/world.h"

namespace {

using pelm::Timer;
using pelm::TimerMgr;
using testing::ElementsAre;

class Timers : public tests::World {
 protected:
  auto Note(std::string what) {
    return [this, what = std::move(what)] { calls.push_back(what); };
  }
  // Leaves the list empty, so each check sees only what came after the one before.
  std::vector<std::string> Take() { return std::exchange(calls, {}); }
  void Pass(int count, float seconds) {
    for (int i = 0; i < count; ++i) list.OnUpdate(seconds);
  }

  // Members are destroyed in reverse order, so the texts are gone before this list is. What it
  // lets go of at its end may still add timers, but none of them may act.
  TimerMgr list;
  std::vector<std::string> calls;
};

TEST_F(Timers, StepWhenTheirTimesSaySo) {
  // Tick n stands for the time (n - 1) * tick: a delay of 1 in ticks of 0.25 is over in tick 5.
  // Intervals shorter than a tick are caught up: tick 3 of 0.35 reaches 0.7 and makes the steps
  // for 0.4 to 0.7. The end is told along with a step, so intervals of 0.3 within a second, whose
  // last step is at 0.9, tell none.
  struct {
    const char* description;
    float delay, hold, interval, tick;
    int ticks;
    std::vector<int> steps;  // the ticks on which they fall
    int end;                 // the tick that tells it; 0: none does
  } rows[] = {
      {"once, at once", 0, 0, -1, 0.1f, 3, {1}, 1},
      {"once, later", 1, 0, -1, 0.25f, 8, {5}, 5},
      {"0/0 is no time", NAN, NAN, -1, 0.1f, 3, {1}, 1},
      {"in every tick for a second", 0, 1, -1, 0.25f, 8, {1, 2, 3, 4, 5}, 5},
      {"without end", 0.2f, -1, -1, 0.1f, 6, {3, 4, 5, 6}, 0},
      {"in intervals, the last one at the end", 0, 1, 0.5f, 0.1f, 14, {1, 6, 11}, 11},
      {"in intervals that don't fit", 0, 1, 0.3f, 0.1f, 14, {1, 4, 7, 10}, 0},
      {"in intervals shorter than a tick", 0, -1, 0.1f, 0.35f, 3, {1, 2, 2, 2, 3, 3, 3, 3}, 0},
  };
  for (const auto& row : rows) {
    Timer timer(row.delay, row.hold, row.interval);
    int tick = 1, end = 0;
    std::vector<int> steps;
    timer.EventUpdate.Add([&] { steps.push_back(tick); });
    timer.EventEnd.Add([&] { end = tick; });
    for (; tick <= row.ticks; ++tick) timer.Update(row.tick);
    EXPECT_EQ(steps, row.steps) << row.description;
    EXPECT_EQ(end, row.end) << row.description;
  }
}

class Storyteller : public Timer {
 public:
  Storyteller(std::vector<std::string>& story) : Timer(0, 0), story_(story) {}

 private:
  void OnInit() override { story_.push_back("OnInit"); }
  void OnStep(float time) override { story_.push_back("OnStep " + std::to_string(time).substr(0, 4)); }
  void OnEnd() override { story_.push_back("OnEnd"); }
  std::vector<std::string>& story_;
};

TEST_F(Timers, TellTheirBeginningAndEndAndCanBeginAnew) {
  Storyteller timer(calls);
  timer.EventInit.Add(Note("init"));
  timer.EventUpdate.Add(Note("update"));
  timer.EventEnd.Add(Note("end"));
  // Each method of the timer comes before the event of the same moment. The matcher is used twice,
  // since a restarted timer has to tell all of it again, the beginning included.
  const auto story = ElementsAre("OnInit", "init", "OnStep 0.25", "update", "OnEnd", "end");
  timer.Update(0.25f);
  EXPECT_THAT(Take(), story);
  EXPECT_TRUE(timer.IsFinish());
  timer.Update(0.25f);
  EXPECT_THAT(Take(), ElementsAre());
  timer.Restart(0, 0, -1);
  timer.Update(0.25f);
  EXPECT_THAT(Take(), story);
}

TEST_F(Timers, TellTheEndOnlyIfTheyAreStoppedWithinAStep) {
  Timer timer(0, -1);
  timer.EventEnd.Add(Note("end"));
  timer.Update(1);
  // Stopped between two updates, the timer ends silently; stopped by its own step further down, it
  // tells the end within the same update.
  timer.Stop();
  timer.Update(1);
  EXPECT_THAT(Take(), ElementsAre());

  timer.Restart(0, -1, -1);
  timer.EventUpdate.Add([&] { timer.Stop(); });
  timer.Update(1);
  EXPECT_THAT(Take(), ElementsAre("end"));
}

TEST_F(Timers, KnowWhatIsLeft) {
  Timer timer(1, 2);
  timer.Update(0.75f);
  EXPECT_EQ(timer.GetTriggerReleaseTime(), 0.25f);
  EXPECT_EQ(timer.GetHoldReleaseTime(), 2);
  // The delay goes on counting below zero: 1 - 3 * 0.75 = -1.25. The hold time starts to shrink
  // only in the third update, the first to begin with the delay over, and by a whole tick: 2 -
  // 0.75 = 1.25.
  for (int i = 0; i < 2; ++i) timer.Update(0.75f);
  EXPECT_EQ(timer.GetTriggerReleaseTime(), -1.25f);
  EXPECT_EQ(timer.GetHoldReleaseTime(), 1.25f);
}

TEST_F(Timers, OfAListActInOrderAndLeaveItWhenTheyAreOver) {
  engine::SceneObject& thing = Make("thing");
  list.Wait(1, Note("last"));
  list.Wait(0, 0.5f, Note("every tick"));
  list.Wait(0, &thing, [this](engine::Object* para) { calls.push_back(para ? "thing" : "none"); });
  list.Wait(0.25f, &thing, [this](engine::Object* para) { calls.push_back(para ? "thing" : "none"); });
  // An empty pointer is ignored.
  list.AddTimer(nullptr);
  Pass(1, 0.25f);
  EXPECT_THAT(Take(), ElementsAre("every tick", "thing"));
  thing.DestroyNow();
  // The object is gone, but its timer still acts and gets null in its place.
  Pass(4, 0.25f);
  EXPECT_THAT(Take(), ElementsAre("every tick", "none", "every tick", "last"));
  int left = 0;
  Pass(1, 0.25f);
  list.Foreach([&](Timer&) { ++left; });
  EXPECT_EQ(left, 0);
}

TEST_F(Timers, MayAddAndClearTimersWhileTheListIsWalked) {
  list.Wait(0, [this] { list.Wait(0, Note("added")); });
  auto second = list.Wait(0, Note("second"));
  // A timer added during the walk gets its turn in the same pass, after those already there.
  Pass(1, 1);
  EXPECT_THAT(Take(), ElementsAre("second", "added"));

  list.Wait(0, [this] { list.Clear(); });
  list.Wait(0, Note("cleared"));
  Pass(2, 1);
  list.Clear(second);  // which has left already
  EXPECT_THAT(Take(), ElementsAre());
}

TEST_F(Timers, MayBeAddedByWhatACallbackHeldWhenItIsCleared) {
  const auto add_at_its_end = [&](float delay) {
    // The deleter runs when the last copy of the callback goes, even though the pointer is null.
    // So the list gets nine new timers while it is dropping old ones, and two callbacks make 18.
    std::shared_ptr<void> held(nullptr, [this](void*) {
      for (int i = 0; i < 9; ++i) list.Wait(0, Note("added"));
    });
    list.Wait(delay, [held] {});
  };
  for (int i = 0; i < 2; ++i) add_at_its_end(0);
  list.Clear();
  Pass(1, 1);
  EXPECT_EQ(Take().size(), 18u);
  for (int i = 0; i < 2; ++i) add_at_its_end(5);
  list.Clear(5);
  Pass(1, 1);
  EXPECT_EQ(Take().size(), 18u);
  add_at_its_end(5);  // and when the list ends
}

TEST_F(Timers, ThatStillWaitCanBeClearedAlone) {
  auto waiting = list.Wait(5, Note("waiting"));
  list.Wait(0, -1, Note("under way"));
  Pass(1, 1);
  // The waiting timer has 4 of its 5 seconds left and is cleared; the other is past its delay and
  // stays, with one call in each of the 7 passes.
  list.Clear(0);
  EXPECT_TRUE(waiting->IsFinish());
  Pass(6, 1);
  EXPECT_EQ(Take().size(), 7u);
}

TEST_F(Timers, CanBeForcedAndGoOnAsBefore) {
  std::function<void()> again = [&] {
    calls.push_back("again");
    list.Wait(1, again);
  };
  list.Wait(1, again);
  list.ForceExecuteNow();
  // The timer added by the forced callback isn't forced in turn, or this would not come to an end.
  EXPECT_THAT(Take(), ElementsAre("again"));
  Pass(2, 1);
  EXPECT_THAT(Take(), ElementsAre("again", "again"));
}

TEST_F(Timers, ThatRepeatWithoutDelayDoNotHoldTheFrame) {
  // Each of these adds the next, which is due in the same pass. The list has to break off by
  // itself, or the pass would not return.
  std::function<void()> at_once = [&] { list.Wait(0, at_once); };
  list.Wait(0, at_once);
  Pass(1, 1);
  ExpectLogged("Timers that add others without end");

  Timer timer(0, -1, 0.5f);
  // The restart sets the interval back within the step, so the tick would not be used up without a
  // limit.
  timer.EventUpdate.Add([&] { timer.Restart(0, -1, 0.5f); });
  timer.Update(1);
  ExpectLogged("A timer that restarts itself without end");
}

}  // namespace
