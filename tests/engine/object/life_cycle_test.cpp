/*
 * Checks when components are created, enabled, started, updated, disabled and destroyed, also when
 * a hook itself changes the scene or throws. A recording component appends the object's name and
 * the hook to a global list, then runs an optional function through which a test interferes from
 * inside that hook. Tests step the world frame by frame and compare the list, taking it as they
 * go, so that each comparison covers only what happened since the last one.
 */
#include "engine/object/behaviour.h"
#include "engine/type/type_of.h"
#include "tests/support/world.h"

namespace {

using engine::Ref;
using engine::SceneObject;
using engine::The;

std::vector<std::string> calls;

struct Recorder : engine::Behaviour {
  std::function<void(const std::string&)> on_call;

  // Records before it calls on, so a hook that throws or destroys its object is still in the list.
  void Note(const char* hook) {
    calls.push_back(object().name + " " + hook);
    if (on_call) on_call(hook);
  }
  void OnCreate() override { Note("created"); }
  void OnEnable() override { Note("enabled"); }
  void OnStart() override { Note("started"); }
  void Update() override { Note("update"); }
  void OnDisable() override { Note("disabled"); }
  void OnDestroy() override { Note("destroyed"); }
};

std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

using Calls = std::vector<std::string>;

class LifeCycle : public tests::World {};

TEST_F(LifeCycle, RunsThroughItsStagesInOrder) {
  SceneObject& object = Make("a");
  object.Add<Recorder>();
  EXPECT_EQ(TakeCalls(), (Calls{"a created", "a enabled"}));  // inside the call that adds it
  Frames(2);
  EXPECT_EQ(TakeCalls(), (Calls{"a started", "a update", "a update"}));
  object.SetActive(false);
  object.SetActive(true);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"a disabled", "a enabled", "a update"}));
  Ref<SceneObject> ref = object;
  // Takes effect only at the end of the next frame: the reference still holds here, and the object
  // gets one more update before it goes.
  object.Destroy();
  EXPECT_TRUE(ref);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"a update", "a disabled", "a destroyed"}));
  EXPECT_FALSE(ref);
}

TEST_F(LifeCycle, CreatesWhatWasNeverActiveOnlyWhenItIs) {
  SceneObject& parent = Make("parent");
  parent.SetActive(false);
  SceneObject& child = Make("child", &parent);
  child.Add<Recorder>();
  Frames();
  // An inactive parent holds back even the creation hook.
  EXPECT_EQ(TakeCalls(), Calls{});
  parent.SetActive(true);
  EXPECT_EQ(TakeCalls(), (Calls{"child created", "child enabled"}));
  parent.SetActive(false);
  EXPECT_EQ(TakeCalls(), (Calls{"child disabled"}));
  // It is disabled already, so only the destruction is left to report.
  parent.Destroy();
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"child destroyed"}));
}

TEST_F(LifeCycle, StartsWhatAStartBringsIntoBeingInTheSameFrame) {
  auto& first = Make("first").Add<Recorder>();
  first.on_call = [&](const std::string& hook) {
    if (hook == "started") Make("second").Add<Recorder>();
  };
  TakeCalls();
  Frames();
  // The second object is made during the start phase and still starts before the first update, so
  // no component is updated before its start.
  EXPECT_EQ(TakeCalls(), (Calls{"first started", "second created", "second enabled", "second started", "first update",
                                "second update"}));
}

TEST_F(LifeCycle, SurvivesChangesFromInsideItsHooks) {
  auto& killer = Make("killer").Add<Recorder>();
  SceneObject& victim = Make("victim");
  victim.Add<Recorder>();
  Make("bystander").Add<Recorder>();
  Frames();
  TakeCalls();
  killer.on_call = [&](const std::string& hook) {
    if (hook != "update") return;
    killer.on_call = nullptr;
    victim.DestroyNow();
    killer.object().DestroyNow();  // with its own code still running
  };
  Frames();
  // The victim has no update in the list, because it was gone before its turn. The bystander's
  // shows that the loop goes on after two of its entries have vanished.
  EXPECT_EQ(TakeCalls(), (Calls{"killer update", "victim disabled", "victim destroyed", "killer disabled",
                                "killer destroyed", "bystander update"}));
}

