#pragma once

#include <span>

#include "engine/type/callable.h"
#include "engine/type/object.h"

namespace pelm {

/// A script function that isn't called too often: after a click, the next ones are ignored for a moment.
///
/// That moment is one for the whole client. A switch has one of its own instead.
class DelayLuaFun : public engine::SharedObject {
 public:
  static inline float Interval = 0.2f;  // seconds of game time

  static bool IsInCountDown();  // clicks are being ignored
  static void SetNow();         // ignores clicks from now on for a moment
  static void ClearTime();      // ignores none any longer

  DelayLuaFun() = default;
  explicit DelayLuaFun(engine::Callable function, bool enable_delay = true)
      : Func(std::move(function)), EnableDelay(enable_delay) {}

  engine::Callable Func;
  bool EnableDelay = true;  // otherwise it always runs

  bool CanInvoke() const { return !EnableDelay || !IsInCountDown(); }
  void Invoke(std::span<const engine::Value> arguments);

  bool CanInvokeToggle() const;
  bool InvokeToggle(std::span<const engine::Value> arguments);  // whether it ran

  static void Describe(engine::TypeOf<DelayLuaFun>& type);

 private:
  double last_toggle_time_ = 0;
};

}  // namespace pelm
