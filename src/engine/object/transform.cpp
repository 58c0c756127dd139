/*
 * Holds the tree of scene objects and works out their world matrices only when asked. A setter
 * stores the local value and calls Moved, which marks the matrices stale and tells the followers;
 * WorldMatrix rebuilds a stale one from its parent's and clears the marks. A change may also wait
 * in a PendingMove, which Settle carries out before the getters and setters touch the local
 * values.
 */
#include "engine/object/transform.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <stdexcept>

#include "engine/base/service.h"
#include "engine/object/follower.h"
#include "engine/object/pending_move.h"
#include "engine/object/placement.h"
#include "engine/object/scene.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"

namespace engine {

void Transform::SetLocalPosition(Vector3 position) {
  // A pending move is made first, so that it can't be made after the new value is stored.
  Settle();
  position_ = position;
  Moved();
  if (placement_) placement_->LocalPositionWasSet();
}

void Transform::SetLocalRotation(Quaternion rotation) {
  Settle();
  // A quaternion of length 2 is stored with length 1. One of length 0, or with a NaN in it, fails
  // the test and becomes kNoRotation.
  rotation_ = glm::dot(rotation, rotation) > 0 ? glm::normalize(rotation) : kNoRotation;
  Moved();
}

void Transform::SetLocalScale(Vector3 scale) {
  Settle();
  scale_ = scale;
  Moved();
}

// The pointer is cleared before Make runs, so a Settle reached from within it finds nothing
// pending and doesn't start the move again.
void Transform::MakePendingMove() const { std::exchange(pending_move_, nullptr)->Make(); }

void Transform::Moved() {
  is_stale_ = true;
  // An object that is told has only told ones below it, because a look at any of them clears the
  // mark all the way up. So ten moves without a look between them walk the tree once.
  if (is_told_) return;
  is_told_ = true;
  for (Follower* follower : followers_) follower->ObjectMoved();
  for (const auto& child : children_) child->Moved();
}

void Transform::TellChildrenChanged() {
  Transform* at = this;
  while (at && !at->placement_) at = at->parent_;
  if (at) at->placement_->ChildrenWereChanged();
}

const Matrix4& Transform::WorldMatrix() const {
  // A pending move is noticed here only while the matrix is stale, so whoever leaves one must see
  // to that mark too.
  if (is_stale_) {
    Settle();
    Matrix4 local = glm::mat4_cast(rotation_);
    local[0] *= scale_.x;
    local[1] *= scale_.y;
    local[2] *= scale_.z;
    // Scale acts first, then rotation, then position: with position (1, 2, 3), scale 2 and no
    // rotation, the local point (1, 0, 0) lands at (3, 2, 3).
    local[3] = Vector4(position_, 1);
    world_ = parent_ ? parent_->WorldMatrix() * local : local;
    is_stale_ = is_told_ = false;
  }
  return world_;
}

Transform::Vicinity Transform::RoughPlace(float radius) const {
  Vicinity place;
  for (const Transform* at = this; at && at->is_stale_; at = at->parent_) {
    at->is_told_ = false;  // this was a look, too
    const Vector3 scale = glm::abs(at->scale_);
    // Turns the radius into the parent's units without making the move. A radius of 1 with scale 2
    // and a position 3 away from the parent gives 1 * 2 + 3 = 5. The outermost pending move on the
    // way up decides the result.
    radius = radius * std::max({scale.x, scale.y, scale.z}) + glm::length(at->position_);
    if (at->pending_move_) place = {at->parent_, radius};
  }
  return place;
}

Matrix4 Transform::ToLocalMatrix() const {
  Settle();
  Matrix4 local = glm::mat4_cast(glm::conjugate(rotation_));
  for (int axis = 0; axis < 3; ++axis) {
    float factor = 1 / scale_[axis];
    // Undoes the scale row by row, after the rotation is undone. Scale (2, 0, 1) gives the factors
    // 0.5, 0 and 1; the infinite one would spoil the matrix.
    for (int column = 0; column < 3; ++column) local[column][axis] *= std::isfinite(factor) ? factor : 0;
  }
  local = glm::translate(local, -position_);
  return parent_ ? local * parent_->ToLocalMatrix() : local;
}

Quaternion Transform::Rotation() const { return parent_ ? parent_->Rotation() * LocalRotation() : LocalRotation(); }

Vector3 Transform::Scale() const { return parent_ ? parent_->Scale() * LocalScale() : LocalScale(); }

void Transform::SetPosition(Vector3 position) { SetLocalPosition(parent_ ? parent_->ToLocal(position) : position); }

void Transform::SetRotation(Quaternion rotation) {
  // The world rotation is the parent's times the local one, so the parent's is taken off from the
  // left: 120 degrees below a parent turned by 90 about the same axis leaves 30.
  SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * rotation : rotation);
}