TEST_F(LifeCycle, LeavesWhatIsGoneWhereItIs) {
  SceneObject& pool = Make("pool");
  SceneObject& object = Make("a");
  SceneObject& child = Make("child", &object);
  object.Add<Recorder>().on_call = [&](const std::string& hook) {
    if (hook != "update") return;
    object.DestroyNow();
    // Both objects are destroyed but still referred to. The calls must do nothing, or the pool
    // would gain children or the scene new roots.
    for (SceneObject* gone : {&object, &child}) {
      gone->SetParent(&pool);
      gone->SetSiblingIndex(0);
      gone->SurviveSceneChanges();
    }
    // Unlike the calls above, putting a living object below a destroyed one is an error.
    EXPECT_THROW(pool.SetParent(&object), engine::NoObject);
    object.AddChild("late").SurviveSceneChanges();
  };
  Frames();
  EXPECT_EQ(pool.ChildCount(), 0);
  EXPECT_EQ(The<engine::Scenes>().Roots(), std::vector{&pool});
  TakeCalls();
}

TEST_F(LifeCycle, EndsWhatIsPutBelowAnObjectThatEnds) {
  SceneObject& object = Make("a");
  SceneObject& child = Make("child", &object);
  SceneObject& late = Make("late");
  object.Add<Recorder>();
  child.Add<Recorder>().on_call = [&](const std::string& hook) {
    // Runs while the parent is being torn down, so this child arrives after the teardown has
    // begun. It must end as well, and the later SetParent can't bring it back.
    if (hook == "destroyed") late.SetParent(&object);
  };
  object.DestroyNow();
  late.SetParent(nullptr);
  EXPECT_EQ(The<engine::Scenes>().FindObject("late"), nullptr);
  TakeCalls();
}

TEST_F(LifeCycle, EndsChainsOfAnyLength) {
  SceneObject* top = &Make("end");
  const Ref<SceneObject> end = top;
  // Each new object becomes the parent of the chain so far, so the first one ends up 30,000 levels
  // deep. Code that calls itself once per level could run out of stack here.
  for (int i = 0; i < 30'000; ++i) {
    SceneObject& above = Make("link");
    top->SetParent(&above, false);
    top = &above;
  }
  top->SetActive(false);
  top->Destroy();
  Frames();
  EXPECT_FALSE(end);
}

TEST_F(LifeCycle, GoesOnWithWhatTurnsItselfOnAgain) {
  auto& stubborn = Make("a").Add<Recorder>();
  Frames();
  stubborn.on_call = [&](const std::string& hook) {
    // Reactivates the object from within its own deactivation. The expected list has one disable,
    // one enable and no second start.
    if (hook == "disabled") stubborn.object().SetActive(true);
  };
  TakeCalls();
  stubborn.object().SetActive(false);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"a disabled", "a enabled", "a update"}));
  // The function would otherwise switch the object on again the next time it is disabled, and it
  // refers to a local of this test.
  stubborn.on_call = nullptr;
}

TEST_F(LifeCycle, AnErrorEndsThatCallOnly) {
  // Set after Add, so creating and enabling still succeed. The start and the update then throw,
  // hence the two logged errors below.
  Make("bad").Add<Recorder>().on_call = [](const std::string&) { throw std::runtime_error("broken"); };
  Make("good").Add<Recorder>();
  TakeCalls();
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"bad started", "good started", "bad update", "good update"}));
  ExpectLogged("broken");
  ExpectLogged("broken");
  Make("none").name = "still here";
  // Stops the throwing before the object is disabled and destroyed.
  The<engine::Scenes>().FindObject("bad")->Get<Recorder>()->on_call = nullptr;
}

TEST_F(LifeCycle, AComponentCanGoByItself) {
  SceneObject& object = Make("a");
  Ref<Recorder> component = object.Add<Recorder>();
  // Switched off before its first frame, so it never starts. Its destruction then reports no
  // second disabling.
  component->SetEnabled(false);
  Frames();
  EXPECT_EQ(TakeCalls(), (Calls{"a created", "a enabled", "a disabled"}));
  component->Destroy();
  Frames();
  EXPECT_FALSE(component);
  EXPECT_EQ(object.Get<Recorder>(), nullptr);
  EXPECT_EQ(TakeCalls(), (Calls{"a destroyed"}));
  EXPECT_THROW(component->IsEnabled(), engine::NoObject);
}

TEST_F(LifeCycle, ReportsPauseAndQuitToEveryone) {
  struct Listener : engine::Behaviour {
    void OnPause(bool paused) override { calls.push_back(paused ? "pause" : "resume"); }
    void OnQuit() override { calls.push_back("quit"); }
  };
  Make("a").Add<Listener>();
  The<engine::FrameLoop>().SetPaused(true);
  The<engine::FrameLoop>().SetPaused(false);
  The<engine::FrameLoop>().Quit();
  // Quitting is only requested here and is complete after the next frame.
  EXPECT_FALSE(The<engine::FrameLoop>().HasQuit());
  Frames();
  EXPECT_TRUE(The<engine::FrameLoop>().HasQuit());
  EXPECT_EQ(TakeCalls(), (Calls{"pause", "resume", "quit"}));
}

}  // namespace
