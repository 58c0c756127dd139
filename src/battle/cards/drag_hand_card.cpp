/*
 * Lets a card, or a copy of it, be dragged by the pointer and tells drop areas which card arrives.
 * A drag starts undecided: OnDrag passes moves on to the list around the card until IsTakenAt
 * accepts one, then Take makes the icon and Follow moves it. It ends in OnEndDrag with a callback,
 * or in OnPointerLost, which undoes it silently. The drop areas recognise a card by its
 * m_DraggingIcon, so they ignore a drag that only moves the list.
 */
#include "battle/cards/drag_hand_card.h"

#include "engine/input/send.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/scroll_view.h"

namespace pelm {

using engine::PointerEvent;
using engine::SceneObject;
using engine::Vector2;

// ---- The card.

engine::ScrollView* DragHandCard::List() const {
  // Climbs exactly three parents; the result is null if the chain is shorter or that object has no
  // ScrollView.
  const SceneObject* list = hasScroll ? &object() : nullptr;
  for (int i = 0; i < 3 && list; ++i) list = list->Parent();
  return list ? list->Get<engine::ScrollView>() : nullptr;
}

bool DragHandCard::IsTakenAt(Vector2 pixel) const {
  const Vector2 way = glm::abs(pixel - start_.value_or(Vector2(0, 0)));
  // With both directions allowed the first move takes the card, whatever the limits are.
  if (isDragX && isDragY) return true;
  if (isDragX) return way.y < maxConstraintOffset && way.x >= minDragOffset;
  // With only isDragY and the default limits, a drag from (100, 100) to (101, 103) has moved 1
  // across and 3 along, so the card is taken. At (103, 103) it has moved 3 across, which isn't
  // below 2, so the list gets the move.
  if (isDragY) return way.x < maxConstraintOffset && way.y >= minDragOffset;
  return minDragOffset <= 0;
}

void DragHandCard::OnBeginDrag(PointerEvent& event) {
  start_ = event.position;
  if (auto* list = List()) list->OnBeginDrag(event);
}

void DragHandCard::OnDrag(PointerEvent& event) {
  if (!is_taken_) {
    auto* list = List();
    if (!IsTakenAt(event.position)) {
      if (hasScroll) event.may_click = false;  // the list has moved; nobody meant the card
      if (list) list->OnDrag(event);
      return;
    }
    // Stays set until the drag ends, so later moves skip the test and the card keeps following in
    // any direction.
    is_taken_ = true;
    if (list) list->OnEndDrag(event);  // so that it comes to rest
  }
  // Asks for the icon itself, so one that has gone in the middle of a drag is made again at the
  // next move.
  if (!m_DraggingIcon) Take(event);
  Follow(event);
  OnDragStay(DragParam, DropParam);
}

/// Puts an object where it is now. If that has gone, the object goes, too.
static std::function<void()> WayBackOf(SceneObject& object) {
  const auto& type = engine::Type::Of<engine::Area>();
  const auto area = std::make_shared<engine::Area>();  // on no object, only to keep the numbers
  engine::CopyFields(type, engine::Area::On(object), *area);
  // The function refers to the object without keeping it alive. It is held by the card on that
  // same object, so it doesn't outlast it.
  return [&object, &type, area, parent = engine::Ref(object.Parent()), index = object.SiblingIndex()] {
    if (!parent) return object.Destroy();
    // The index counts among the parent's children, so the parent is set first. The area's fields
    // come last and replace whatever the drag or the new parent changed in them.
    object.SetParent(parent.Get(), false);
    object.SetSiblingIndex(index);
    engine::CopyFields(type, *area, engine::Area::On(object));
  };
}

void DragHandCard::Take(const PointerEvent& event) {
  // Must be noted before the new parent and Follow change the card's place.
  if (isSelf) put_back_ = WayBackOf(object());
  SceneObject& icon = isSelf ? object() : object().Copy(&object());
  m_DraggingIcon = icon;
  if (parent_ && parent_ != icon.Parent()) icon.SetParent(parent_.Get(), false);
  icon.SetSiblingIndex(icon.Parent() ? icon.Parent()->ChildCount() : 0);
  icon.GetOrAdd<engine::CanvasGroup>().blocks_pointer = false;  // so that what lies below is found
  // The icon is already at the pointer when the script's callback gets it.
  Follow(event);
  DragBeginFun(DragParam, DropParam, &icon);
}

void DragHandCard::Follow(const PointerEvent& event) {
  engine::Area* area = m_DraggingIcon ? engine::Area::Of(*m_DraggingIcon) : nullptr;
  if (!area) return;
  // Read before the anchors and the pivot change and set again afterwards, so the icon keeps its
  // size.
  const Vector2 size = area->Size();
  area->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  area->SetPivot({0.5f, 0.5f});
  area->SetSize(size);
  // Without a point for this pixel the icon stays where it was.
  if (const auto place = area->WorldPoint(event.position, event.camera.Get())) area->object().SetPosition(*place);
}

void DragHandCard::OnEndDrag(PointerEvent& event) {
  start_.reset();
  // The callback may destroy this card, so the icon is kept in a local. is_taken_ is cleared
  // beforehand, which makes OnDestroy leave the icon to this method.
  if (const auto icon = m_DraggingIcon; std::exchange(is_taken_, false)) {
    DragEndFun(DragParam, DropParam);
    // With isSelf this is the card's own object, so the card goes as well.
    if (icon) icon->Destroy();
  } else if (auto* list = List()) {
    list->OnEndDrag(event);
  }
}

void DragHandCard::OnPointerLost(PointerEvent& event) {
  auto* list = List();
  // start_ is set only while a drag runs. Once the card is taken, the list has already had its
  // OnEndDrag and needs no further word.
  const bool moves_list = std::exchange(start_, {}) && !is_taken_ && list;
  if (moves_list) engine::SendTo(list->object(), &engine::PointerLostHandler::OnPointerLost, event);

  const auto icon = std::exchange(m_DraggingIcon, nullptr);
  // is_taken_ is tested first so that it is cleared even if the icon has gone.
  if (!std::exchange(is_taken_, false) || !icon) return;
  // A copy is simply dropped; only a card that was dragged itself has to be put back.
  if (icon != &object()) return icon->Destroy();
  put_back_();
  icon->GetOrAdd<engine::CanvasGroup>().blocks_pointer = true;  // it can be taken again
}

// A copy under parent_ wouldn't go together with the card. When the icon is the card's own object,
// it is being destroyed already.
void DragHandCard::OnDestroy() {
  // A hand may be dealt anew under the finger.
  if (is_taken_ && m_DraggingIcon && m_DraggingIcon != &object()) m_DraggingIcon->Destroy();
}

void DragHandCard::Describe(engine::TypeOf<DragHandCard>& type) {
  using Self = DragHandCard;
  type.ForScripts()
      .Field<&Self::isDragX>()
      .Field<&Self::isDragY>()
      .Field<&Self::minDragOffset>()
      .Field<&Self::maxConstraintOffset>()
      .Field<&Self::hasScroll>()
      .Field<&Self::isSelf>()
      .Field<&Self::timeDelay>()
      .Method<&Self::SetParent>();

  type.Field<&Self::DragParam>()
      .Field<&Self::DropParam>()
      .Field<&Self::DragBeginFun>()
      .Field<&Self::OnDragStay>()
      .Field<&Self::DragEndFun>()
      .Field<&Self::m_DraggingIcon>()
      .Method<&Self::OnBeginDrag>()
      .Method<&Self::OnDrag>()
      .Method<&Self::OnEndDrag>()
      .Method<&Self::OnEnable>()
      .Method<&Self::OnPointerDown>()
      .Method<&Self::OnPointerUp>();
}

// ---- Where it can go.

/// The card that the finger brings; null if it brings something else.
static const DragHandCard* CardOf(const PointerEvent& event) {
  const auto* card = event.dragged ? event.dragged->Get<DragHandCard>() : nullptr;
  // A card that isn't taken yet has no icon, so scrolling the list across a drop area doesn't
  // count as bringing a card.
  return card && card->m_DraggingIcon ? card : nullptr;
}

void DropHandCard::Shine(bool on) {
  if (receivingObject) receivingObject->SetActive(on);
}

void DropHandCard::OnEnable() { Shine(false); }

void DropHandCard::OnPointerEnter(PointerEvent& event) {
  const DragHandCard* card = CardOf(event);
  if (!card) return;
  Shine(true);
  OnPointerEnterFun(card->DragParam, card->DropParam);
}

void DropHandCard::OnPointerExit(PointerEvent& event) {
  // Switched off whatever the pointer brings, so the highlight can't stay on when the card has
  // gone in the meantime.
  Shine(false);
  if (const DragHandCard* card = CardOf(event)) OnPointerExitFun(card->DragParam, card->DropParam);
}

void DropHandCard::OnDrop(PointerEvent& event) {
  Shine(false);
  // The numbers are read from the card, which must still have its icon: a drop counts only before
  // OnEndDrag destroys that.
  if (const DragHandCard* card = CardOf(event)) GetDropFun(card->DragParam, card->DropParam);
}

void DropHandCard::Describe(engine::TypeOf<DropHandCard>& type) {
  using Self = DropHandCard;
  type.ForScripts()
      .Field<&Self::GetDropFun>()
      .Field<&Self::OnPointerEnterFun>()
      .Field<&Self::OnPointerExitFun>()
      .Field<&Self::receivingObject>()
      .Field<&Self::DropParam>()
      .Field<&Self::OnPointerEnterParam1>()
      .Field<&Self::OnPointerEnterParam2>()
      .Field<&Self::OnPointerExitParam1>()
      .Field<&Self::OnPointerExitParam2>();

  type.Method<&Self::OnEnable>().Method<&Self::OnDrop>().Method<&Self::OnPointerEnter>().Method<&Self::OnPointerExit>();
}

void HighLightHelper::Describe(engine::TypeOf<HighLightHelper>& type) {
  type.ForScripts().Field<&HighLightHelper::highlight_obj>();
}

// There are no fields to register; having the component is the whole mark.
void BackPackItemSaleSelect::Describe(engine::TypeOf<BackPackItemSaleSelect>& /*type*/) {}

}  // namespace pelm
