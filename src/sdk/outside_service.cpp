/*
 * Records the names of calls and logs a name only if it isn't among those kept.
 */
#include "sdk/outside_service.h"

#include <algorithm>

#include "engine/base/log.h"

namespace pelm {

void OutsideService::Send(const std::string& call, const engine::Json&) {
  if (std::ranges::find(calls_, call) == calls_.end()) {
    engine::The<engine::Log>().Info("There is no " + name_ + " service here: \"" + call + "\" was not sent");
  }
  // The oldest goes before the new one is added, so there are never more than 100.
  if (calls_.size() == 100) calls_.erase(calls_.begin());
  calls_.push_back(call);
}

}  // namespace pelm
