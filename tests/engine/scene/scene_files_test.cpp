/*
 * Checks how scenes are loaded from files, at once or over several frames, in place of the present
 * scene or beside it. The fixture puts small scene files into the world's files, and the tests
 * load them and look at the scenes and objects that result. Actor carries two shared hooks through
 * which a test can act while objects come to life or end, which is where loading is most delicate.
 */
#include "engine/scene/scene_files.h"

#include "engine/base/loading_time.h"
#include "engine/object/behaviour.h"
#include "engine/routine/routine.h"
#include "engine/type/type_of.h"
#include "tests/support/world.h"

namespace {

using engine::Ref;
using engine::Scene;
using engine::SceneObject;
using engine::Scenes;
using engine::The;

/// Does what the test wants when it comes to life and when it ends.
class Actor : public engine::Behaviour {
 public:
  // Static because the actors are made by the loader, where a test can't reach them beforehand.
  // The hooks refer to locals of the test, so the fixture clears them.
  static inline std::function<void(Actor&)> on_create, on_destroy;
  Ref<SceneObject> mate;

  void OnCreate() override {
    if (on_create) on_create(*this);
  }
  void OnDestroy() override {
    if (on_destroy) on_destroy(*this);
  }
  // Makes mate known by name, so that a scene file can fill it.
  static void Describe(engine::TypeOf<Actor>& type) { type.Field<&Actor::mate>(); }
};

class SceneFiles : public tests::World {
 protected:
  SceneFiles() {
    // Lets the loader find "Actor" by its name. Ghost is not registered here, which makes the
    // Wreck a broken scene.
    engine::Type::Register<Actor>();
    // The ship's mate stands further down in the file, so the path can't be resolved while the
    // ship is being read.
    files["scenes/Harbour.scene.json"] = R"([
      { "name": "Ship", "Actor": { "mate": "/Crew/Cook" } },
      { "name": "Crew", "children": [{ "name": "Cook", "Actor": {} }] }
    ])";
    files["scenes/Sea.scene.json"] = R"([{ "name": "Whale", "Actor": {} }])";
    files["scenes/Wreck.scene.json"] = R"([{ "name": "Wreck", "Ghost": {} }])";
  }
  // This runs before the base class is torn down, so actors that end with the world no longer call
  // a hook.
  ~SceneFiles() override { Actor::on_create = Actor::on_destroy = nullptr; }

  Scenes& scenes = The<Scenes>();
  engine::SceneFiles& loader = The<engine::SceneFiles>();
};

TEST_F(SceneFiles, AreCompleteWhenTheFirstOfTheirObjectsWakes) {
  std::string woke;
  // The ship wakes first and must already find the cook. The anchor it creates goes into the new
  // scene, which therefore has three roots: Ship, Crew and Anchor.
  Actor::on_create = [&](Actor& actor) {
    woke += actor.object().name;
    if (!actor.mate) return;
    EXPECT_EQ(scenes.FindObject("Crew/Cook"), actor.mate.Get());
    scenes.Active().Create("Anchor");
  };
  Ref<SceneObject> old = Make("old");
  Scene* harbour = loader.Load("Harbour");
  ASSERT_TRUE(harbour);
  EXPECT_EQ(woke, "ShipCook");
  EXPECT_FALSE(old);
  EXPECT_EQ(scenes.Loaded().size(), 1u);
  EXPECT_EQ(harbour->Roots().size(), 3u);
}

TEST_F(SceneFiles, CanStandBesideEachOther) {
  Scene& first = scenes.Active();
  Scene* sea = loader.Load("Sea", Scenes::Mode::Additive);
  EXPECT_EQ(&scenes.Active(), &first);
  scenes.SetActive(*sea);
  SceneObject& boat = Make("Boat");
  EXPECT_EQ(boat.scene(), sea);
  // Takes the boat out of the sea's fate: it stays findable after the unloading, while the whale
  // is gone. Unloading the active scene makes the first one active again.
  boat.SurviveSceneChanges();
  scenes.Unload(*sea);
  EXPECT_FALSE(scenes.IsLoaded("Sea"));
  EXPECT_EQ(scenes.FindObject("Whale"), nullptr);
  EXPECT_EQ(scenes.FindObject("Boat"), &boat);
  EXPECT_EQ(&scenes.Active(), &first);
  scenes.Unload(first);
  ExpectLogged("is the last one and stays");
}

TEST_F(SceneFiles, LeaveThePlayerWhereHeIsIfTheyAreBroken) {
  Ref<SceneObject> here = Make("here");
  EXPECT_FALSE(loader.CanLoad("Atlantis"));
  // CanLoad says yes to a scene that exists, even if its content turns out to be broken.
  EXPECT_TRUE(loader.CanLoad("Wreck"));
  EXPECT_FALSE(loader.Load("Atlantis"));
  ExpectLogged("Loading the scene \"Atlantis\": there is no such scene");
  auto load = loader.LoadLater("Wreck");
  WaitUntil([&] { return load->IsDone(); });
  // A failed load is done as well, but has no scene. The old scene and its objects stay.
  EXPECT_FALSE(load->scene());
  ExpectLogged("Loading the scene \"Wreck\": /Wreck, Ghost: there is no such component");
  EXPECT_TRUE(here);
}

