#pragma once

#include <string>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"

namespace engine {
class Button;
class ClipPlayer;
class Image;
class Text;
}  // namespace engine

namespace pelm {

/// What becomes of a notice when its animation has ended.
enum class CompleteEventTypeEnum { None, Hide, Destory };

/// A short notice that plays its animation once: on the root of its template. Scripts show it.
class UI_MessageInfo_Update : public engine::Behaviour {
 public:
  void SetMessageInfoText(const std::string& text);  // from the start, also while it plays
  // A picture by its kind and number; none below 1.
  void SetMessageInfoIcon(int type, int id);
  void SetMessageTaskIcon(int type, int id);
  void SetMessageHeadIcon(int id);

  CompleteEventTypeEnum m_CompleteType = CompleteEventTypeEnum::None;
  void SetCompleteFunc(engine::Callable function) { m_CompleteFunc = std::move(function); }
  void FinishEvent();

  static void Describe(engine::TypeOf<UI_MessageInfo_Update>& type);

 private:
  void OnCreate() override;
  void Update() override;

  engine::Ref<engine::Image> m_Image_BG, m_ImageIcon, m_ImageTask, m_ImageHead;
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::ClipPlayer> m_ani;
  engine::Ref<engine::Button> m_Button;
  engine::Callable m_CompleteFunc;
};

}  // namespace pelm
