#pragma once

#include <functional>
#include <memory>

#include "engine/object/behaviour.h"

namespace engine {
class Image;
class Material;
class Texture;
}  // namespace engine

namespace pelm {

/// Covers the screen with a picture of itself, which a script then lets fade with `Step`.
class UI_MaskScreenSwitch_Update : public engine::Behaviour {
 public:
  void TryPlay(std::function<void()> completeFunc);  // calls when the picture is there
  void MakeTextureTransparent();

  float Step() const;  // 0: all of the picture, 1: nothing of it
  void SetStep(float step);

  static void Describe(engine::TypeOf<UI_MaskScreenSwitch_Update>& type);

 private:
  engine::Routine Play(std::function<void()> completeFunc);
  void Show(std::shared_ptr<engine::Texture> picture);

  engine::Ref<engine::Image> m_ImageMask;
  std::shared_ptr<engine::Material> m_Material;
  std::shared_ptr<engine::Texture> m_tex;
};

}  // namespace pelm
