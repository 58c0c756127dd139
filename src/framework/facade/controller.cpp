/*
 * Delivers messages by name, either to a registered command or to the views that watch for that
 * name. Views hold one watch each, which grows and shrinks with the names they register and
 * remove.
 */
#include "framework/facade/controller.h"

#include <algorithm>

#include "engine/base/log.h"
#include "framework/facade/view.h"

namespace pelm {

Controller& Controller::Instance() { return engine::The<Controller>(); }

std::vector<Controller::Watch>::iterator Controller::Find(const View& view) {
  return std::ranges::find_if(watches_, [&](const Watch& watch) { return watch.view == &view; });
}

void Controller::RegisterViewCommand(View& view, const std::vector<std::string>& names) {
  // Watches whose view is gone are cleared out here, at the next registration.
  std::erase_if(watches_, [](const Watch& watch) { return !watch.view; });
  auto watch = Find(view);
  if (watch == watches_.end()) {
    watches_.push_back({view, names});
    return;
  }
  // A view that is already known only gains the names it lacks, so it isn't entered twice.
  for (const std::string& name : names) {
    if (std::ranges::count(watch->names, name) == 0) watch->names.push_back(name);
  }
}

void Controller::RemoveViewCommand(View& view, const std::vector<std::string>& names) {
  auto watch = Find(view);
  if (watch == watches_.end()) return;
  for (const std::string& name : names) {
    auto found = std::ranges::find(watch->names, name);
    if (found != watch->names.end()) watch->names.erase(found);
  }
}

void Controller::ExecuteCommand(const Message& message) {
  // A command takes precedence: if the name has one, no view is told. The entry is called first to
  // get the command that is then executed.
  if (auto command = commands_.find(message.name); command != commands_.end()) {
    command->second()->Execute(message);
    return;
  }
  std::vector<engine::Ref<View>> watching;  // views may come and go while they are told
  for (const Watch& watch : watches_) {
    if (std::ranges::count(watch.names, message.name)) watching.push_back(watch.view);
  }
  for (const auto& view : watching) {
    // Checked again, since a view told earlier may have destroyed this one.
    if (view) engine::Guard("A view", [&] { view->OnMessage(message); });
  }
}

}  // namespace pelm
