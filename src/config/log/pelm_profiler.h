#pragma once

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"

namespace pelm {

/// Counts frames for scripts, and tells them how much memory the client takes.
class PelmProfiler : public engine::Behaviour {
 public:
  float RefreshInterval = 1;  // seconds
  engine::Callable RefreshAction;

  float Fps() const { return fps_; }  // in the last interval

  // In megabytes.
  static float ProcessMemory();   // what the system gives to the client at the moment
  static float HeapMemory();      // what the client has taken for its objects
  static float UsedHeapMemory();  // what those objects use of it

  static void Describe(engine::TypeOf<PelmProfiler>& type);

 private:
  void Update() override;
  void Refresh(float fps);

  int frames_ = 0;
  float time_ = 0;
  float fps_ = 0;
};

}  // namespace pelm
