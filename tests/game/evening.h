#pragma once

#include <cstdlib>
#include <string>

#include "engine/routine/routine.h"
#include "tests/support/played_client.h"

namespace tests {

/// For tests that go by chance. A little is enough to see that all still works. To look for faults, ask for more, with
/// a process for each seed:
///
///     export SEEDS=100 ACTS=5000
///     for i in {0..99}; do build/check/tests/test_game --gtest_filter="*Monkey*/$i"; done
inline int Setting(const char* name, int usual) {
  const char* wanted = std::getenv(name);
  return wanted ? std::atoi(wanted) : usual;
}
inline auto Seeds() { return testing::Range(1, 1 + Setting("SEEDS", 3)); }

/// The sample game, and somebody who knows how the evening goes.
class Evening : public PlayedClient {
 protected:
  Evening();
  ~Evening() override { servers_.Stop(); }

  /// From now on the connection drops once in so many half seconds, in the same frames for the same seed.
  void LetConnectionDrop(unsigned seed, int turns_between);

  static std::string Place() { return TextOf("UI_Evening_Panel/Sign/Place"); }
  static std::string Hint() { return TextOf("UI_Evening_Panel/Sign/Hint"); }
  static bool IsLighthouseLit() { return Find("Lighthouse/Shine") != nullptr; }

  /// Touches a thing in the scene. If it can't be seen, this walks towards it instead, and returns false.
  static bool Touch(const std::string& thing);

  /// Does what comes next, whatever is to be seen: logs in, answers, walks on. Enough of these calls light the
  /// lighthouse, wherever the player begins.
  void PlayOn();
  void PlayToTheEnd();  // throws when it doesn't get on

 private:
  void StepAside();  // to another place each time

  engine::RoutineHandle servers_;
  int turns_ = 0;
};

}  // namespace tests
