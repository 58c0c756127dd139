// What walking agents cost beside the work of the path library.

#include <benchmark/benchmark.h>

#include <random>

#include "bench/bound.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/ground.h"
#include "engine/navigation/navigation.h"
#include "engine/object/scenes.h"
#include "engine/physics/collider.h"

namespace {

using engine::The, engine::Vector3;

// So slow that nobody arrives meanwhile.
constexpr float kFrame = 1 / 60.0f, kSpeed = 0.1f, kShortestWay = 50;
// 20,000 frames of 1/60 s make 333 s, and at 0.1 metres a second that is about 33 metres, less
// than kShortestWay. Whoever changes one of these numbers has to keep it so.
constexpr int kFrames = 20'000;

/// A town of 100 by 100 metres with 200 houses, and 200 people on their way to the other side.
struct Town {
  engine::WalkMap* map;
  std::vector<engine::Agent*> people;

  Town() {
    engine::SceneObject& scenery = The<engine::Scenes>().Active().Create("scenery");
    scenery.Add<engine::BoxCollider>().SetSize({100, 0.1f, 100});
    // A fixed seed, so that both sides of the comparison and later runs meet the same town.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> along(-50, 50);
    for (int i = 0; i < 200; ++i) {
      engine::SceneObject& house = scenery.AddChild("house");
      house.SetPosition({along(random), 1, along(random)});
      house.Add<engine::BoxCollider>().SetSize({2, 3, 2});
    }
    map = scenery.Add<engine::Ground>().Map();
    while (people.size() < 200) {
      auto& person = The<engine::Scenes>().Active().Create("person").Add<engine::Agent>();
      Vector3 start{along(random), 0, along(random)};
      person.speed = kSpeed;
      // The goal is the start mirrored at the centre: from (30, 0, 40) to (-30, 0, -40) are 100
      // metres. Whoever has no place or no path, or starts so near the centre that at most 50
      // metres remain, is destroyed at once, and the loop tries another until there are 200.
      if (person.Warp(start) && person.SetDestination(-start) && person.RemainingDistance() > kShortestWay) {
        people.push_back(&person);
      } else {
        person.DestroyNow();
      }
    }
  }
};

Town& town() {
  static Town town;
  return town;
}

void StepsOnTheMap(benchmark::State& state) {
  std::vector<engine::WalkMap::Spot> spots;
  for (engine::Agent* person : town().people) spots.push_back(town().map->Nearest(person->object().Position(), 1));
  for (auto _ : state) {
    // The spot is overwritten, so the next step goes on from where this one ended, about 0.0017
    // metres along x.
    for (auto& spot : spots) spot = town().map->Slide(spot, spot.position + Vector3(kSpeed * kFrame, 0, 0));
  }
}
BENCHMARK(StepsOnTheMap)->Iterations(kFrames);

void WalkingAgents(benchmark::State& state) {  // at most 1.5 times the steps alone
  // Builds the town outside the timed loop, also when a filter leaves out the other benchmark.
  town();
  for (auto _ : state) The<engine::Navigation>().Walk(kFrame);
}
BENCHMARK(WalkingAgents)->Iterations(kFrames);

const bench::Bound kWalkingAgents("WalkingAgents", 1.5, "StepsOnTheMap");

}  // namespace
