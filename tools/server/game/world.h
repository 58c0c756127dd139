#pragma once

#include <memory>
#include <string>

namespace pelm::lua {
class Runtime;
}

namespace server {

class Visit;

/// What happens in the game, as the scripts in the sample's folder "world" have it. World.lua there begins it:
///
///     function World.OnCall(player, bytes) player:Call(bytes) end  -- what a client's script says
class World {
 public:
  explicit World(const std::string& sample);
  ~World();

  void OnEnter(Visit& player);
  void OnCall(Visit& player, const std::string& bytes);
  void OnLeave(Visit& player);

  /// Runs a line of script and returns its result as text.
  std::string Run(const std::string& script);

 private:
  const std::shared_ptr<pelm::lua::Runtime> scripts_;
};

}  // namespace server
