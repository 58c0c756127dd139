// What a ray costs in a crowded scene.

#include <BulletCollision/CollisionDispatch/btCollisionWorld.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <benchmark/benchmark.h>

#include <random>

#include "bench/bound.h"
#include "engine/object/scenes.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

namespace {

using engine::The, engine::Vector3;

constexpr int kColliders = 2'000;

/// Places in a town of 200 by 200 metres.
std::vector<Vector3> Places(int count, float height) {
  // Each call starts from the same seed. The plain test and the houses therefore stand at the same
  // places, and a shorter list equals the beginning of a longer one.
  std::mt19937 random(1);
  std::uniform_real_distribution<float> along(-100, 100);
  std::vector<Vector3> all;
  for (int i = 0; i < count; ++i) all.emplace_back(along(random), height, along(random));
  return all;
}

template <class Cast>
void CastRays(benchmark::State& state, const Cast& cast) {
  std::vector<Vector3> from = Places(100, 30), to = Places(200, 0);
  size_t i = 0;
  for (auto _ : state) {
    // The pairs repeat after 200 rays. The first 100 go straight down, since both lists begin with
    // the same x and z, and the other 100 are slanted. Their ends are also places of colliders, so
    // the rays hit something.
    cast(from[i % from.size()], to[i % to.size()]);
    ++i;
  }
}

void TestingEachCollider(benchmark::State& state) {
  // Bullet takes half the lengths, so this is a box of one metre. All bodies point to this one
  // shape, which has to outlive them.
  btBoxShape shape({0.5f, 0.5f, 0.5f});
  std::vector<btCollisionObject> bodies(kColliders);
  std::vector<Vector3> places = Places(kColliders, 0);
  for (int i = 0; i < kColliders; ++i) {
    bodies[i].setCollisionShape(&shape);
    bodies[i].getWorldTransform().setIdentity();
    bodies[i].getWorldTransform().setOrigin({places[i].x, places[i].y, places[i].z});
  }
  CastRays(state, [&](Vector3 from, Vector3 to) {
    btTransform start(btQuaternion::getIdentity(), {from.x, from.y, from.z});
    btTransform end(btQuaternion::getIdentity(), {to.x, to.y, to.z});
    // Made anew for each ray. It keeps the smallest fraction over all bodies, which is what makes
    // the result the nearest hit.
    btCollisionWorld::ClosestRayResultCallback nearest(start.getOrigin(), end.getOrigin());
    for (btCollisionObject& body : bodies) {
      // Tests one body without any search structure, so the cost grows with the number of bodies.
      btCollisionWorld::rayTestSingle(start, end, &body, &shape, body.getWorldTransform(), nearest);
    }
    benchmark::DoNotOptimize(nearest.m_closestHitFraction);
  });
}
BENCHMARK(TestingEachCollider);

void MakeHouses() {
  for (Vector3 place : Places(kColliders, 0)) {
    engine::SceneObject& house = The<engine::Scenes>().Active().Create("house");
    house.SetPosition(place);
    house.Add<engine::BoxCollider>();
  }
}

void Raycast(benchmark::State& state) {  // at most a tenth of testing each
  // The initializer of a static runs once, however often the library calls this function to find
  // its number of iterations. Otherwise each call would add 2,000 more houses.
  static bool made = (MakeHouses(), true);
  benchmark::DoNotOptimize(made);
  CastRays(state,
           [](Vector3 from, Vector3 to) { benchmark::DoNotOptimize(The<engine::Physics>().Linecast(from, to)); });
}
BENCHMARK(Raycast);

const bench::Bound kRaycast("Raycast", 0.1, "TestingEachCollider");

}  // namespace
