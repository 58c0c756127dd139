#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/control/words.h"
#include "engine/object/component.h"
#include "engine/routine/routine.h"

namespace engine {

/// What people and tools can tell the client to do, one line each: `press UI_Login/Button_Ok`.
///
/// Any folder can add its own. A command is a routine that returns its answer, or throws what went wrong:
///
///     engine::RoutineOf<std::string> OpenPanel(engine::Words words) { ... }
///     The<Commands>().Add("panel", "<name>", "opens a panel", OpenPanel);
class Commands {
 public:
  using Command = std::function<RoutineOf<std::string>(Words words)>;  // without the command's own name

  Commands();  // has those of the engine

  /// The parameters are checked and shown to people: <needed>, [optional], ... for as many as one likes.
  void Add(std::string name, std::string parameters, std::string purpose, Command command);
  /// A button of a developers' scene. It is there as long as its component.
  void AddButton(Ref<Component> owner, std::string name, std::string purpose, std::function<void()> press);

  /// Carries out a line. An empty one, and one that begins with #, does nothing.
  RoutineOf<std::string> Run(std::string line) const;
  std::string Help() const;  // the buttons stand last

 private:
  struct Entry {
    std::string parameters, purpose;
    Command command;
    std::optional<Ref<Component>> owner;
    bool IsThere() const { return !owner || *owner; }
  };
  std::map<std::string, Entry, std::less<>> entries_;
};

// Those of the engine.
void AddHandCommands(Commands& commands);     // what a person does
void AddObjectCommands(Commands& commands);   // what a person can look at and set
void AddDescribeCommand(Commands& commands);  // what classes offer
void AddPictureCommand(Commands& commands);   // what the screen shows
void AddSoundsCommand(Commands& commands);    // what one hears

}  // namespace engine
