/*
 * Keeps colliders in a Bullet collision world that serves for questions alone and is never
 * stepped. Colliders that enter or move wait in moved_, and Settled brings them up to date before
 * a ray or a search for meetings looks at the world. TellTriggers compares the meetings found now
 * with those already told in meetings_, and calls the enter, stay and exit hooks from the
 * difference. Those hooks run foreign code that may switch colliders off in the middle of a loop,
 * which is why the loops here work on copies or start afresh.
 */
#include "engine/physics/physics.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletCollision/CollisionDispatch/btCollisionWorld.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/physics/bullet.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_2d.h"
#include "engine/physics/register.h"
#include "engine/physics/rigid_body.h"

namespace engine {

// The members are built from top to bottom and destroyed in reverse, and the later ones hold
// pointers to the earlier ones, so their order matters.
struct Physics::World {
  btDefaultCollisionConfiguration configuration{SmallPools()};
  btCollisionDispatcher dispatcher{&configuration};
  // Overlapping pairs are never stored: rays and FindMeetings ask the broadphase tree directly.
  btNullPairCache no_pairs;
  btDbvtBroadphase broadphase{&no_pairs};
  btCollisionWorld collisions{&dispatcher, &broadphase, &configuration};

  World() { broadphase.m_deferedcollide = true; }  // it need not look for pairs either

  static btDefaultCollisionConstructionInfo SmallPools() {
    btDefaultCollisionConstructionInfo info;
    // Contacts are needed just while one pair is tested, so small pools do. Bullet would reserve
    // far larger ones by default.
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 16;
    return info;
  }
};

// Relies on the user pointer of every body in the world being its Collider. For a broadphase
// proxy, the client object is that body.
static Collider& ColliderOf(const void* body) {
  return *static_cast<Collider*>(static_cast<const btCollisionObject*>(body)->getUserPointer());
}

Physics::Physics() : world_(std::make_unique<World>()) {}
Physics::~Physics() = default;

void Physics::Leave(Collider& collider) {
  // A collider that isn't settled may still wait in moved_, where its pointer must not outlive it.
  if (!collider.is_settled_) std::erase(moved_, &collider);
  if (collider.body_->getBroadphaseHandle()) world_->collisions.removeCollisionObject(collider.body_.get());
  auto is_involved = [&](const auto& meeting) {
    return meeting.second.first == &collider || meeting.second.second == &collider;
  };
  // The search starts from the beginning after each End, because End removes the entry and the
  // hooks that it calls may change meetings_ further. An iterator kept across the call could be
  // invalid.
  for (auto found = meetings_.begin(); (found = std::ranges::find_if(meetings_, is_involved)) != meetings_.end();) {
    End(found->first);
  }
}

// Empties moved_ before the work starts, so a collider that is queued meanwhile waits for the next
// call instead of changing the list under the loop. A body without a broadphase handle isn't in
// the world yet and is added; one that has a handle only gets its bounds renewed.
Physics::World& Physics::Settled() {
  for (Collider* collider : std::exchange(moved_, {})) {
    if (!Guard("The shape of a collider", [&] { collider->Settle(); })) continue;
    btCollisionObject* body = collider->body_.get();
    if (body->getBroadphaseHandle())
      world_->collisions.updateSingleAabb(body);
    else
      world_->collisions.addCollisionObject(body);
  }
  return *world_;
}

// ---- Rays

namespace {

// Gathers what one ray hits, with one entry for each unbroken run of results from the same body.
// Bullet reports a hit as a fraction of the ray, so length must be that of the ray given to
// rayTest.
struct Hits : btCollisionWorld::RayResultCallback {
  Ray ray;
  float length;
  uint32_t layers;
  std::vector<RayHit> all;
  const btCollisionObject* latest = nullptr;

  Hits(const Ray& ray, float length, uint32_t layers) : ray(ray), length(length), layers(layers) {}

  bool needsCollision(btBroadphaseProxy* proxy) const override {
    return Includes(layers, ColliderOf(proxy->m_clientObject).object().layer);
  }
  btScalar addSingleResult(btCollisionWorld::LocalRayResult& hit, bool) override {
    float distance = hit.m_hitFraction * length;
    // A new body opens a new entry; further results of the same body can only bring its entry
    // nearer. Triangles met at 7, 4 and 9 leave one hit at 4.
    if (std::exchange(latest, hit.m_collisionObject) != hit.m_collisionObject) {
      all.push_back({ColliderOf(latest).object(), ray.At(distance), distance});
    } else if (distance < all.back().distance) {  // the triangles of a mesh come one by one
      all.back().distance = distance;
      all.back().point = ray.At(distance);
    }
    return 1;  // go on along the whole ray
  }
};

}  // namespace

std::vector<RayHit> Physics::RaycastAll(const Ray& ray, float length, uint32_t layers) {
  World& world = Settled();
  // A ray that ends behind the last collider has the best precision.
  btVector3 low, high;
  world.broadphase.getBroadphaseAabb(low, high);
  btVector3 start = ToBullet(ray.origin);
  // The box around all bodies fits into a sphere of half its diagonal, so nothing is further away
  // than this sum: 20 to the centre and a diagonal of 10 give 25. It also makes the default
  // infinite length finite, without which the ray would have no end point.
  length = std::min(length, start.distance((low + high) / 2) + low.distance(high) / 2);

  Hits hits({ray.origin, Normalized(ray.direction)}, length, layers);
  world.collisions.rayTest(start, ToBullet(hits.ray.At(length)), hits);
  std::ranges::sort(hits.all, {}, &RayHit::distance);
  return std::move(hits.all);
}

std::optional<RayHit> Physics::Raycast(const Ray& ray, float length, uint32_t layers) {
  std::vector<RayHit> all = RaycastAll(ray, length, layers);
  return all.empty() ? std::nullopt : std::optional(all.front());
}

std::optional<RayHit> Physics::Linecast(Vector3 from, Vector3 to, uint32_t layers) {
  return Raycast({from, to - from}, glm::distance(from, to), layers);
}

// ---- Triggers

void RigidBody::TurnedOn() { The<Physics>().bodies_.Join(*this); }
void RigidBody::TurnedOff() { The<Physics>().bodies_.Leave(*this); }

static bool Overlap(btCollisionWorld& world, btCollisionObject& a, btCollisionObject& b) {
  struct Touch : btCollisionWorld::ContactResultCallback {
    bool found = false;
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
      // Only points that touch or overlap count; a positive distance is a gap.
      found |= point.getDistance() <= 0;
      return 0;
    }
  } touch;
  world.contactPairTest(&a, &b, touch);
  return touch.found;
}

