#pragma once

#include "engine/object/behaviour.h"
#include "framework/facade/app_facade.h"

namespace pelm {

class InputManager;
class LuaManager;
class ResourceManager;
class ThreadManager;
class TimerManager;

/// What managers and views have in common: a short way to the managers that most of them need.
class Base : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<Base>& type);

 protected:
  static AppFacade& AppFacadeRef() { return AppFacade::Instance(); }

  // Null before the start-up has made them. Whoever calls one of these includes that manager's header.
  template <class T = LuaManager>
  static T* LuaManagerRef() {
    return AppFacadeRef().GetManager<T>("LuaManager");
  }
  template <class T = ResourceManager>
  static T* ResourceManagerRef() {
    return AppFacadeRef().GetManager<T>("ResourceManager");
  }
  template <class T = TimerManager>
  static T* TimerManagerRef() {
    return AppFacadeRef().GetManager<T>("TimeManager");
  }
  template <class T = ThreadManager>
  static T* ThreadManagerRef() {
    return AppFacadeRef().GetManager<T>("ThreadManager");
  }
  template <class T = InputManager>
  static T* InputManagerRef() {
    return AppFacadeRef().GetManager<T>("UserInput");
  }
};

}  // namespace pelm
