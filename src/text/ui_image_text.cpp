/*
 * Shows pictures from an atlas in a row: SetValue and SetSprite choose the indices, Show lays them
 * out. The base image takes the first, copies of it the rest. Copies stay for later calls,
 * switched off while not needed.
 */
#include "text/ui_image_text.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"

namespace pelm {

void UIImageText::SetValue(int number) {
  std::vector<int> pictures;
  // -12 gives 10, 1, 2.
  for (char digit : std::to_string(number)) pictures.push_back(digit == '-' ? 10 : digit - '0');
  Show(pictures);
}

void UIImageText::SetSprite(int index) { Show({index}); }

void UIImageText::Show(const std::vector<int>& pictures) {
  while (images_.size() + 1 < pictures.size()) {
    images_.push_back(base->object().Copy(base->object().Parent()).Get<engine::Image>());
  }
  float x = base->area().AnchoredPosition().x;
  for (size_t i = 0; i <= images_.size(); ++i) {
    engine::Image& image = i == 0 ? *base : *images_[i - 1];
    image.object().SetActive(i < pictures.size());
    if (i >= pictures.size()) continue;
    // Throws std::out_of_range for an index outside the atlas.
    image.SetSprite(atlas.at(pictures[i]));
    // Must come before Width() below, which places the next picture.
    image.TakeSpriteSize();
    image.area().SetAnchoredPosition({x, base->area().AnchoredPosition().y});
    x += image.area().Width() + spacing;
  }
}

void UIImageText::Describe(engine::TypeOf<UIImageText>& type) {
  type.ForScripts().Field<&UIImageText::atlas>()
      .Field<&UIImageText::base>()
      .Field<&UIImageText::spacing>()
      .Method<&UIImageText::SetValue>()
      .Method<&UIImageText::SetSprite>();
}

}  // namespace pelm
