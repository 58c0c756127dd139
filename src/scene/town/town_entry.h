#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/routine/routine.h"

namespace engine {
class StateChart;
}

namespace pelm {

class GameTownSceneControl;

/// The door of the player's home, and the ways through it: out into the town, while the camera flies ahead, and back
/// in.
///
/// Starting a way ends the one before. However a way ends, the player has back what it took: the camera, the joystick,
/// clicks, and a doorway that is shut.
class TownEntry {
 public:
  explicit TownEntry(GameTownSceneControl& town) : town_(town) {}

  void FlyInFirst(std::function<void()> done);  // shows the town, and then the player leaves home
  void LeaveHome(std::function<void()> done);
  void LeaveHome();  // whoever waits for the way in goes on waiting
  void ComeInAtOnce();
  void GoHome(float seconds, std::function<void()> done);  // and stays there: clicks don't count until the next way

  void OpenDoor();
  void CloseDoor();
  void BlockDoorway(bool blocked);

  bool IsFlightEnding() const { return is_flight_ending_; }            // taps don't count then
  bool HasCamera() const { return is_walking_ || is_flight_ending_; }  // and doesn't follow the player

  void End();  // as at the start: the door is shut and nobody waits

 private:
  engine::RoutineHandle Run(engine::Routine part) const;
  void Start(engine::Routine part);
  void EndWay();
  engine::Routine ComeOut(bool isFirst);
  engine::Routine FlyAhead();
  engine::Routine Fly(bool fromHome);
  engine::Routine WalkOut();
  engine::Routine WalkHome(float seconds, std::function<void()> done);

  void MoveDoor(const char* from, const char* wish, const char* to);
  engine::Routine AskDoor(const char* wish, const char* to);
  void ChooseFlight(bool fromHome);
  void PlaceAndSend(int from, float yaw, int to);
  void SendPetToBasket();
  void LendCamera(bool lent, bool immediately = false);

  GameTownSceneControl& town_;
  std::shared_ptr<engine::StateChart> first_flight_;  // the scene's own one
  std::vector<engine::RoutineHandle> way_;            // its parts
  engine::RoutineHandle door_;
  std::function<void()> done_;
  bool is_walking_ = false, is_flight_ending_ = false;
};

}  // namespace pelm
