/*
 * Gives scripts the keys by name.
 */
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
  // Counts up from Keypad0, so the ten keypad keys must stay together and in order in the enum.
  for (int i = 0; i <= 9; ++i) type.Constant("Keypad" + std::to_string(i), Key(int(Key::Keypad0) + i));
}

}  // namespace engine
