#pragma once

#include <map>
#include <vector>

#include "engine/input/pointer.h"

namespace engine {

/// Something that lies under a pixel of the screen.
struct PointerHit {
  Ref<SceneObject> object;
  Ref<engine::Camera> camera;  // that shows it; null for what is drawn on the screen itself
  bool is_interface = true;    // which is in front of everything else
};

/// Finds what lies under a pixel, besides colliders. A class that shows something to touch, like the canvases,
/// adds one to The<Pointers>().
class Raycaster {
 public:
  virtual void FindHits(Vector2 pixel, std::vector<PointerHit>& hits) = 0;  // adds its own, front first

 protected:
  Raycaster() = default;
  ~Raycaster();
  Raycaster(const Raycaster&) = delete;
};

/// Turns what fingers and mouse do into events for the objects under them. See the handlers in "pointer.h".
class Pointers {
 public:
  void Add(Raycaster& raycaster) { raycasters_.push_back(&raycaster); }  // for as long as it lives

  /// Everything under a pixel, front first.
  std::vector<PointerHit> Under(Vector2 pixel) const;
  bool IsOverInterface(Vector2 pixel) const;

  /// Whether a finger presses or drags the object or something below it.
  bool IsHeld(const SceneObject& object) const;

  SceneObject* Selected() const { return selected_.Get(); }
  void Select(SceneObject* object);

  bool is_enabled = true;     // switching it off ends presses and drags, as if all objects were switched off
  float drag_threshold = 10;  // pixels that a finger moves before it drags

  /// Called by the frame loop.
  void Update();

 private:
  friend class Raycaster;

  struct Pointer {
    PointerEvent event;
    bool is_down = false;
    std::vector<Ref<SceneObject>> entered;  // what it is over and all above that, innermost first
    Ref<SceneObject> click_target, drag_target;
    std::vector<Ref<Component>> listeners;  // that hear if they are switched off meanwhile
  };
  Pointer& Follow(int finger, Vector2 position);
  /// Sends an event that has an end.
  template <class Handler>
  void Begin(Pointer& pointer, SceneObject& object, void (Handler::*call)(PointerEvent&));
  void ForgetWhatIsOff(Pointer& pointer);
  void Enter(Pointer& pointer, SceneObject* over);
  void Press(Pointer& pointer);
  bool BeginDrag(Pointer& pointer);
  void Drag(Pointer& pointer);
  void Release(Pointer& pointer);
  void LetGo(PointerEvent& event);
  void EndDrag(PointerEvent& event);
  void EndAll();
  void TurnWheel(Vector2 notches);
  void PassOnTyping();

  std::vector<Raycaster*> raycasters_;
  std::map<int, Pointer> pointers_;  // by finger
  Ref<SceneObject> selected_;
};

}  // namespace engine