// Starts from the bodies that are on, so two colliders without a RigidBody above either are never
// compared. The broadphase gives neighbours whose bounds overlap, and Overlap then tests the real
// shapes, which costs more.
Physics::Meetings Physics::FindMeetings() {
  struct Neighbours : btBroadphaseAabbCallback {
    std::vector<Collider*> all;
    bool process(const btBroadphaseProxy* proxy) override {
      all.push_back(&ColliderOf(proxy->m_clientObject));
      return true;
    }
  };

  World& world = Settled();
  Meetings meetings;
  for (RigidBody* body : bodies_.All()) {
    for (Collider* self : body->object().AllBelow<Collider>()) {
      const btBroadphaseProxy* proxy = self->body_->getBroadphaseHandle();
      if (!proxy) continue;  // switched off
      Neighbours neighbours;
      world.broadphase.aabbTest(proxy->m_aabbMin, proxy->m_aabbMax, neighbours);
      for (Collider* other : neighbours.all) {
        // One of the two must be a trigger. What lies below the body's own object is passed over,
        // so the parts of one figure don't set off each other.
        if (!(self->is_trigger || other->is_trigger) || other->object().IsBelow(body->object())) continue;
        if (!Overlap(world.collisions, *self->body_, *other->body_)) continue;
        // Two bodies can find the same meeting from both sides. With the smaller id first, 9 and 4
        // as well as 4 and 9 become the key {4, 9}, and try_emplace ignores the second.
        auto [a, b] = std::minmax(self, other, [](auto* x, auto* y) { return x->InstanceId() < y->InstanceId(); });
        meetings.try_emplace({a->InstanceId(), b->InstanceId()}, a, b);
      }
    }
  }
  return meetings;
}

void Physics::TellTriggers() {
  Meetings now = FindMeetings();
  // Goes through a copy, since End takes entries out of meetings_. A key that a hook has removed
  // in the meantime does no harm: End finds nothing and tells nobody.
  for (const auto& [key, pair] : Meetings(meetings_)) {
    if (!now.contains(key)) End(key);
  }
  for (const auto& [key, pair] : now) {
    // What was told of other meetings may have switched one off.
    if (!pair.first || !pair.second || !pair.first->IsActive() || !pair.second->IsActive()) continue;
    // Recorded before anyone is told, so that a Leave during the hooks finds this meeting and ends
    // it.
    bool is_new = meetings_.emplace(key, pair).second;
    Tell(pair, is_new ? &Behaviour::OnTriggerEnter : &Behaviour::OnTriggerStay);
  }
}

void Physics::End(Key meeting) {
  // The entry is taken out before the hooks run, so a hook that leads back here can't have the
  // same exit told twice.
  if (auto ended = meetings_.extract(meeting)) Tell(ended.mapped(), &Behaviour::OnTriggerExit);
}

void Physics::Tell(const Pair& pair, Hook hook) {
  // Each side is told about the other in turn. The references are copied here and checked as the
  // loop goes on, because a hook may do away with either collider.
  for (const auto& [self, other] : {pair, Pair(pair.second, pair.first)}) {
    if (!self || !self->object().IsActive()) continue;
    for (Behaviour* behaviour : self->object().All<Behaviour>()) {
      if (other && behaviour->IsActive()) behaviour->Guarded("a trigger", [&] { (behaviour->*hook)(*other); });
    }
  }
}

// ---- Descriptions

void RayHit::Describe(TypeOf<RayHit>& type) {
  type.Field<&RayHit::object>().Field<&RayHit::point>().Field<&RayHit::distance>();
}

void Physics::Describe(TypeOf<Physics>& type) {
  // Scripts pass the start and direction separately. The direction may have any length, as
  // RaycastAll normalizes it.
  type.ForScripts("Engine")
      .Static("Raycast",
              [](Vector3 from, Vector3 direction, float length, uint32_t layers) {
                return The<Physics>().Raycast({from, direction}, length, layers);
              })
      .Static("RaycastAll", [](Vector3 from, Vector3 direction, float length, uint32_t layers) {
        return The<Physics>().RaycastAll({from, direction}, length, layers);
      });
}

void RigidBody::Describe(TypeOf<RigidBody>& type) {
  type.ForScripts("Engine").Field("usesGravity", &RigidBody::uses_gravity).Field<&RigidBody::constraints>();
}

void RegisterPhysics() {
  Type::Register<Physics, RayHit, Collider, BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, RigidBody,
                 Collider2D>();
}

}  // namespace engine
