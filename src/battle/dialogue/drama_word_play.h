#pragma once

#include <string>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "framework/timers/timer_mgr.h"

namespace pelm {

/// Types a text into the text of its object, one character after the other.
class DramaWordPlay : public engine::Behaviour {
 public:
  /// After what stands there already. An empty text changes nothing.
  void PlayDrama(const std::string& text, int speed);
  void ShowAllText();

  float speed = 1;                // characters in a second
  float CallFinishedTime = 0.5f;  // from the last character until onPlayFinishedLua is called
  engine::Callable onPlayFinishedLua;

  static void Describe(engine::TypeOf<DramaWordPlay>& type);

 private:
  void Update() override;
  void TypeNextChar();
  void FinishSoon();

  TimerMgr typing_, finishing_;  // they stand still while it is hidden, and go on afterwards
  std::string full_text_;
  size_t typed_ = 0;  // bytes of it
  bool shows_all_ = false;
};

}  // namespace pelm
