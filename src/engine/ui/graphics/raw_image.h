#pragma once

#include <memory>

#include "engine/material/texture.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

/// A texture in an area: a photograph, what a camera sees.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture_; }
  void SetTexture(std::shared_ptr<Texture> texture) { Change(texture_, std::move(texture)); }
  Rect Part() const { return part_; }  // of the texture, which is 1 wide and high
  void SetPart(Rect part) { Change(part_, part); }

  static void Describe(TypeOf<RawImage>& type);

 private:
  void Build(std::vector<Shape>& shapes) override;
  std::optional<Rect> Reach() const override;

  std::shared_ptr<Texture> texture_;
  Rect part_{0, 0, 1, 1};
};

/// Catches pointers in its area and shows nothing.
class TouchArea : public Graphic {
 public:
  static void Describe(TypeOf<TouchArea>& type);

 private:
  void Build(std::vector<Shape>& /*shapes*/) override {}
};

}  // namespace engine
