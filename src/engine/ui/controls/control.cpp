/*
 * Tracks whether a finger is over or down on a control and turns that into a tint or a sprite on
 * its target graphic. The pointer handlers and setters store their value and then call Show, which
 * derives the state anew and does nothing while the control is inactive; TurnedOn catches up.
 * Changes of state fade, while changes of target or look apply at once.
 */
#include "engine/ui/controls/control.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"

namespace engine {

Control::State Control::GetState() const {
  if (!is_interactable_) return State::Disabled;
  // Over comes before down: a finger that slides off while pressed gives Normal, and gives Pressed
  // again if it returns before the release.
  return !is_over_ ? State::Normal : is_down_ ? State::Pressed : State::Highlighted;
}

Graphic* Control::Target() const { return target_ ? target_.Get() : object().Get<Graphic>(); }

void Control::Show(bool at_once) {
  if (!IsActive()) return;
  State state = GetState();
  if (look_ == Look::Tint) {
    // The state's value is the index, so this order must match that of State.
    const Color by_state[] = {colors_.normal, colors_.highlighted, colors_.pressed, colors_.disabled};
    ShowTint(by_state[static_cast<int>(state)], at_once);
  } else if (auto* image = dynamic_cast<Image*>(Target()); image && look_ == Look::Sprites) {
    const std::shared_ptr<Sprite> by_state[] = {nullptr, sprites_.highlighted, sprites_.pressed, sprites_.disabled};
    image->SetOverrideSprite(by_state[static_cast<int>(state)]);
  }
}

void Control::ShowTint(Color tint, bool at_once) {
  // A tint that is already the goal doesn't restart its fade. With at_once it is set again, as a
  // new target may not have it yet.
  if (tint == tint_ && !at_once) return;
  tint_ = tint;
  fade_.Stop();
  // With a fade of 0 the loop in Fade would never run and set nothing, so the tint is set
  // directly.
  if (!at_once && colors_.fade > 0)
    fade_ = StartRoutine(Fade());
  else if (Graphic* target = Target())
    target->SetTint(tint);
}

Routine Control::Fade() {
  // Starts from the tint that is seen now, so a fade that replaces another one doesn't jump.
  Color from = Target() ? Target()->Tint() : tint_;
  for (float passed = 0; passed < colors_.fade;) {
    co_await NextFrame();
    passed += The<Clock>().UnscaledFrameTime();
    // Asked for anew after each wait, as the target may have gone meanwhile.
    if (Graphic* target = Target()) target->SetTint(Lerp(from, tint_, passed / colors_.fade));
  }
}

void Control::TurnedOn() {
  Behaviour::TurnedOn();
  Show(true);
}

void Control::SetInteractable(bool interactable) {
  is_interactable_ = interactable;
  Show();
}

void Control::SetTarget(Ref<Graphic> target) {
  target_ = std::move(target);
  Show(true);
}

void Control::SetLook(Look look) {
  look_ = look;
  Show(true);
}

void Control::SetColors(Colors colors) {
  colors_ = colors;
  Show(true);
}

void Control::SetSprites(Sprites sprites) {
  sprites_ = std::move(sprites);
  Show(true);
}

void Control::OnPointerEnter(PointerEvent&) {
  is_over_ = true;
  Show();
}

void Control::OnPointerExit(PointerEvent&) {
  is_over_ = false;
  Show();
}

void Control::OnPointerDown(PointerEvent&) {
  is_down_ = true;
  Show();
}

void Control::OnPointerUp(PointerEvent&) {
  is_down_ = false;
  Show();
}

void Control::OnPointerLost(PointerEvent& /*event*/) {
  is_over_ = is_down_ = false;
  Show();
}

void Control::Colors::Describe(TypeOf<Colors>& type) {
  type.Field<&Colors::normal>()
      .Field<&Colors::highlighted>()
      .Field<&Colors::pressed>()
      .Field<&Colors::disabled>()
      .Field<&Colors::fade>();
}

void Control::Sprites::Describe(TypeOf<Sprites>& type) {
  type.Field<&Sprites::highlighted>().Field<&Sprites::pressed>().Field<&Sprites::disabled>();
}

void Control::Describe(TypeOf<Control>& type) {
  type.Property("interactable", &Control::IsInteractable, &Control::SetInteractable)
      .Property(
          "target", [](const Control& self) { return self.target_; }, &Control::SetTarget)
      .Property("look", &Control::GetLook, &Control::SetLook)
      .Property("colors", &Control::GetColors, &Control::SetColors)
      .Property("sprites", &Control::GetSprites, &Control::SetSprites);
}

}  // namespace engine
