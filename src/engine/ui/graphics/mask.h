#pragma once

#include "engine/input/pointer.h"
#include "engine/object/component.h"

namespace engine {

class Graphic;

/// Hides what sticks out: what is below its object is seen and touched only within it.
class Mask : public Component, public HitFilter {
 public:
  /// Its graphic, if that cuts with its opaque part; else the object's area cuts.
  Graphic* Shape() const;
  const Mask* Outer() const { return outer_; }  // which cuts this one

  bool ByGraphic() const { return by_graphic_; }
  bool ShowsGraphic() const { return shows_graphic_; }
  void SetByGraphic(bool by_graphic);
  void SetShowsGraphic(bool shows);

  bool IsHit(Vector2 pixel, const Camera* camera) const override;

  static void Describe(TypeOf<Mask>& type);

 private:
  friend class Canvases;
  void TurnedOn() override;
  void TurnedOff() override;

  bool by_graphic_ = false, shows_graphic_ = true;
  const Mask* outer_ = nullptr;
};

}  // namespace engine
