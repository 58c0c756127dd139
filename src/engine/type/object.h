#pragma once

#include <cstdint>
#include <memory>

namespace engine {

class Object;
class Type;
template <class T>
class TypeOf;  // in which a class describes itself: "engine/type/type_of.h"

namespace detail {

/// Tells the Refs to an object whether it still lives. Shared by them, and the last one frees it.
struct Life {
  bool alive = true;
  uint32_t holders = 1;

  static Life* Make();
  static void Release(Life* life) {
    if (life && --life->holders == 0) Free(life);
  }

 private:
  // No operator delete: where several Refs to one object end together, g++ 12 would see a use after it.
  static void Free(Life* life);
};

}  // namespace detail

/// Anything with an identity: scene objects, their components, and assets. Everything here belongs to the main thread.
class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  /// Never 0, and unique for the run.
  int32_t InstanceId() const { return instance_id_; }

  /// The description of this object's own class, or of the nearest base that has one.
  const Type& GetType() const;

  /// The object that is meant where one of another class is wanted, or nullptr: a component for its scene object.
  virtual Object* Companion(const Type& /*wanted*/) { return nullptr; }

  // What descriptions of derived classes ask; a class that says otherwise has members of these names.
  using DescribedBase = Object;               // theirs, unless they name another
  static constexpr bool kMadeByName = false;  // see Type::Make

 protected:
  /// Makes every Ref to this object read as null from now on.
  void EndLife();
  bool HasEnded() const { return life_ && !life_->alive; }

 private:
  template <class T>
  friend class Ref;
  friend class Twins;

  detail::Life* SharedLife() const;

  mutable detail::Life* life_ = nullptr;
  mutable const Type* type_ = nullptr;
  mutable Object* twin_ = nullptr;  // its copy, while the tree that it belongs to is being copied
  int32_t instance_id_;
};

/// An object that its users own together, instead of a scene: a texture, a sound, a material, a record.
class SharedObject : public Object, public std::enable_shared_from_this<SharedObject> {
 public:
  using DescribedBase = SharedObject;
  /// True for a record that is a part of the one object that holds it: a copy of that object gets a record of its own.
  static constexpr bool kIsPart = false;
};

}  // namespace engine
