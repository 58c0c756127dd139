#include "actor/panel/smooth_translate_sort_obj.h"

#include "engine/object/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/area.h"

namespace pelm {

void SmoothTranslateSortObj::SmoothTranslateSort(bool immediate) {
  engine::Vector3 place{m_cardOffset, 0, 0};
  for (engine::SceneObject* card : object().Children()) {
    if (!card->IsActive() || !engine::Area::Of(*card)) continue;
    if (!engine::Near(card->LocalPosition(), place)) {
      if (immediate)
        card->SetLocalPosition(place);
      else
        MoveLocallyTo(*card, place, 0.1f);
    }
    place.x += m_cardWidth;
  }
}

void SmoothTranslateSortObj::Describe(engine::TypeOf<SmoothTranslateSortObj>& type) {
  type.ForScripts()
      .Field<&SmoothTranslateSortObj::m_cardOffset>()
      .Field<&SmoothTranslateSortObj::m_cardWidth>()
      .Method<&SmoothTranslateSortObj::SmoothTranslateSort>();
}

}  // namespace pelm
