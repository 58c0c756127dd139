/*
 * Checks coroutines that belong to a behaviour: when they run, how they wait for each other, and
 * what ends them. StartRoutine runs one up to its first wait, and frames carry it on from there.
 * Steps are noted with their frame number in one shared list, which TakeSteps hands over and
 * empties, so an expected list proves both order and time.
 */
#include "engine/object/behaviour.h"
#include "engine/type/type_of.h"
#include "tests/support/world.h"

namespace {

using engine::Routine;
using engine::RoutineHandle;
using engine::RoutineOf;
using engine::SceneObject;
using engine::The;

using Steps = std::vector<std::string>;
// Shared by the tests in this file: what one leaves here, the next would find.
Steps steps;

void Note(std::string step) { steps.push_back(std::move(step) + "@" + std::to_string(The<engine::Clock>().Frame())); }
Steps TakeSteps() { return std::exchange(steps, {}); }

// As a local of a coroutine it notes when the coroutine's variables are destroyed, whether it ran
// to its end or was stopped.
struct CleanUp {
  ~CleanUp() { Note("clean"); }
};

class Actor : public engine::Behaviour {};

class Routines : public tests::World {
 protected:
  Actor& actor = Make("actor").Add<Actor>();
};

Routine Waiting(float seconds) {
  CleanUp clean;
  Note("begin");
  co_await engine::Seconds(seconds);
  Note("end");
}

TEST_F(Routines, RunTheirFirstStretchAtOnceAndWaitInGameTime) {
  // Even a wait of zero seconds lasts until the next frame.
  actor.StartRoutine(Waiting(0));
  EXPECT_EQ(TakeSteps(), (Steps{"begin@0"}));
  Frames();
  EXPECT_EQ(TakeSteps(), (Steps{"end@1", "clean@1"}));

  // At half speed, 0.5 seconds of game time take ten frames of 0.1, so what begins in frame 1 ends
  // in frame 11.
  The<engine::Clock>().SetTimeScale(0.5f);
  actor.StartRoutine(Waiting(0.5f));
  Frames(9, 0.1f);
  EXPECT_EQ(TakeSteps(), (Steps{"begin@1"}));
  Frames(1, 0.1f);
  EXPECT_EQ(TakeSteps(), (Steps{"end@11", "clean@11"}));
}

Routine Sleep(double seconds, std::string name) {
  co_await engine::UnscaledSeconds(seconds);
  co_await engine::Seconds(0.1f);
  Note(name);
}

TEST_F(Routines, ThatWakeUpTogetherGoOnInTheirOrder) {
  // After frames of 0.1, the waits of 0.45 and 0.41 are both over in frame 5, and the further 0.1
  // leads to frame 6. There the order of starting counts, not which was due first. The wait of
  // 0.85 is over in frame 9 and leads to frame 10.
  for (const double seconds : {0.45, 0.41, 0.85}) actor.StartRoutine(Sleep(seconds, std::to_string(seconds).substr(0, 4)));
  RoutineHandle stopped = actor.StartRoutine(Sleep(0.43, "stopped"));
  Frames(2, 0.1f);
  stopped.Stop();
  Frames(8, 0.1f);
  EXPECT_EQ(TakeSteps(), (Steps{"0.45@6", "0.41@6", "0.85@10"}));
}

Routine Follow(engine::Ref<SceneObject> leader) {
  // The lambda refers to the parameter leader, which lives in the coroutine's own state and so
  // lasts as long as the wait. A destroyed leader also fulfils the condition; otherwise the
  // routine would wait forever.
  co_await engine::Until([&] { return !leader || leader->name == "arrived"; });
  Note(leader ? leader->name : "lost");
}

TEST_F(Routines, WaitForConditionsOnTheirOwnVariables) {
  SceneObject& leader = Make("leader");
  actor.StartRoutine(Follow(leader));
  Frames(2);
  EXPECT_EQ(TakeSteps(), Steps{});
  leader.name = "arrived";
  Frames();
  EXPECT_EQ(TakeSteps(), Steps{"arrived@3"});
  // The leader is already called "arrived", but the condition is first asked in the next frame. By
  // then the leader is gone.
  actor.StartRoutine(Follow(leader));
  leader.DestroyNow();
  Frames();
  EXPECT_EQ(TakeSteps(), Steps{"lost@4"});
}

RoutineOf<int> Add(int a, int b) {
  // Thrown before any wait, yet it reaches the caller at its co_await, like a result.
  if (a < 0) throw std::runtime_error("negative");
  if (b > 0) co_await engine::NextFrame();
  co_return a + b;
}

Routine Outer() {
  int now = co_await Add(1, 0);
  Note("now " + std::to_string(now));
  int later = co_await Add(1, 2);
  Note("later " + std::to_string(later));
  try {
    co_await Add(-1, 0);
  } catch (const std::exception& error) {
    Note(error.what());
  }
  co_await engine::EndOfFrame();
  Note("drawn");
}

TEST_F(Routines, GiveResultsAndErrorsToTheOneThatWaits) {
  actor.StartRoutine(Outer());
  EXPECT_EQ(TakeSteps(), (Steps{"now 1@0"}));  // an inner one that never waits doesn't cost a frame
  Frames();
  // The inner routine needs one frame. The error and the end of the frame follow in that same
  // frame.
  EXPECT_EQ(TakeSteps(), (Steps{"later 3@1", "negative@1", "drawn@1"}));
}

Routine JoinThen(RoutineHandle other) {
  co_await other;
  Note("joined");
}

TEST_F(Routines, GoOnInTheFrameInWhichTheOtherEnds) {
  // The one that waits is older, so the other ends after it had its turn.
  struct Late : engine::Behaviour {
    RoutineHandle handle;
  };
  RoutineHandle inner = actor.StartRoutine(Waiting(0));
  // A chain of two joins: both go on in frame 1, in which the inner routine ends, instead of
  // losing a frame per link.
  actor.StartRoutine(JoinThen(actor.StartRoutine(JoinThen(inner))));
  TakeSteps();
  Frames();
  EXPECT_EQ(TakeSteps(), (Steps{"end@1", "clean@1", "joined@1", "joined@1"}));
}

TEST_F(Routines, EndForGoodWithTheirObject) {
  auto start = [&] { return actor.StartRoutine(Waiting(0)); };
  actor.SetEnabled(false);  // is not enough
  RoutineHandle handle = start();
  Frames();
  EXPECT_TRUE(handle.IsDone());
  TakeSteps();

  handle = start();
  // Hiding the object destroys the waiting coroutine at once, without a frame between. Showing it
  // again doesn't bring the routine back.
  actor.object().SetActive(false);
  EXPECT_EQ(TakeSteps(), (Steps{"begin@1", "clean@1"}));
  EXPECT_TRUE(handle.IsDone());
  actor.object().SetActive(true);
  Frames();
  EXPECT_EQ(TakeSteps(), Steps{});

  start();
  actor.object().DestroyNow();
  EXPECT_EQ(TakeSteps(), (Steps{"begin@2", "clean@2"}));
}

Routine StopOthersAndItself(Actor* actor) {
  CleanUp clean;
  // A routine that stops itself still runs up to its next co_await. There its variables are
  // destroyed, within frame 0.
  actor->StopRoutines();
  Note("still running");
  co_await engine::NextFrame();
  Note("never");
}

TEST_F(Routines, CanBeStoppedFromInside) {
  actor.StartRoutine(StopOthersAndItself(&actor));
  Frames(2);
  EXPECT_EQ(TakeSteps(), (Steps{"still running@0", "clean@0"}));
}

Routine HideWhileAsking(Actor* actor) {
  CleanUp clean;
  // The condition ends the routine it is asked for. Its answer of true must not resume what has
  // been stopped, so "never" isn't noted.
  co_await engine::Until([&] {
    actor->object().SetActive(false);
    return true;
  });
  Note("never");
}

TEST_F(Routines, CanBeStoppedByTheirOwnCondition) {
  actor.StartRoutine(HideWhileAsking(&actor));
  Frames(2);
  EXPECT_EQ(TakeSteps(), (Steps{"clean@1"}));
}

Routine Failing() {
  co_await engine::NextFrame();
  throw std::runtime_error("lost the way");
}

TEST_F(Routines, AnErrorThatNobodyAwaitsIsLogged) {
  actor.StartRoutine(Failing());
  Frames();
  ExpectLogged("lost the way");
}

TEST_F(Routines, RepeatedCallsEndWithTheirHandle) {
  int count = 0;
  // Five frames, each as long as the interval, make five calls. After Stop the count stands still.
  RoutineHandle handle = actor.CallEvery(0, 0.1f, [&] { ++count; });
  Frames(5, 0.1f);
  EXPECT_EQ(count, 5);
  handle.Stop();
  Frames(5, 0.1f);
  EXPECT_EQ(count, 5);
}

}  // namespace
