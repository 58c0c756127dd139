#pragma once

#include <string>

#include "engine/math/math.h"
#include "framework/facade/view.h"

namespace engine {
class Text;
}

namespace pelm {

/// Notes for developers, in the upper left corner of the screen, and how the latest download goes.
class AppView : public View {
 public:
  void OnMessage(const Message& message) override;

  // What the messages of these names do, for whoever has the view at hand.
  void UpdateMessage(const std::string& text) { Show(text); }
  void UpdateExtract(const std::string& text) { Show(text); }
  void UpdateDownload(const std::string& text) { Show(text); }
  void UpdateProgress(const std::string& text) { Show(text); }

  static void Describe(engine::TypeOf<AppView>& type);

 private:
  void OnCreate() override;
  void Show(const std::string& text);

  engine::Ref<engine::Text> message_text_;
};

}  // namespace pelm
