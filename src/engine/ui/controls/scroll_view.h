#pragma once

#include <optional>
#include <set>

#include "engine/event/component_event.h"
#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "engine/ui/area.h"

namespace engine {

class ScrollBar;

/// A window on content that is larger than itself. A finger drags it and lets it glide on. The content follows the
/// finger that began to drag last; once that is gone, another one that still drags. It may also be moved by others
/// meanwhile, and goes on from there.
class ScrollView : public Behaviour,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public PointerLostHandler,
                   public WheelHandler {
 public:
  Ref<Area> viewport;  // what the content is seen through; without one, the view's own area
  Ref<Area> content;   // a child of it
  bool horizontal = true, vertical = true;

  enum class Ends { Elastic, Clamped, Open };  // give way and lead back, stop the content, or let it go on for ever
  Ends ends = Ends::Elastic;
  float elasticity = 0.1f;  // seconds for the way back
  bool inertia = true;
  float slowing = 0.135f;  // the part of the speed that is left after a second
  float wheel_step = 40;   // units for one notch

  /// 0 where the left or the lower end is in view, 1 at the other; more or less beyond them.
  Vector2 Position() const { return {Position(kHorizontal), Position(kVertical)}; }
  float Position(Axis axis) const;
  void SetPosition(Axis axis, float position);
  /// Raised once in a frame in which the content has moved, by a finger or by code.
  ComponentEvent<Vector2> on_changed;

  Vector2 Velocity() const { return velocity_; }
  void SetVelocity(Vector2 velocity) { velocity_ = velocity; }
  void StopMovement() { velocity_ = {0, 0}; }

  /// Bars show the position, and set it. Theirs stays within 0 and 1.
  Ref<ScrollBar> HorizontalBar() const { return bars_[kHorizontal]; }
  Ref<ScrollBar> VerticalBar() const { return bars_[kVertical]; }
  void SetHorizontalBar(Ref<ScrollBar> bar) { SetBar(kHorizontal, std::move(bar)); }
  void SetVerticalBar(Ref<ScrollBar> bar) { SetBar(kVertical, std::move(bar)); }

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerLost(PointerEvent& event) override;
  bool WantsDrag(Vector2 way) const override;
  void OnPressBeforeDrag(PointerEvent& /*event*/) override { StopMovement(); }
  void OnWheel(PointerEvent& event, Vector2 notches) override;

  static void Describe(TypeOf<ScrollView>& type);

 protected:
  bool Follows(const PointerEvent& event) const;  // whether it is of the finger that drags the content
  void LateUpdate() override;
  void TurnedOn() override;
  void TurnedOff() override;

 private:
  /// The view and the content along one axis. Content that is too short counts as long as the view.
  struct Stretch {
    float view_start = 0, view_length = 0;
    float start = 0, length = 0;
    bool operator==(const Stretch&) const = default;
    float Hidden() const { return length - view_length; }
  };

  const Area& View() const;
  Stretch Along(Axis axis) const;
  Vector2 WayBack(Vector2 move) const;  // to the nearer end, if the content had moved beyond it
  Vector2 PulledTo() const;             // where a finger would be that has pulled the content to its place
  void MoveTo(Vector2 content_position);
  void Glide(float seconds);
  void SetBar(Axis axis, Ref<ScrollBar> bar);
  void ShowInBars();

  Vector2 velocity_{0, 0};
  struct Hold {
    int finger;
    std::optional<Vector2> finger_place;
    Vector2 pulled_to{0, 0};         // the content's place, if it didn't give way at its ends
    std::optional<Vector2> left_at;  // and where it is
  };
  std::optional<Hold> hold_;  // while a finger drags
  std::set<int> fingers_;     // that may take hold: their drags have begun, and nobody has ended them
  Vector2 dragged_{0, 0};     // by the finger in this frame
  Stretch reported_[2];
  Ref<ScrollBar> bars_[2];
  Subscription bar_changes_[2];
  bool is_showing_ = false;
};

}  // namespace engine
