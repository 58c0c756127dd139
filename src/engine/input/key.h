#pragma once

namespace engine {

template <class T>
class TypeOf;

/// Keys that mean something by themselves.
enum class Key {
  Back,  // of the phone; Escape on a keyboard
  Left,
  Right,
  Up,
  Down,
  Keypad0,
  Keypad1,
  Keypad2,
  Keypad3,
  Keypad4,
  Keypad5,
  Keypad6,
  Keypad7,
  Keypad8,
  Keypad9,
};
inline constexpr int kKeys = 15;

void Describe(TypeOf<Key>& type);

/// What a keyboard does to a text, besides adding to it.
enum class EditKey { Backspace, Delete, Left, Right, Start, End, Enter, Tab };

}  // namespace engine
