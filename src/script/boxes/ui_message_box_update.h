#pragma once

#include <memory>

#include "engine/object/behaviour.h"
#include "script/boxes/ui_message_box_info.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace pelm {

/// A box that is shown or waits to be shown again. When nobody keeps it any more, it has gone.
struct MessageBox {
  explicit MessageBox(UI_MessageBox_Info info) : info(std::move(info)) {}
  ~MessageBox();

  UI_MessageBox_Info info;
  bool is_answered = false;
};

/// The panel of a message box: on the root of its template, which names its parts.
class UI_MessageBox_Update : public engine::Behaviour {
 public:
  void Show(std::shared_ptr<MessageBox> box);
  const MessageBox* Shown() const { return box_.get(); }
  std::shared_ptr<MessageBox> CloseUI();  // returns what it showed

  static void Describe(engine::TypeOf<UI_MessageBox_Update>& type);

 private:
  void OnCreate() override;
  void OnDestroy() override { box_ = nullptr; }
  void OnButtonClick(const engine::SceneObject& clicked);

  engine::Ref<engine::SceneObject> node_dialog;
  engine::Ref<engine::SceneObject> btn_bg, btn_close, btn_ok, btn_cancel;
  engine::Ref<engine::Text> text_btn_ok, text_btn_cancel;
  engine::Ref<engine::SceneObject> image_btn_icon_obj;  // on the OK button
  engine::Ref<engine::Image> image_btn_icon;
  engine::Ref<engine::SceneObject> text_title_obj;
  engine::Ref<engine::Text> text_title, text_content;

  std::shared_ptr<MessageBox> box_;
};

}  // namespace pelm
