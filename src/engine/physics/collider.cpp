/*
 * Gives each collider a Bullet body and keeps its shape and place in line with the scene object. A
 * move or a changed setting clears is_settled_ and enters the collider with Physics once; further
 * changes do nothing more until Settle has brought the body up to date. The kinds of collider
 * differ in MakeShape, which builds the scale into the shape, since the body's transform holds
 * only rotation and position.
 */
#include "engine/physics/collider.h"

#include <BulletCollision/CollisionDispatch/btCollisionObject.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btEmptyShape.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>

#include "engine/material/mesh.h"
#include "engine/object/scene_object.h"
#include "engine/physics/bullet.h"
#include "engine/physics/physics.h"

namespace engine {

// Leads from the body back to its collider. The pointer is stored as a Collider*, so it must be
// cast back to that and not to a derived class.
Collider::Collider() : body_(std::make_unique<btCollisionObject>()) { body_->setUserPointer(this); }
Collider::~Collider() = default;

void Collider::SetCenter(Vector3 center) {
  center_ = center;
  ObjectMoved();
}

void Collider::Reshape() {
  // Makes the comparison in Settle fail, so that the shape is built anew even at the same scale.
  // On an inactive collider this mark waits until it is turned on.
  shaped_for_ = kNoScale;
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
  is_settled_ = true;  // even if it has no sound shape: another change brings the next try
  Vector3 scale = object().Scale();
  if (shaped_for_ != scale) {
    std::unique_ptr<btCollisionShape> shape = MakeShape(scale);
    // The body gets the new shape before the assignment to shape_ frees the old one, so it doesn't
    // point to a freed shape. If MakeShape throws, the old shape stays.
    body_->setCollisionShape(shape.get());
    shape_ = std::move(shape);
    shaped_for_ = scale;
  }
  // ToWorld also counts as a look at the object's matrix. Without one the object would stay told,
  // and its next move wouldn't reach ObjectMoved.
  body_->setWorldTransform(btTransform(ToBullet(object().Rotation()), ToBullet(object().ToWorld(center_))));
}

std::vector<Vector3> Collider::Triangles() const {
  std::unique_ptr<btCollisionShape> shape = MakeShape(object().Scale());
  // The cast holds for box, sphere and capsule, which are convex; MeshCollider has its own
  // Triangles. Three indices make a triangle.
  btShapeHull hull(static_cast<btConvexShape*>(shape.get()));
  hull.buildHull(shape->getMargin());
  Vector3 center = object().ToWorld(center_);
  std::vector<Vector3> corners;
  for (int i = 0; i < hull.numIndices(); ++i) {
    btVector3 corner = hull.getVertexPointer()[hull.getIndexPointer()[i]];
    corners.push_back(center + object().Rotation() * Vector3(corner.x(), corner.y(), corner.z()));
  }
  return corners;
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(Vector3 scale) const {
  // Bullet wants half the edge lengths: size (2, 4, 6) at scale (1, -1, 0.5) gives (1, 2, 1.5).
  return std::make_unique<btBoxShape>(ToBullet(glm::abs(size_ * scale) * 0.5f));
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(Vector3 scale) const {
  scale = glm::abs(scale);
  // A ball can't be stretched, so the largest axis counts: radius 0.5 at scale (1, 3, 2) gives
  // 1.5.
  return std::make_unique<btSphereShape>(radius_ * std::max({scale.x, scale.y, scale.z}));
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vector3 scale) const {
  scale = glm::abs(scale);
  float radius = radius_ * std::max(scale.x, scale.z);
  // Bullet's height leaves out the two round ends. Radius 0.5 and height 2 at scale (1, 1.5, 2)
  // give radius 1 and 3 - 2 = 1 between the ends. Where the ends alone are too tall, 0 leaves a
  // ball.
  return std::make_unique<btCapsuleShape>(radius, std::max(height_ * scale.y - 2 * radius, 0.0f));
}

static void ForEachCorner(const Mesh& mesh, const auto& visit) {
  for (const std::vector<int>& part : mesh.parts) {
    for (size_t index : part) {
      // A negative index turns into a huge size_t and is caught here as well.
      if (index >= mesh.vertices.size()) throw std::runtime_error('"' + mesh.name + "\" has corners without vertices");
      visit(mesh.vertices[index]);
    }
  }
}

std::vector<Vector3> MeshCollider::Triangles() const {
  std::vector<Vector3> corners;
  if (mesh_) ForEachCorner(*mesh_, [&](Vector3 corner) { corners.push_back(object().ToWorld(Center() + corner)); });
  return corners;
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(Vector3 scale) const {
  struct MeshShape : btBvhTriangleMeshShape {
    // Bullet's shape only points to its triangles, so they are kept here to live as long as it
    // does. The base is built before this member takes them over.
    std::unique_ptr<btTriangleMesh> triangles;
    explicit MeshShape(std::unique_ptr<btTriangleMesh> mesh)
        : btBvhTriangleMeshShape(mesh.get(), true), triangles(std::move(mesh)) {}
  };

  std::vector<btVector3> corners;
  // The scale keeps its sign, unlike in the other shapes: a mirrored mesh is a different one.
  if (mesh_) ForEachCorner(*mesh_, [&](Vector3 corner) { corners.push_back(ToBullet(corner * scale)); });
  if (corners.size() < 3) return std::make_unique<btEmptyShape>();
  auto triangles = std::make_unique<btTriangleMesh>();
  // Corners left over after the last full three are ignored: 7 make two triangles.
  for (size_t i = 0; i + 2 < corners.size(); i += 3) triangles->addTriangle(corners[i], corners[i + 1], corners[i + 2]);
  return std::make_unique<MeshShape>(std::move(triangles));
}

// The center goes through its setter, so that a change by a script reaches the body; isTrigger is
// written directly.
void Collider::Describe(TypeOf<Collider>& type) {
  type.ForScripts("Engine")
      .Field("isTrigger", &Collider::is_trigger)
      .Property("center", &Collider::Center, &Collider::SetCenter);
}

void BoxCollider::Describe(TypeOf<BoxCollider>& type) {
  type.ForScripts("Engine").Base<Collider>().Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void SphereCollider::Describe(TypeOf<SphereCollider>& type) {
  type.ForScripts("Engine").Base<Collider>().Property("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void CapsuleCollider::Describe(TypeOf<CapsuleCollider>& type) {
  type.ForScripts("Engine")
      .Base<Collider>()
      .Property("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius)
      .Property("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight);
}

void MeshCollider::Describe(TypeOf<MeshCollider>& type) {
  type.ForScripts("Engine").Base<Collider>().Property("mesh", &MeshCollider::GetMesh, &MeshCollider::SetMesh);
}

}  // namespace engine
