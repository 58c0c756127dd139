#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class StateChart;
class StateMachine;
}  // namespace engine

namespace pelm {

class GameTownSceneControl;

/// The door of the player's home, and the ways through it: out into the town, while the camera flies ahead, and back
/// in.
///
/// The clips belong to the scene, so all of it waits for the states of its machines.
class TownEntry {
 public:
  explicit TownEntry(GameTownSceneControl& town) : town_(town) {}

  void FlyInFirst(std::function<void()> done);  // shows the town, and then the player leaves home
  void LeaveHome(std::function<void()> done);
  void LeaveHome();  // whoever waits for the way in goes on waiting
  void ComeInAtOnce();
  void GoHome(float seconds, std::function<void()> done);

  void OpenDoor();
  void CloseDoor();
  void BlockDoorway(bool blocked);

  bool IsFlightEnding() const { return is_flight_ending_; }  // taps don't count then
  bool HasCamera() const {
    return is_leaving_ || is_going_home_ || is_flight_ending_;
  }  // and doesn't follow the player

  void Update();
  void End();  // as at the start: the door is shut and nobody waits

 private:
  struct Watch {
    engine::Ref<engine::StateMachine> machine;
    std::string state;
    std::function<void(float length)> then;
  };
  void When(engine::Ref<engine::StateMachine> machine, std::string state, std::function<void(float length)> then);
  void PlayDoorSound();
  void ChooseFlight(bool fromHome);
  void Fly(bool fromHome, std::function<void()> landed);
  void StepOut();
  void PlaceAndSend(int from, float yaw, int to);
  void LendCamera(bool lent, bool immediately = false);

  GameTownSceneControl& town_;
  std::shared_ptr<engine::StateChart> first_flight_;  // the scene's own one
  std::vector<Watch> watches_;
  std::function<void()> done_;
  bool is_leaving_ = false, is_going_home_ = false, is_flight_ending_ = false;
};

}  // namespace pelm
