#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

class InputManager;
class LuaManager;
class ResourceManager;
class ThreadManager;
class TimerManager;

/// What managers and views have in common: a short way to the managers that they use most.
class Base : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<Base>& type);

 protected:
  // None before the start-up has made them.
  LuaManager* LuaManagerRef();
  ResourceManager* ResourceManagerRef();
  TimerManager* TimerManagerRef();
  ThreadManager* ThreadManagerRef();
  InputManager* InputManagerRef();

 private:
  engine::Ref<LuaManager> lua_manager_;
  engine::Ref<ResourceManager> resource_manager_;
  engine::Ref<TimerManager> timer_manager_;
  engine::Ref<ThreadManager> thread_manager_;
  engine::Ref<InputManager> input_manager_;
};

}  // namespace pelm
