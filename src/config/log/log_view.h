#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Text;
}

namespace pelm {

/// Shows the latest lines of the client's log on the screen, in green.
class LogView : public engine::Behaviour {
 public:
  void SetShowMsgOnScreen(bool isShown) { is_shown_ = isShown; }

  static void Describe(engine::TypeOf<LogView>& type);

 private:
  void OnCreate() override;
  void Update() override;

  engine::Ref<engine::Text> text_;
  bool is_shown_ = false;
};

}  // namespace pelm
