#pragma once

#include "framework/game_module.h"

namespace pelm {

/// Puts the handlers of the servers' messages in their places. There are none yet.
class MessageManager : public GameModule {
 public:
  static MessageManager& Instance();
  void OnStart() override;
};

}  // namespace pelm
