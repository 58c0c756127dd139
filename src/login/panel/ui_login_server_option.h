#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// An option of the server list: a switch, which is named after its number. 0 stands for the servers where the player
/// has been, the others for groups.
class UILoginServerOption : public engine::Behaviour {
 public:
  static inline int serverOptionId = 0;  // that was switched on last
  void OnServerOptionToggleClick();

  static void Describe(engine::TypeOf<UILoginServerOption>& type);
};

/// A server in the list: a button, which is named after the server's id.
class UIServerItem : public engine::Behaviour {
 public:
  static inline int serverItemId = 0;  // that was clicked last
  void OnToggleServerItemClick();

  static void Describe(engine::TypeOf<UIServerItem>& type);
};

}  // namespace pelm
