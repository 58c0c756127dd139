#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/type/ref.h"
#include "framework/facade/message.h"

namespace pelm {

class View;

/// What happens on a message. One is made for each message, and ends with it.
class ControllerCommand {
 public:
  virtual ~ControllerCommand() = default;
  virtual void Execute(const Message& message) = 0;
};

/// Passes a message on: to the command of that name, or else to all views that watch it.
class Controller {
 public:
  static Controller& Instance();

  template <class Command>
  void RegisterCommand(const std::string& name) {
    commands_[name] = []() -> std::unique_ptr<ControllerCommand> { return std::make_unique<Command>(); };
  }
  void RemoveCommand(const std::string& name) { commands_.erase(name); }
  bool HasCommand(const std::string& name) const { return commands_.contains(name); }

  void RegisterViewCommand(View& view, const std::vector<std::string>& names);
  void RemoveViewCommand(View& view, const std::vector<std::string>& names);

  void ExecuteCommand(const Message& message);

 private:
  struct Watch {
    engine::Ref<View> view;
    std::vector<std::string> names;
  };
  std::vector<Watch>::iterator Find(const View& view);

  std::map<std::string, std::unique_ptr<ControllerCommand> (*)()> commands_;
  std::vector<Watch> watches_;  // in order of the views' first registration
};

}  // namespace pelm
