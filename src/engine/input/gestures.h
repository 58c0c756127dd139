#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/input/gesture.h"

namespace engine {

/// The gestures that somebody waits for. They are told about every frame's touches in the order of adding, before the
/// updates.
class Gestures {
 public:
  /// What mostly is wanted, in one go: a gesture that is followed, and told to its listener, as long as somebody holds
  /// what is returned. Those that begin over the interface are left out, unless they may begin anywhere.
  enum class From { Scene, Anywhere };
  std::shared_ptr<TapGesture> OnTap(std::function<void(const TapGesture&)> tapped, From from = From::Scene);
  std::shared_ptr<PanGesture> OnPan(std::function<void(const PanGesture&)> moved,
                                    std::function<void(const PanGesture&)> ended = {}, From from = From::Scene);

  /// Until it is removed or nobody holds it any more.
  void Add(const std::shared_ptr<Gesture>& gesture);
  void Remove(const std::shared_ptr<Gesture>& gesture);

  /// Objects of this name, and what is below them, are no longer given as a gesture's Control.
  void LetThrough(std::string name) { let_through_.insert(std::move(name)); }

  // Called by the frame loop: before the pointer events, which may take away what a touch began over, and after them,
  // so that a button is clicked before somebody hears of the tap.
  void FollowFingers();
  void Tell();

 private:
  Touch Begin(const Finger& finger) const;

  std::vector<std::weak_ptr<Gesture>> gestures_;
  std::vector<Touch> touches_;
  std::set<std::string, std::less<>> let_through_;
};

}  // namespace engine
