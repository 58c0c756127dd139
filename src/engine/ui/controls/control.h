#pragma once

#include <memory>

#include "engine/input/pointer.h"
#include "engine/material/sprite.h"
#include "engine/object/behaviour.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

/// Something that a finger can use: it shows whether it may be used, and whether it is pressed.
class Control : public Behaviour,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerLostHandler {
 public:
  enum class State { Normal, Highlighted, Pressed, Disabled };

  bool IsInteractable() const { return is_interactable_; }
  void SetInteractable(bool interactable);
  State GetState() const;

  // ---- How the state shows in a graphic.
  enum class Look { None, Tint, Sprites };
  struct Colors {  // laid over the graphic's own
    Color normal, highlighted, pressed{0.78f, 0.78f, 0.78f, 1}, disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float fade = 0.1f;  // seconds from one to the next
    bool operator==(const Colors&) const = default;
    static void Describe(TypeOf<Colors>& type);
  };
  struct Sprites {  // in the place of an image's own
    std::shared_ptr<Sprite> highlighted, pressed, disabled;
    bool operator==(const Sprites&) const = default;
    static void Describe(TypeOf<Sprites>& type);
  };

  /// The one that was set, or that of its own object.
  Graphic* Target() const;
  Look GetLook() const { return look_; }
  const Colors& GetColors() const { return colors_; }
  const Sprites& GetSprites() const { return sprites_; }
  void SetTarget(Ref<Graphic> target);
  void SetLook(Look look);
  void SetColors(Colors colors);
  void SetSprites(Sprites sprites);

  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerLost(PointerEvent& event) override;

  static void Describe(TypeOf<Control>& type);

 protected:
  /// Whether it reacts to the finger.
  bool IsUsable() const { return IsActive() && is_interactable_; }

  void TurnedOn() override;

 private:
  void Show(bool at_once = false);
  void ShowTint(Color tint, bool at_once);
  Routine Fade();

  bool is_interactable_ = true, is_over_ = false, is_down_ = false;
  Ref<Graphic> target_;
  Look look_ = Look::Tint;
  Colors colors_;
  Sprites sprites_;
  Color tint_;  // that the target has, or fades to
  RoutineHandle fade_;
};

}  // namespace engine
