#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/object/scenes.h"
#include "framework/facade/controller.h"

namespace pelm {

/// Where everybody finds the managers, by name. See AppFacade, which is the one that there is.
class Facade {
 public:
  /// Null if there is no manager of that name. Throws std::logic_error if it isn't a T.
  template <class T>
  T* GetManager(const std::string& name) const {
    engine::Object* manager = Find(name);
    T* wanted = dynamic_cast<T*>(manager);
    if (manager && !wanted) ThrowWrongClass(name, *manager);
    return wanted;
  }

  /// The manager of that name. If there is none yet: an active T of the scenes, which moves below the scene object
  /// "GameManager", or else a new one on that object. While it is being created its name isn't known yet.
  template <class T>
  T& AddManager(const std::string& name) {
    if (T* known = GetManager<T>(name)) return *known;
    T* manager = engine::The<engine::Scenes>().FindFirst<T>();
    if (manager)
      Adopt(manager->object());
    else
      manager = &GameManagerObject().template Add<T>();
    managers_[name] = manager;
    return *manager;
  }
  /// Does nothing if the name is taken.
  void AddManager(const std::string& name, engine::Object& manager);
  void RemoveManager(const std::string& name);  // and destroys it, if it is a behaviour

  template <class Command>
  void RegisterCommand(const std::string& name) {
    Controller::Instance().RegisterCommand<Command>(name);
  }
  template <class Command>
  void RegisterMultiCommand(const std::vector<std::string>& names) {
    for (const std::string& name : names) RegisterCommand<Command>(name);
  }
  void RemoveCommand(const std::string& name) { Controller::Instance().RemoveCommand(name); }
  void RemoveMultiCommand(const std::vector<std::string>& names) {
    for (const std::string& name : names) RemoveCommand(name);
  }
  bool HasCommand(const std::string& name) const { return Controller::Instance().HasCommand(name); }

  void SendMessageCommand(const std::string& name, engine::Value body = {});

 private:
  engine::Object* Find(const std::string& name) const;
  [[noreturn]] static void ThrowWrongClass(const std::string& name, const engine::Object& manager);
  engine::SceneObject& GameManagerObject();
  void Adopt(engine::SceneObject& object);

  std::unordered_map<std::string, engine::Ref<engine::Object>> managers_;
  engine::Ref<engine::SceneObject> game_manager_object_;
};

}  // namespace pelm
