/*
 * Keeps the managers in a map from name to reference and passes messages on to the Controller. The
 * header's templates look names up through Find, and put new or adopted managers at the scene
 * object that GameManagerObject searches for when its stored reference is empty.
 */
#include "framework/facade/facade.h"

#include <stdexcept>

namespace pelm {

engine::Object* Facade::Find(const std::string& name) const {
  auto found = managers_.find(name);
  return found == managers_.end() ? nullptr : found->second.Get();
}

void Facade::ThrowWrongClass(const std::string& name, const engine::Object& manager) {
  throw std::logic_error("the manager \"" + name + "\" is a " + manager.GetType().Name());
}

void Facade::AddManager(const std::string& name, engine::Object& manager) {
  // A name whose manager is gone counts as free, as Find gives null for it, and its entry is
  // overwritten.
  if (!Find(name)) managers_[name] = manager;
}

void Facade::RemoveManager(const std::string& name) {
  if (auto* manager = dynamic_cast<engine::Behaviour*>(Find(name))) manager->Destroy();
  managers_.erase(name);
}

engine::SceneObject& Facade::GameManagerObject() {
  if (!game_manager_object_) game_manager_object_ = engine::The<engine::Scenes>().FindObject("GameManager");
  if (!game_manager_object_) throw std::logic_error("no active scene object \"GameManager\" is there to hold managers");
  return *game_manager_object_;
}

void Facade::Adopt(engine::SceneObject& object) {
  // The holder may carry the manager itself, and an object can't be its own parent.
  if (&object != &GameManagerObject()) object.SetParent(&GameManagerObject());
}

void Facade::SendMessageCommand(const std::string& name, engine::Value body) {
  Controller::Instance().ExecuteCommand({name, std::move(body), {}});
}

}  // namespace pelm
