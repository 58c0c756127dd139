#pragma once

namespace pelm {

class GameManager;

/// The way to the client's services, for scripts and for its own classes.
class LuaHelper {
 public:
  static GameManager* GetGameManager();  // none before the start-up has made it
};

}  // namespace pelm
