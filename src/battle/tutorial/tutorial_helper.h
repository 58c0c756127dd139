#pragma once

#include <string>
#include <vector>

#include "battle/tutorial/hollow_out_mask.h"
#include "engine/type/callable.h"
#include "script/touch/event_forward.h"

namespace pelm {

/// The side of the hole on which the arrow stands.
enum class ElementSide { Top, RightTop, Right, RightBottom, Bottom, LeftBottom, Left, LeftTop };
void Describe(engine::TypeOf<ElementSide>& type);

/// Points at something for a new player: the panel that it is on darkens the screen but for a hole, with an arrow
/// beside it. Scripts decide what is shown when.
///
///     tutorial.FindAction = function(button) tutorial:SetTarget(button, true) tutorial:ArrowFollow(ElementSide.Top)
///     end tutorial:FindGameObject("Button_Sail", 0, 10, false)
class TutorialHelper : public engine::Behaviour {
 public:
  // ---- The hole and the arrow.
  void SetTarget(engine::SceneObject* target, bool hollow_event);  // touches may go through the hole
  void ArrowFollow(ElementSide side);  // from now on the hole and the arrow follow the target
  void ReleaseFollow();

  // ---- The player.
  engine::Callable AnyClickAction;                 // the player has touched the screen, wherever it was
  void ForwardEvent(engine::SceneObject* target);  // gets the clicks on the overlay
  engine::Callable EventAction;                    // the target of ForwardEvent has taken its first click

  // ---- What isn't there yet.
  /// Tells FindAction when an object of that name is there and no scene is loading, after a moment; or, after a
  /// time-out above 0, with none. Inactive objects aren't there.
  void FindGameObject(const std::string& name, float wait, float timeout, bool ignore_active);
  engine::Callable FindAction;
  void Wait(float seconds, engine::Callable action);

  /// Copies of the objects of these names, where those are.
  void CoypBatch(const std::vector<std::string>& names, engine::SceneObject* parent);

  static void Describe(engine::TypeOf<TutorialHelper>& type);

 private:
  void Update() override;
  void Fit(bool with_size);
  std::optional<engine::Rect> PlaceOfTarget() const;  // within the panel
  engine::Vector2 ArrowPosition() const;
  void LookForClick();
  engine::Routine Find(float wait, float timeout);

  // Parts of the panel.
  engine::Ref<engine::Area> m_transProxy;  // lies over the target, and is the hole
  engine::Ref<engine::Area> m_transBlock;  // lies over the target too, if that is on a panel
  engine::Ref<HollowOutMask> m_hollowMask;
  engine::Ref<EventForward> m_forward;
  engine::Ref<engine::SceneObject> m_arrowParent;
  engine::Vector2 m_arrowOffset{35, 25};  // from the hole's edge

  engine::Ref<engine::SceneObject> target_;
  ElementSide side_ = ElementSide::Top;
  bool is_following_ = false, is_pressed_ = false;
  std::string wanted_;
  double fitted_at_ = 0;  // its size, in game time
  engine::Subscription forwarded_;
};

}  // namespace pelm
