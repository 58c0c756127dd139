#pragma once

#include <cmath>
#include <optional>
#include <span>

#include "engine/event/event.h"
#include "engine/input/input.h"
#include "engine/object/scene_object.h"

namespace engine {

/// A finger on the screen with its way so far.
struct Touch : Finger {
  Vector2 began_at{0, 0};
  float seconds = 0;   // since it went down
  float farthest = 0;  // pixels that it has been away from where it went down
  bool began_over_interface = false;
  Ref<SceneObject> control;  // over which it began
};

/// Something that fingers do, wherever on the screen, and whoever waits for it. Make one, listen to its events and add
/// it to The<Gestures>().
class Gesture {
 public:
  virtual ~Gesture() = default;

  // ---- About the touch that is under way, or was the last one.
  Vector2 Position() const { return position_; }  // in pixels; between the fingers, if there are several
  bool BeganOverInterface() const { return began_over_interface_; }
  /// The object of the interface that it began over. None as well if that one lets gestures through.
  SceneObject* Control() const { return control_.Get(); }

 protected:
  void Take(const Touch& touch);

  Vector2 position_{0, 0};
  bool began_over_interface_ = false;
  Ref<SceneObject> control_;

 private:
  friend class Gestures;
  virtual void Follow(std::span<const Touch> touches) = 0;  // once a frame, also when there are none
  virtual void Forget() = 0;                                // what is under way, when it is removed

  bool is_added_ = false;
};

/// A short touch of one finger that stays where it is.
class TapGesture : public Gesture {
 public:
  explicit TapGesture(float longest_seconds = 0.5f, float farthest_cm = 5)
      : longest_seconds(longest_seconds), farthest_cm(farthest_cm) {}

  float longest_seconds, farthest_cm;
  std::optional<Rect> within;  // pixels; without it, anywhere

  Event<const TapGesture&> on_tap;

 private:
  void Follow(std::span<const Touch> touches) override;
  void Forget() override { finger_.reset(); }
  bool MayBecomeTap(const Touch& touch) const;

  std::optional<int> finger_;
};

/// Fingers that slide.
class PanGesture : public Gesture {
 public:
  explicit PanGesture(float least_cm = 0.5f) : least_cm(least_cm) {}

  float least_cm;  // that they move before it is a pan
  size_t least_fingers = 1, most_fingers = 2;
  bool tells_at_rest = false;  // goes on telling while the fingers rest

  Vector2 BeganAt() const { return began_at_; }
  Vector2 Delta() const { return delta_; }  // pixels since the last frame

  Event<const PanGesture&> on_pan;
  Event<const PanGesture&> on_end;  // only after an on_pan

 private:
  void Follow(std::span<const Touch> touches) override;
  void Forget() override { is_followed_ = is_pan_ = false; }

  Vector2 began_at_{0, 0}, delta_{0, 0}, moved_{0, 0};
  bool is_followed_ = false, is_pan_ = false;
};

inline constexpr Rect kWholeScreen{0, 0, INFINITY, INFINITY};  // however large it becomes

/// A part of the screen that a finger rests or moves on.
class TouchPad : public Gesture {
 public:
  explicit TouchPad(const Rect& pixels = kWholeScreen) : pixels(pixels) {}

  Rect pixels;
  Event<const TouchPad&> on_touch;  // every frame from the first to the last
  Event<const TouchPad&> on_end;

 private:
  void Follow(std::span<const Touch> touches) override;
  void Forget() override { finger_.reset(); }

  std::optional<int> finger_;
};

/// Tells whether any finger is on a part of the screen, also one that came from elsewhere.
class AnyTouch : public Gesture {
 public:
  explicit AnyTouch(const Rect& pixels = kWholeScreen) : pixels(pixels) {}

  Rect pixels;
  Event<const AnyTouch&> on_enter;  // of the first finger
  Event<const AnyTouch&> on_exit;   // of the last one

 private:
  void Follow(std::span<const Touch> touches) override;
  void Forget() override { is_touched_ = false; }

  bool is_touched_ = false;
};

}  // namespace engine
