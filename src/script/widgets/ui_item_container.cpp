/*
 * Arranges the children of a slot by their order: frame first, content next, mark last. OnStart
 * takes in the frame and the hidden mark, setContent puts a copy of an item at the second place,
 * and ShowMark switches the mark on and off later. The content is found again by its place and the
 * mark by its name, so both rely on what TakeIn has set.
 */
#include "script/widgets/ui_item_container.h"

#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"

namespace pelm {

using engine::SceneObject;

static constexpr int kContent = 1;  // its place among the children

void UI_Item_Container::OnStart() {
  if (BottomImage) TakeIn(*BottomImage, BottomImageName, 0);
  if (!TopMarkImage) return;
  TopMarkImage->SetActive(false);
  TakeIn(*TopMarkImage, TopMarkName, object().ChildCount());
}

void UI_Item_Container::TakeIn(SceneObject& part, const std::string& name, int place) {
  part.name = name;
  // The parent comes first, since the sibling index counts among its children.
  part.SetParent(&object());
  part.SetSiblingIndex(place);
  part.SetLocalScale(engine::kOne);
}

void UI_Item_Container::setContent(SceneObject& original) {
  contentObject = original;
  TakeIn(original.Copy(), contentName, kContent);
}

void UI_Item_Container::changeContent(const SceneObject& source) {
  const auto* shown = source.Get<engine::Image>();
  // The count is checked first, as there is no Child(1) with fewer than two children. If either
  // side has no Image, nothing changes.
  auto* own = object().ChildCount() > kContent ? object().Child(kContent).Get<engine::Image>() : nullptr;
  if (shown && own) own->SetSprite(shown->GetSprite());
}

void UI_Item_Container::ShowMark(bool visible) {
  // Looked up by TopMarkName, so changing that name after OnStart would lose the mark.
  if (SceneObject* mark = object().Find(TopMarkName)) mark->SetActive(visible);
}

void UI_Item_Container::Describe(engine::TypeOf<UI_Item_Container>& type) {
  type.Field<&UI_Item_Container::BottomImage>()
      .Field<&UI_Item_Container::TopMarkImage>()
      .Field<&UI_Item_Container::BottomImageName>()
      .Field<&UI_Item_Container::TopMarkName>()
      .Field<&UI_Item_Container::contentName>()
      .Computed("contentObject", [](const UI_Item_Container& self) { return self.contentObject; })
      .Method<&UI_Item_Container::setContent>()
      .Method<&UI_Item_Container::changeContent>()
      .Method<&UI_Item_Container::onChoosed>()
      .Method<&UI_Item_Container::unChoosed>()
      .Method<&UI_Item_Container::deleteContent>();
}

}  // namespace pelm
