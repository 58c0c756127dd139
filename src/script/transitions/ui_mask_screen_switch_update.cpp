/*
 * Takes a picture of the screen at the end of a frame and lays it over the screen through the mask
 * image. Play takes the picture, Show puts it into the material and the image, and SetStep then
 * fades it. The image and the component share one material, so a change of step reaches what is
 * drawn.
 */
#include "script/transitions/ui_mask_screen_switch_update.h"

#include "engine/draw/painter.h"
#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"

namespace pelm {

using engine::The;

void UI_MaskScreenSwitch_Update::TryPlay(std::function<void()> completeFunc) {
  StartRoutine(Play(std::move(completeFunc)));
}

engine::Routine UI_MaskScreenSwitch_Update::Play(std::function<void()> completeFunc) {
  if (m_ImageMask) m_ImageMask->object().SetActive(false);  // so that it isn't in the picture
  // The frame has to be drawn once without the mask before the picture is taken.
  co_await engine::EndOfFrame();
  // Checked again, as the image may have gone during the wait. The callback below is called either
  // way.
  if (m_ImageMask) {
    const engine::Texture& screen = The<engine::Painter>().PaintScreen();
    Show(screen.Cut({0, 0, float(screen.Width()), float(screen.Height())}));
    m_ImageMask->object().SetActive(true);
  }
  if (completeFunc) completeFunc();
}

void UI_MaskScreenSwitch_Update::MakeTextureTransparent() {
  // One clear pixel stands in for the picture. The step of 0 makes the image itself opaque, so
  // what shows nothing is the pixel.
  Show(std::make_shared<engine::Texture>(1, 1, engine::Pixel{0, 0, 0, 0}));
  SetStep(0);
}

void UI_MaskScreenSwitch_Update::Show(std::shared_ptr<engine::Texture> picture) {
  m_tex = std::move(picture);
  if (!m_ImageMask) return;
  // Made only if the image has none; later pictures reuse it, along with the progress it holds.
  if (!m_ImageMask->material) m_ImageMask->material = std::make_shared<engine::Material>("UI/MaskScreenSwitch");
  m_Material = m_ImageMask->material;
  m_Material->values.Edit().textures["_MainTex"] = m_tex;
  m_ImageMask->SetOverrideSprite(std::make_shared<engine::Sprite>(m_tex));  // what the interface's drawing goes by
}

float UI_MaskScreenSwitch_Update::Step() const {
  // Read back from the material, so it stays 0 until Show has set one.
  return m_Material ? engine::ValueOf(m_Material->values->floats, "_Progress") : 0;
}

void UI_MaskScreenSwitch_Update::SetStep(float step) {
  if (m_Material) m_Material->values.Edit().floats["_Progress"] = step;
  // The alpha runs against the step: 0.25 leaves 0.75.
  if (m_ImageMask) m_ImageMask->SetColor({1, 1, 1, 1 - step});
}

void UI_MaskScreenSwitch_Update::Describe(engine::TypeOf<UI_MaskScreenSwitch_Update>& type) {
  type.ForScripts()
      .Field<&UI_MaskScreenSwitch_Update::m_ImageMask>()
      .Field<&UI_MaskScreenSwitch_Update::m_Material>()
      .Field<&UI_MaskScreenSwitch_Update::m_tex>()
      .Computed("Step", &UI_MaskScreenSwitch_Update::Step, &UI_MaskScreenSwitch_Update::SetStep)
      .Method<&UI_MaskScreenSwitch_Update::TryPlay>()
      .Method<&UI_MaskScreenSwitch_Update::MakeTextureTransparent>();
}

}  // namespace pelm
