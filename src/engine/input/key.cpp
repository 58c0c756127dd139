#include "engine/input/key.h"

#include "engine/type/type_of.h"

namespace engine {

void Describe(TypeOf<Key>& type) {
  type.ForScripts("Engine")
      .Constant("Back", Key::Back)
      .Constant("Left", Key::Left)
      .Constant("Right", Key::Right)
      .Constant("Up", Key::Up)
      .Constant("Down", Key::Down);
  for (int i = 0; i <= 9; ++i) type.Constant("Keypad" + std::to_string(i), Key(int(Key::Keypad0) + i));
}

void Describe(TypeOf<EditKey>& type) {
  type.Constant("Backspace", EditKey::Backspace)
      .Constant("Delete", EditKey::Delete)
      .Constant("Left", EditKey::Left)
      .Constant("Right", EditKey::Right)
      .Constant("Start", EditKey::Start)
      .Constant("End", EditKey::End)
      .Constant("Enter", EditKey::Enter);
}

}  // namespace engine
