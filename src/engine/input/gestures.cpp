/*
 * Keeps the touches of the frame and hands them to the gestures that are still held. FollowFingers
 * carries each touch over from the last frame or begins a new one, asking Pointers what lies under
 * it; Tell then passes the list on. The gestures are held weakly, so whoever got one from OnTap or
 * OnPan decides how long it lives.
 */
#include "engine/input/gestures.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/input/pointers.h"

namespace engine {

template <class G>
static void Listen(Event<const G&>& event, std::function<void(const G&)> listener, Gestures::From from) {
  // Without a listener nothing is added, which is how OnPan can leave out its end.
  if (!listener) return;
  event.Add([listener = std::move(listener), from](const G& gesture) {
    if (from == Gestures::From::Anywhere || !gesture.BeganOverInterface()) listener(gesture);
  });
}

std::shared_ptr<TapGesture> Gestures::OnTap(std::function<void(const TapGesture&)> tapped, From from) {
  auto tap = std::make_shared<TapGesture>();
  Listen(tap->on_tap, std::move(tapped), from);
  Add(tap);
  return tap;
}

std::shared_ptr<PanGesture> Gestures::OnPan(std::function<void(const PanGesture&)> moved,
                                            std::function<void(const PanGesture&)> ended, From from) {
  auto pan = std::make_shared<PanGesture>();
  Listen(pan->on_pan, std::move(moved), from);
  Listen(pan->on_end, std::move(ended), from);
  Add(pan);
  return pan;
}

void Gestures::Add(const std::shared_ptr<Gesture>& gesture) {
  // The flag keeps a gesture that is added twice from being told twice a frame.
  if (!std::exchange(gesture->is_added_, true)) gestures_.push_back(gesture);
}

void Gestures::Remove(const std::shared_ptr<Gesture>& gesture) {
  gesture->is_added_ = false;
  gesture->Forget();
  std::erase_if(gestures_, [&](const std::weak_ptr<Gesture>& known) {
    auto held = known.lock();
    // Entries whose gesture is gone are cleared out along with the removed one.
    return !held || held == gesture;
  });
}

Touch Gestures::Begin(const Finger& finger) const {
  Touch touch;
  touch.began_at = finger.position;
  std::vector<PointerHit> hits = The<Pointers>().Under(finger.position);
  if (hits.empty() || !hits.front().is_interface) return touch;
  touch.began_over_interface = true;
  touch.control = hits.front().object;
  for (const SceneObject* object = touch.control.Get(); object; object = object->Parent()) {
    // A name that matches anywhere up the parents takes the control away, but the touch still
    // counts as begun over the interface.
    if (let_through_.contains(object->name)) touch.control = nullptr;
  }
  return touch;
}

void Gestures::FollowFingers() {
  std::vector<Touch> former = std::exchange(touches_, {});
  for (const Finger& finger : The<Input>().Fingers()) {
    auto known = std::ranges::find(former, finger.id, &Touch::id);
    Touch& touch = touches_.emplace_back(finger.went_down || known == former.end() ? Begin(finger) : *known);
    // Only the Finger part is overwritten. The start, the time and the farthest distance live in
    // Touch and carry on.
    static_cast<Finger&>(touch) = finger;
    if (!finger.went_down) touch.seconds += The<Clock>().UnscaledFrameTime();
    // The maximum stays: a finger that goes 80 pixels away and comes back still has 80.
    touch.farthest = std::max(touch.farthest, glm::distance(finger.position, touch.began_at));
  }
}

void Gestures::Tell() {
  auto gestures = gestures_;  // a listener may add and remove some
  for (const auto& known : gestures) {
    auto gesture = known.lock();
    // The copy still lists what an earlier listener removed in this round, and the flag keeps that
    // from being told.
    if (gesture && gesture->is_added_) gesture->Follow(touches_);
  }
}

}  // namespace engine
