/*
 * Keeps commands by name and carries out lines with them. Run takes the first word as the name,
 * finds its entry, checks the number of further words against the entry's parameter text and
 * awaits the routine that the entry's function returns. What goes wrong leaves as an exception for
 * the caller. Buttons are entries with an owner, and are passed over once it is gone.
 */
#include "engine/control/commands.h"

#include <algorithm>

#include "engine/base/nearest.h"
#include "engine/control/find_object.h"
#include "engine/data/format.h"

namespace engine {

static RoutineOf<std::string> GiveHelp(Words) { co_return The<Commands>().Help(); }

Commands::Commands() {
  Add("help", "", "lists the commands", GiveHelp);
  AddHandCommands(*this);
  AddObjectCommands(*this);
  AddDescribeCommand(*this);
  AddPictureCommand(*this);
  AddSoundsCommand(*this);
}

void Commands::Add(std::string name, std::string parameters, std::string purpose, Command command) {
  // An entry that already has this name is replaced.
  entries_[std::move(name)] = {std::move(parameters), std::move(purpose), std::move(command), {}};
}

static RoutineOf<std::string> Press(std::function<void()> press) {
  press();
  co_return "";
}

void Commands::AddButton(Ref<Component> owner, std::string name, std::string purpose, std::function<void()> press) {
  // With an empty parameter text, Run refuses a button that is given words.
  entries_[std::move(name)] = {"", std::move(purpose), [press](Words) { return Press(press); }, std::move(owner)};
}

static bool Fits(const std::string& parameters, size_t words) {
  // Each < stands for a needed word and each [ for an optional one: "<name> [value]" takes one or
  // two. Dots at the end lift the upper limit.
  size_t needed = std::ranges::count(parameters, '<');
  size_t most = parameters.ends_with("...") ? SIZE_MAX : needed + std::ranges::count(parameters, '[');
  return words >= needed && words <= most;
}

RoutineOf<std::string> Commands::Run(std::string line) const {
  size_t begin = line.find_first_not_of(" \t\r");
  if (begin == line.npos || line[begin] == '#') co_return "";
  size_t end = std::min(line.find_first_of(" \t\r", begin), line.size());
  std::string name = line.substr(begin, end - begin);

  auto entry = entries_.find(name);
  if (entry == entries_.end() || !entry->second.IsThere()) {
    std::vector<std::string> names;
    for (const auto& [known, its_entry] : entries_) {
      // Buttons whose owner is gone aren't suggested, for they would fail in the same way.
      if (its_entry.IsThere()) names.push_back(known);
    }
    throw NotFound("there is no command \"" + name + '"' + Nearest(name, names));
  }
  Words words(line.substr(end));
  if (!Fits(entry->second.parameters, words.Count()))
    throw BadValue("it is used like this: " + name + " " + entry->second.parameters);
  RoutineOf<std::string> run = entry->second.command(std::move(words));
  std::string answer = co_await run;
  co_return answer;
}

std::string Commands::Help() const {
  std::string text = "Names with blanks go in \"double quotes\".";
  // Two passes over the sorted map put the buttons last, with each group in the order of names.
  for (bool is_button : {false, true}) {
    for (const auto& [name, entry] : entries_) {
      if (entry.owner.has_value() != is_button || !entry.IsThere()) continue;
      text += Format("\n{0,-36} {1}", name + " " + entry.parameters, entry.purpose);
    }
  }
  return text;
}

}  // namespace engine
