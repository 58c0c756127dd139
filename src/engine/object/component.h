#pragma once

#include <string>

#include "engine/base/log.h"
#include "engine/type/ref.h"

namespace engine {

class SceneObject;

/// A part of a scene object: a picture, a camera, a collider. One that acts by itself is a Behaviour.
///
/// It is created when its object is first active, then enabled and disabled with it, and destroyed at the end.
class Component : public Object {
 public:
  SceneObject& object() const;

  bool IsEnabled() const { return enabled_; }     // its own switch
  bool IsActive() const { return is_on_; }        // and its object is active too
  bool WasActive() const { return is_created_; }  // it is no template or unused copy
  void SetEnabled(bool enabled);

  /// For whoever reads the log: "BattleCountDown on UICanvas/Late".
  std::string Label() const;
  /// Runs a call into the component. An error goes to the log, with the component's label and `during`.
  template <class F>
  bool Guarded(const char* during, F&& call) const {
    return Guard([&] { return Label() + ", " + during; }, call);
  }

  /// Takes effect at the end of the frame; until then the component goes on as it is.
  void Destroy();
  /// Takes effect now.
  void DestroyNow();

  Object* Companion(const Type& wanted) override;  // the object that it is on, or another component there

  using DescribedBase = Component;
  static constexpr bool kMadeByName = true;
  static void Describe(TypeOf<Component>& type);

 protected:
  /// Called when the object is first active, inside the call that adds the component or activates the object.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  /// Only after OnCreate. The component's object and its other components are still there.
  virtual void OnDestroy() {}

 private:
  friend class SceneObject;
  friend class Behaviour;
  template <class T>
  friend class ActiveList;
  friend std::unique_ptr<SceneObject> CopyOf(const SceneObject& original);

  void Refresh();  // brings created, enabled and disabled in line with the object and the switch
  virtual void Attached(bool /*is_copy*/) {}  // to an object, active or not; a copy has its fields by then
  virtual void Detached() {}                  // from an object that lives on
  virtual void TurnedOn() {}
  virtual void TurnedOff() {}
  virtual void FellAsleep() {}  // the object was deactivated or is about to end

  bool enabled_ = true;
  bool is_created_ = false;
  bool is_on_ = false;
  bool is_gone_ = false;
  unsigned active_place_ = 0;  // in the ActiveList of its kind
  SceneObject* object_ = nullptr;
};

}  // namespace engine
