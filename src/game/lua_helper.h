#pragma once

#include <cstdint>

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

class GameManager;

/// The way to the client's services, for scripts and for its own classes.
class LuaHelper {
 public:
  static GameManager* GetGameManager();  // null before the start-up has made it
  static bool IsReviewMode();            // a build for a store's review

  // What time it is for the server.
  static uint64_t GetTickCount();     // in milliseconds since 1970
  static uint64_t GetCurTime();       // in seconds
  static uint64_t GetCurLocalTime();  // in seconds, by the clocks of the place where the server stands

  static void Describe(engine::TypeOf<LuaHelper>& type);  // scripts get much more
};

}  // namespace pelm
