/*
 * Tells scripts of clicks on a card and of the pointer entering or leaving it, and passes clicks
 * on to what lies underneath. Entering and leaving also switch receivingObject on and off. A click
 * goes first to the objects that Beneath finds and last to the card's own callback.
 */
#include "battle/cards/click_hand_card.h"

#include "engine/input/pointers.h"
#include "engine/input/send.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::PointerEvent;

static void Show(const engine::Ref<engine::SceneObject>& object, bool show) {
  if (object) object->SetActive(show);
}

/// The objects that lie below the card at the pointer, front first.
static std::vector<engine::Ref<engine::SceneObject>> Beneath(const engine::SceneObject& card, engine::Vector2 pixel) {
  std::vector<engine::Ref<engine::SceneObject>> beneath;
  // Hits in front of the card are skipped: from A, card, B, C only B and C are kept. If the card
  // isn't among the hits, the list stays empty.
  bool is_below = false;
  for (const engine::PointerHit& hit : engine::The<engine::Pointers>().Under(pixel)) {
    if (hit.object == &card)
      is_below = true;
    else if (is_below)
      beneath.push_back(hit.object);
  }
  return beneath;
}

// The card may have been disabled while the pointer was over it, so it starts without the
// highlight.
void ClickHandCard::OnEnable() { Show(receivingObject, false); }

void ClickHandCard::OnPointerClick(PointerEvent& event) {
  // A handler called below may destroy this card; self tells whether its members can still be used
  // for the callback.
  const engine::Ref self(this);
  // Collected before anything is sent, so what the handlers show, hide or move doesn't change who
  // gets the click.
  const auto beneath = Beneath(object(), event.position);
  for (const auto& other : beneath) {
    // Checked for each object in both loops, as an earlier handler may have destroyed it. Every
    // submit is sent before the first click.
    if (other) engine::SendTo(*other, &engine::SubmitHandler::OnSubmit);
  }
  for (const auto& other : beneath) {
    if (other) engine::SendTo(*other, &engine::PointerClickHandler::OnPointerClick, event);
  }
  if (self) OnPointerClickFun(OnPointerClickParam1, OnPointerClickParam2);
}

void ClickHandCard::OnPointerEnter(PointerEvent& /*event*/) {
  Show(receivingObject, true);
  OnPointerEnterFun(OnPointerEnterParam1, OnPointerEnterParam2);
}

void ClickHandCard::OnPointerExit(PointerEvent& /*event*/) {
  Show(receivingObject, false);
  OnPointerExitFun(OnPointerExitParam1, OnPointerExitParam2);
}

void ClickHandCard::Describe(engine::TypeOf<ClickHandCard>& type) {
  using Self = ClickHandCard;
  type.ForScripts()
      .Field<&Self::OnPointerClickFun>()
      .Field<&Self::OnPointerClickParam1>()
      .Field<&Self::OnPointerClickParam2>()
      .Field<&Self::OnPointerEnterFun>()
      .Field<&Self::OnPointerEnterParam1>()
      .Field<&Self::OnPointerEnterParam2>()
      .Field<&Self::OnPointerExitFun>()
      .Field<&Self::OnPointerExitParam1>()
      .Field<&Self::OnPointerExitParam2>()
      .Field<&Self::receivingObject>();

  type.Method<&Self::OnEnable>()
      .Method<&Self::OnPointerClick>()
      .Method<&Self::OnPointerDown>()
      .Method<&Self::OnPointerUp>()
      .Method<&Self::OnPointerEnter>()
      .Method<&Self::OnPointerExit>();
}

}  // namespace pelm