engine::Routine Travel(std::string* log) {
  auto first = The<engine::SceneFiles>().LoadLater("Harbour");
  auto second = The<engine::SceneFiles>().LoadLater("Sea", Scenes::Mode::Additive);
  *log += first->IsDone() ? "done at once " : "asked ";
  // Scenes come in the order of asking, so once the second is there, the first has its scene too.
  co_await *second;
  *log += first->scene()->Name() + " " + second->scene()->Name();
}

TEST_F(SceneFiles, ComeInTheOrderOfAskingWhileARoutineWaits) {
  SceneObject& traveller = Make("traveller");
  // Loading Harbour ends the present scene, and the routine would end with its object.
  traveller.SurviveSceneChanges();
  std::string log;
  traveller.Add<Actor>().StartRoutine(Travel(&log));
  // "asked " has six characters, so more than six means that the routine went on after its wait.
  WaitUntil([&] { return log.size() > 6; });  // how many frames it takes depends on the machine
  EXPECT_EQ(log, "asked Harbour Sea");
}

/// On this clock everything takes long.
struct SlowClock : engine::Clock {
  mutable double now = 0;
  // Each look at the clock moves it by 3 milliseconds, so loading uses up its time by the number
  // of looks, whatever the speed of the machine.
  double RealTime() const override { return now += 0.003; }
};

TEST_F(SceneFiles, LetFramesPassWhileTheyAreLoaded) {
  engine::Replaced<engine::Clock, SlowClock> clock;
  engine::LoadingTime::most = engine::LoadingTime::kUsual;
  auto load = loader.LoadLater("Harbour");
  std::vector<float> progress;
  // The limit ends the loop if loading never finishes; the check below then fails. Until loading
  // is done, the scene doesn't count as loaded.
  while (!load->IsDone() && progress.size() < 100) {
    EXPECT_FALSE(scenes.IsLoaded("Harbour"));
    progress.push_back(load->Progress());
    Frames();
  }
  EXPECT_GT(progress.size(), 2u);
  EXPECT_LT(progress.size(), 100u);
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  EXPECT_GT(progress.back(), 0);
  EXPECT_EQ(load->Progress(), 1);
}

engine::Routine LeaveTheOwnScene(Ref<Actor> actor) {
  co_await engine::NextFrame();
  The<engine::SceneFiles>().Load("Sea");
  // Loading has ended the actor while its routine is still running. The routine may go on to its
  // next co_await but not beyond, so it can still leave a trace in the new scene.
  EXPECT_FALSE(actor);
  The<Scenes>().Active().Create("Trace");
  co_await engine::NextFrame();
  ADD_FAILURE() << "the routine outlived its object";
}

TEST_F(SceneFiles, CanBeChangedFromWithinWhatEnds) {
  auto& actor = Make("sailor").Add<Actor>();
  actor.StartRoutine(LeaveTheOwnScene(actor));
  Frames(3);
  EXPECT_TRUE(scenes.FindObject("Trace"));

  // The sea is loaded by now, so the whale ends within the second Load("Sea"). The load of Harbour
  // inside the hook finishes first and wins, and the outer call returns null.
  Actor::on_destroy = [&](Actor& whale) {
    Actor::on_destroy = nullptr;
    loader.Load("Harbour");
    EXPECT_EQ(whale.object().SiblingIndex(), 0);  // it still stands somewhere
  };
  EXPECT_FALSE(loader.Load("Sea"));  // was left again before it began
  EXPECT_TRUE(scenes.IsLoaded("Harbour"));
  EXPECT_EQ(scenes.Loaded().size(), 1u);
}

TEST_F(SceneFiles, WhoLeavesAnEndingSceneLivesOnInTheNext) {
  SceneObject& ship = Make("ship");
  SceneObject& sailor = Make("sailor", &ship);
  ship.Add<Actor>();
  Actor::on_destroy = [&](Actor&) {
    Actor::on_destroy = nullptr;
    loader.Load("Sea");
    // Leaves the ship while the ship is ending and after its scene was replaced. The sailor must
    // become a root of the scene that is active now, and not end with the ship.
    sailor.SetParent(nullptr);
  };
  ship.DestroyNow();
  EXPECT_EQ(sailor.scene(), &scenes.Active());
  EXPECT_TRUE(scenes.FindObject("sailor"));
}

// A hidden Item stands before the visible one, and the visible one is found. A path may begin
// below the root, as "Item/Label" does, but can't skip a level: "List/Label" finds nothing.
TEST_F(SceneFiles, FindTheLivingCopyBehindTheHiddenTemplateOfItsName) {
  SceneObject& list = Make("List");
  Make("Item", &list).SetActive(false);
  SceneObject& row = Make("Row", &list);
  SceneObject& item = Make("Item", &list);
  SceneObject& label = Make("Label", &item);
  EXPECT_EQ(scenes.FindObject("List/Item"), &item);
  EXPECT_EQ(scenes.FindObject("Item/Label"), &label);
  EXPECT_EQ(scenes.FindObject("/List/Row"), &row);
  EXPECT_EQ(scenes.FindObject("List/Label"), nullptr);
}

}  // namespace
