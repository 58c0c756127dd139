#include "engine/physics/collider.h"

#include <BulletCollision/CollisionDispatch/btCollisionObject.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "engine/object/scene_object.h"
#include "engine/physics/bullet.h"
#include "engine/physics/physics.h"

namespace engine {

Collider::Collider() : body_(std::make_unique<btCollisionObject>()) { body_->setUserPointer(this); }
Collider::~Collider() = default;

void Collider::SetCenter(Vector3 center) {
  center_ = center;
  ObjectMoved();
}

void Collider::Reshape() {
  shape_.reset();
  ObjectMoved();
}

void Collider::TurnedOn() {
  object().AddFollower(*this);
  is_settled_ = false;
  The<Physics>().Enter(*this);
}

void Collider::TurnedOff() {
  object().RemoveFollower(*this);
  The<Physics>().Leave(*this);
}

void Collider::ObjectMoved() {
  if (!IsActive() || !is_settled_) return;
  is_settled_ = false;
  The<Physics>().Enter(*this);
}

void Collider::Settle() {
  Vector3 scale = glm::abs(object().Scale());
  if (!shape_ || shaped_for_ != scale) {
    shape_ = MakeShape(scale);
    shaped_for_ = scale;
    body_->setCollisionShape(shape_.get());
  }
  body_->setWorldTransform(btTransform(ToBullet(object().Rotation()), ToBullet(object().ToWorld(center_))));
  is_settled_ = true;
}

std::vector<Vector3> Collider::Triangles() {
  Settle();
  btShapeHull hull(shape_.get());
  hull.buildHull(shape_->getMargin());
  std::vector<Vector3> corners;
  for (int i = 0; i < hull.numIndices(); ++i) {
    btVector3 corner = body_->getWorldTransform() * hull.getVertexPointer()[hull.getIndexPointer()[i]];
    corners.emplace_back(corner.x(), corner.y(), corner.z());
  }
  return corners;
}

std::unique_ptr<btConvexShape> BoxCollider::MakeShape(Vector3 scale) const {
  return std::make_unique<btBoxShape>(ToBullet(glm::abs(size_) * scale * 0.5f));
}

std::unique_ptr<btConvexShape> SphereCollider::MakeShape(Vector3 scale) const {
  return std::make_unique<btSphereShape>(radius_ * std::max({scale.x, scale.y, scale.z}));
}

std::unique_ptr<btConvexShape> CapsuleCollider::MakeShape(Vector3 scale) const {
  float radius = radius_ * std::max(scale.x, scale.z);
  return std::make_unique<btCapsuleShape>(radius, std::max(height_ * scale.y - 2 * radius, 0.0f));
}

void Collider::Describe(TypeOf<Collider>& type) {
  type.Field("isTrigger", &Collider::is_trigger).Property("center", &Collider::Center, &Collider::SetCenter);
}

void BoxCollider::Describe(TypeOf<BoxCollider>& type) {
  type.Base<Collider>().Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void SphereCollider::Describe(TypeOf<SphereCollider>& type) {
  type.Base<Collider>().Property("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void CapsuleCollider::Describe(TypeOf<CapsuleCollider>& type) {
  type.Base<Collider>()
      .Property("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius)
      .Property("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight);
}

}  // namespace engine