SceneObject& Transform::Root() const {
  const Transform* top = this;
  while (top->parent_) top = top->parent_;
  return const_cast<SceneObject&>(static_cast<const SceneObject&>(*top));
}

bool Transform::IsBelow(const Transform& other) const {
  for (const Transform* at = this; at; at = at->parent_) {
    if (at == &other) return true;
  }
  return false;
}

std::vector<std::unique_ptr<SceneObject>>& Transform::Siblings() const {
  if (parent_) return parent_->children_;
  if (!scene_) throw NoObject("the template \"" + Path() + "\" has no place among others");
  return scene_->roots_;
}

void Transform::SetParent(SceneObject* parent, bool stay) {
  if (parent == parent_ || is_gone_) return;
  if (parent && parent->HasEnded()) throw NoObject("an object can't be put below one that is gone");
  // IsBelow counts the object itself, so it can't become its own parent either.
  if (parent && parent->IsBelow(*this)) throw std::invalid_argument("an object can't be put below itself");
  // Read while the old parent still counts; after parent_ changes, the same calls give another
  // place.
  Vector3 position = Position(), scale = Scale();
  Quaternion rotation = Rotation();

  auto& former = Siblings();
  auto place = std::ranges::find(former, this, [](const auto& sibling) -> const Transform* { return sibling.get(); });
  // Ownership is taken out of the list before the erase, which would otherwise destroy the object.
  std::unique_ptr<SceneObject> self = std::move(*place);
  former.erase(place);
  SceneObject& object = *self;
  const bool has_scene = scene_ && !scene_->HasEnded();
  Scene* scene = parent ? parent->scene_ : has_scene ? scene_ : &The<Scenes>().Active();
  if (parent_) parent_->TellChildrenChanged();
  parent_ = parent;
  (parent ? parent->children_ : scene->roots_).push_back(std::move(self));

  is_told_ = false;  // so that all below are told
  Moved();
  if (placement_) placement_->ParentWasSet();
  if (parent) parent->TellChildrenChanged();
  if (stay) {
    SetPosition(position);
    SetRotation(rotation);
    Vector3 outer = parent ? parent->Scale() : kOne;
    for (int axis = 0; axis < 3; ++axis) {
      // World scale 6 below a parent of scale 3 becomes 2 locally. Where the parent is flat, no
      // local scale could restore it and the old one is kept.
      if (outer[axis] != 0) scale_[axis] = scale[axis] / outer[axis];
    }
    is_told_ = false;
    Moved();
  }
  // Scene and activity come last, when parent and place are final.
  object.EnterScene(scene);
  object.RefreshActivity();
}

SceneObject& Transform::Child(int index) const { return *children_.at(index); }

std::vector<SceneObject*> Transform::Children() const {
  std::vector<SceneObject*> all;
  all.reserve(children_.size());
  for (const auto& child : children_) all.push_back(child.get());
  return all;
}

SceneObject* Transform::Find(std::string_view path) const {
  std::string_view first = path.substr(0, path.find('/'));
  for (const auto& child : children_) {
    if (child->name != first) continue;
    if (first.size() == path.size()) return child.get();
    // Of several children with the same name, one that lacks the rest of the path doesn't end the
    // search.
    if (SceneObject* found = child->Find(path.substr(first.size() + 1))) return found;
  }
  return nullptr;
}

std::string Transform::Path() const {
  const std::string& name = static_cast<const SceneObject&>(*this).name;
  return parent_ ? parent_->Path() + "/" + name : name;
}

int Transform::SiblingIndex() const {
  auto& siblings = Siblings();
  auto place = std::ranges::find(siblings, this, [](const auto& sibling) -> const Transform* { return sibling.get(); });
  return static_cast<int>(place - siblings.begin());
}

void Transform::SetSiblingIndex(int index) {
  if (is_gone_) return;
  auto& siblings = Siblings();
  auto from = siblings.begin() + SiblingIndex();
  auto to = siblings.begin() + std::clamp<int>(index, 0, static_cast<int>(siblings.size()) - 1);
  // Those in between close up by one. In A, B, C, D, moving A to 2 gives B, C, A, D; moving D to 1
  // gives A, D, B, C.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  if (parent_) parent_->TellChildrenChanged();
}

}  // namespace engine
