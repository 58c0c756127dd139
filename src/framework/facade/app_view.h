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
  static void Describe(engine::TypeOf<AppView>& type);

 private:
  void OnCreate() override;

  engine::Ref<engine::Text> message_text_;
};

}  // namespace pelm
