#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Starts the framework when its object comes to life.
class Main : public engine::Behaviour {
 public:
  Main();

  /// To be called when the client is up to date. Where there is no scene object "GameManager" yet, it makes one, and
  /// the framework starts with the next frame.
  static void CreateGameManagerObj();

 private:
  void OnStart() override;
};

}  // namespace pelm
