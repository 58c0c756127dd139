#pragma once

#include <cstdint>

#include "engine/type/object.h"

namespace pelm {

/// A part of the game that the GameManager drives. Override the beats that it needs.
class GameModule : public engine::SharedObject {
 public:
  static void Describe(engine::TypeOf<GameModule>& type);

  virtual void OnStart() {}  // once, before the first tick
  virtual void OnUnscaledFixedUpdate(uint64_t /*tick*/) {}
  virtual void OnScaledFixedUpdate(uint64_t /*tick*/) {}  // these follow the time scale
  virtual void OnUpdate() {}                              // once a frame, after its ticks
  virtual void OnLateUpdate() {}                          // after everything else has moved
  virtual void Close() {}                                 // when the client quits
};

}  // namespace pelm
