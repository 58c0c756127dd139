/*
 * Walks through the children in their order and gives each active one with an area the next place
 * in the row. Cards that are not there yet get a tween.
 */
#include "actor/panel/smooth_translate_sort_obj.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "ui/tween/transform_tweens.h"

namespace pelm {

void SmoothTranslateSortObj::SmoothTranslateSort(bool immediate) {
  engine::Vector3 place{m_cardOffset, 0, 0};
  for (engine::SceneObject* card : object().Children()) {
    // Skipped cards take no place, so the row closes up: the defaults give -640, -492, -344.
    if (!card->IsActive() || !engine::Area::Of(*card)) continue;
    const engine::Vector3 now = card->LocalPosition();
    const auto* slide = card->Get<uTweenLocalPosition>();
    const bool is_sliding = slide && slide->IsEnabled();
    // A sliding card is always sent anew, since it may only be passing this place on the way to an
    // older target.
    if (is_sliding || !engine::Near(now, place)) uTweenLocalPosition::Begin(*card, now, place, immediate ? 0 : 0.1f);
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
