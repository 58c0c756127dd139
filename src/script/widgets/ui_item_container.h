#pragma once

#include <string>

#include "engine/object/behaviour.h"

namespace pelm {

/// A slot for an item: from back to front a frame, the item's picture, and a mark that shows that it is chosen.
class UI_Item_Container : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> BottomImage, TopMarkImage;  // the frame and the mark
  std::string BottomImageName = "Panel", TopMarkName = "mark", contentName = "content";

  void setContent(engine::SceneObject& original);         // a copy of it comes into the slot
  void changeContent(const engine::SceneObject& source);  // shows what the other one shows
  void onChoosed() { ShowMark(true); }
  void unChoosed() { ShowMark(false); }
  void deleteContent() {}  // the content stays

  static void Describe(engine::TypeOf<UI_Item_Container>& type);

 private:
  void OnStart() override;
  void ShowMark(bool visible);
  void TakeIn(engine::SceneObject& part, const std::string& name, int place);

  engine::Ref<engine::SceneObject> contentObject;  // the latest original
};

}  // namespace pelm
