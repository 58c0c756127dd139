#include "framework/facade/base.h"

#include "assets/resource_manager.h"
#include "framework/facade/app_facade.h"
#include "framework/thread_manager.h"
#include "framework/timer_manager.h"
#include "script/behaviour/input_manager.h"
#include "script/host/lua_manager.h"

namespace pelm {

namespace {
template <class T>
T* Find(engine::Ref<T>& known, const char* name) {
  if (!known) known = AppFacade::Instance().GetManager<T>(name);
  return known.Get();
}
}  // namespace

LuaManager* Base::LuaManagerRef() { return Find(lua_manager_, "LuaManager"); }
ResourceManager* Base::ResourceManagerRef() { return Find(resource_manager_, "ResourceManager"); }
TimerManager* Base::TimerManagerRef() { return Find(timer_manager_, "TimeManager"); }
ThreadManager* Base::ThreadManagerRef() { return Find(thread_manager_, "ThreadManager"); }
InputManager* Base::InputManagerRef() { return Find(input_manager_, "UserInput"); }

void Base::Describe(engine::TypeOf<Base>& type) { type.ForScripts(); }

}  // namespace pelm
