#pragma once

#include "framework/facade/controller.h"

namespace pelm {

/// Makes the managers, each in its turn, on the scene object "GameManager".
class StartUpCommand : public ControllerCommand {
 public:
  void Execute(const Message& message) override;
};

}  // namespace pelm
