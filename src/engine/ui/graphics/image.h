#pragma once

#include <algorithm>
#include <memory>

#include "engine/material/sprite.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

/// A sprite in an area, or a plain rectangle without one.
class Image : public Graphic {
 public:
  enum class Kind {
    Simple,  // stretched
    Sliced,  // the sprite's border keeps its size
    Tiled,   // the border keeps its size, and what is within is repeated
    Filled,  // shown in part: a bar, a clock
  };
  enum class Fill { Horizontal, Vertical, Radial90, Radial180, Radial360 };

  const std::shared_ptr<Sprite>& GetSprite() const { return sprite_; }
  const std::shared_ptr<Sprite>& OverrideSprite() const { return override_; }  // shown in its place while there is one
  void SetSprite(std::shared_ptr<Sprite> sprite);
  void SetOverrideSprite(std::shared_ptr<Sprite> sprite);

  Kind GetKind() const { return kind_; }
  bool KeepsAspect() const { return keeps_aspect_; }
  void SetKind(Kind kind) { Change(kind_, kind); }
  void SetKeepsAspect(bool keeps) { Change(keeps_aspect_, keeps); }

  float FillAmount() const { return fill_amount_; }  // 0 to 1
  Fill FillMethod() const { return fill_method_; }
  /// Left or bottom is 0, the other end 1. Turning fills count edges from the bottom or corners from the lower left, in
  /// the way of a clock.
  int FillOrigin() const { return fill_origin_; }
  bool FillsClockwise() const { return fills_clockwise_; }
  void SetFillAmount(float amount) { Change(fill_amount_, std::clamp(amount, 0.0f, 1.0f)); }
  void SetFillMethod(Fill method) { Change(fill_method_, method); }
  void SetFillOrigin(int origin) { Change(fill_origin_, origin & 3); }
  void SetFillsClockwise(bool clockwise) { Change(fills_clockwise_, clockwise); }

  void TakeSpriteSize();  // as large as the sprite is by itself

  float PreferredWidth() const override { return PreferredSize().x; }
  float PreferredHeight() const override { return PreferredSize().y; }

  static void Describe(TypeOf<Image>& type);

 private:
  void Build(std::vector<Shape>& shapes) override;
  std::optional<Rect> Reach() const override;
  const Sprite* Current() const { return (override_ ? override_ : sprite_).get(); }
  float UnitsPerPixel() const;  // of the sprite
  Vector2 PreferredSize() const;
  Rect Frame() const;  // the part of the area that is used
  void AddSector(const Rect& frame, Shape& shape) const;
  void AddPieces(const Rect& frame, Shape& shape) const;

  std::shared_ptr<Sprite> sprite_, override_;
  Kind kind_ = Kind::Simple;
  bool keeps_aspect_ = false;
  float fill_amount_ = 1;
  Fill fill_method_ = Fill::Radial360;
  int fill_origin_ = 0;
  bool fills_clockwise_ = true;
};

}  // namespace engine
