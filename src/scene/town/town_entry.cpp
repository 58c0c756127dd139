/*
 * Leads the own player out of the home door and back in, with door, camera and pet in step. A way
 * is a set of routines in way_, and starting another stops them all first. What a routine takes,
 * it holds as a Loan or Flag among its locals, so that stopping it half-way gives everything back.
 * The door runs on a handle of its own and goes on moving when a way ends. FlyAhead calls done_
 * once the flight is over, while End drops it uncalled.
 */
#include "scene/town/town_entry.h"

#include "actor/camera/control/head_look_camera.h"
#include "config/log/debug_log.h"
#include "engine/animation/state_machine.h"
#include "engine/navigation/agent.h"
#include "render/audio_manager.h"
#include "scene/people/random_ground.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::The;

namespace {

/// Something that a way takes from the player. It is given back when that part of the way ends, also half-way.
class Loan {
 public:
  explicit Loan(std::function<void()> give_back) : give_back_(std::move(give_back)) {}
  ~Loan() { GiveBack(); }
  Loan(const Loan&) = delete;

  void GiveBack() {
    // The function is taken out before it is called, so an early GiveBack and the destructor run
    // it once between them.
    if (const auto give_back = std::exchange(give_back_, {})) give_back();
  }
  // What was taken stays taken: the destructor finds nothing to run.
  void Keep() { give_back_ = {}; }

 private:
  std::function<void()> give_back_;
};

/// True for as long as this lives.
class Flag {
 public:
  // Two of these on one bool wouldn't add up, since the first to end clears it. EndWay therefore
  // has to come before a new way starts.
  explicit Flag(bool& flag) : flag_(flag) { flag_ = true; }
  ~Flag() { flag_ = false; }
  Flag(const Flag&) = delete;

 private:
  bool& flag_;
};

}  // namespace

/// A town that never was active isn't told of its own end, and so couldn't end what it has begun.
engine::RoutineHandle TownEntry::Run(engine::Routine part) const {
  if (town_.WasActive()) return The<engine::Routines>().Start(std::move(part));
  DebugLog::LogErrorFormat("No way leads through the door of a town that never was active: {0}", town_.Label());
  return {};
}

// ComeOut adds FlyAhead and WalkOut to the same list while it runs, so EndWay reaches those too.
void TownEntry::Start(engine::Routine part) { way_.push_back(Run(std::move(part))); }

void TownEntry::EndWay() {
  // way_ is emptied first, so nothing that a stopping part gives back can disturb the list being
  // walked through.
  for (engine::RoutineHandle& part : std::exchange(way_, {})) part.Stop();
}

void TownEntry::End() {
  EndWay();
  door_.Stop();
  done_ = {};
  if (const auto door = town_.m_HomeDoorAnimator) door->SetChart(door->Chart());  // begins anew
  ChooseFlight(false);
}

// ---- The door.

void TownEntry::OpenDoor() {
  const auto door = town_.m_HomeDoorAnimator;
  // The door still stands open but has been asked to close. Stopping AskDoor makes its loan take
  // the "DoorClose" switch back.
  if (door && door->State() == "DoorOpen" && door->IsOn("DoorClose")) return door_.Stop();  // it stays open
  MoveDoor("Default", "DoorOpen", "DoorOpen");
}

void TownEntry::CloseDoor() { MoveDoor("DoorOpen", "DoorClose", "Default"); }

void TownEntry::MoveDoor(const char* from, const char* wish, const char* to) {
  constexpr int kSound = 235;
  const auto door = town_.m_HomeDoorAnimator;
  // Only a door that rests in the state from is moved, and only if it isn't asked already. A
  // second OpenDoor thus neither starts anew nor repeats the sound.
  if (!door || door->IsOn(wish) || door->State() != from) return;
  door_.Stop();
  door_ = Run(AskDoor(wish, to));
  if (auto* audio = AudioManager::Find()) audio->Play(SoundType::SE, kSound);
}

// The switch stays on until the door has come to the state named by to and that state's length has
// passed. Both texts are bare pointers that must outlast the waits, so pass literals.
engine::Routine TownEntry::AskDoor(const char* wish, const char* to) {
  const auto door = town_.m_HomeDoorAnimator;
  door->Switch(wish);
  const Loan asked([door, wish] {
    if (door) door->Switch(wish, false);
  });
  co_await engine::Until([&] { return !door || door->State() == to; });
  if (door) co_await town_.Seconds(door->StateLength());
}

void TownEntry::BlockDoorway(bool blocked) {
  if (engine::SceneObject* obstacle = town_.Places().DoorObstacle()) obstacle->SetActive(blocked);
}

// ---- The camera's flight.

void TownEntry::LendCamera(bool lent, bool immediately) {
  if (HeadLookCamera* camera = town_.Camera()) camera->CameraAniState(lent, immediately);
}

/// It begins anew. The flight ahead of a player who leaves home isn't the one that shows the town for the first time.
void TownEntry::ChooseFlight(bool fromHome) {
  const auto flight = town_.m_CameraMoveAnimator;
  if (!flight) return;
  // The scene's chart is noted before the first exchange; afterwards it couldn't be told from the
  // other one.
  if (!first_flight_) first_flight_ = flight->Chart();
  flight->SetChart(fromHome ? town_.m_RuntimeAnimatorController : first_flight_);
}

engine::Routine TownEntry::Fly(bool fromHome) {
  // Declared first and so given back last, after the animator has been switched off below.
  const Loan camera([this] { LendCamera(false); });
  LendCamera(true);
  ChooseFlight(fromHome);
  const auto flight = town_.m_CameraMoveAnimator;
  if (!flight || !flight->Chart()) {  // the scene has none
    co_await town_.Seconds(0);
    co_return;
  }
  const std::string last = fromHome ? "Camera_03" : "Camera_02";
  flight->SetEnabled(true);
  flight->Switch("IsPlay");
  const Loan playing([flight] {
    if (!flight) return;
    flight->Switch("IsPlay", false);
    flight->SetEnabled(false);
  });
  const bool has_end = flight->Chart()->Find(last) != nullptr;
  // Without the other conditions this would wait for ever on an animator that is gone, switched
  // off, or has no such state. ComeOut switches it off when its time is up.
  co_await engine::Until([&] { return !flight || !flight->IsEnabled() || !has_end || flight->State() == last; });
  if (!flight || flight->State() != last) {
    // Only Fly ends here. FlyAhead goes on and still calls done_.
    co_return DebugLog::LogErrorFormat("The camera's flight into the town ended without coming to {0}", last);
  }
  const Flag ending(is_flight_ending_);
  co_await town_.Seconds(flight->StateLength());
}

// ---- Into the town.

void TownEntry::FlyInFirst(std::function<void()> done) {
  done_ = std::move(done);
  // Without a camera no way starts, and done stays in done_ for a later LeaveHome().
  if (!town_.Camera()) return;
  EndWay();
  Start(ComeOut(true));
}

void TownEntry::LeaveHome(std::function<void()> done) {
  done_ = std::move(done);
  LeaveHome();
}

void TownEntry::LeaveHome() {
  EndWay();
  Start(ComeOut(false));
}

// Clicks come back when the door has had its time, the joystick and the shut doorway only at the
// end. With a door time of 1 and a walk time of 3, that is after 1 and after 4 seconds.
engine::Routine TownEntry::ComeOut(bool isFirst) {
  const auto show_player = [this](bool show) {
    PlayerMoveController* player = town_.People().Own();
    if (player) player->SetShowState(show);
  };
  const auto let_steer = [this](bool can) {
    PlayerMoveController* player = town_.People().Own();
    if (player) player->IsJoyStickMode = can;
  };
  town_.SetCanClick(false);
  // Showing the player belongs to this loan, because a first flight that is stopped would
  // otherwise leave them hidden.
  Loan clicks([=, this] {
    show_player(true);
    town_.SetCanClick(true);
  });
  let_steer(false);
  const Loan joystick([=] { let_steer(true); });
  if (isFirst) {
    show_player(false);
    co_await Fly(false);
  }

  OpenDoor();
  BlockDoorway(false);
  const Loan doorway([this] { BlockDoorway(true); });
  // A part of its own, so that the camera flies while the door opens and the player walks.
  Start(FlyAhead());
  co_await town_.Seconds(town_.OwnPlayerLeaveHomeDoorOpenTime);
  clicks.GiveBack();
  Start(WalkOut());
  co_await town_.Seconds(town_.OwnPlayerLeaveHomeAniTime);
  if (town_.m_CameraMoveAnimator) town_.m_CameraMoveAnimator->SetEnabled(false);
}

engine::Routine TownEntry::FlyAhead() {
  co_await Fly(true);
  // Emptied before the call, so that no later flight calls it again.
  if (const auto done = std::exchange(done_, {})) done();
}

/// The pet waits until the player has arrived.
engine::Routine TownEntry::WalkOut() {
  PlaceAndSend(int(SceneObjEnum::Other_Born0), 180, int(SceneObjEnum::PF_Born));
  {
    const Flag walking(is_walking_);
    co_await engine::Until([this] {
      DollControl* doll = town_.OwnPlayerDC();
      engine::Agent* agent = doll ? doll->NavAgent() : nullptr;
      return !agent || (agent->IsOnGround() && agent->RemainingDistance() <= agent->stopping_distance);
    });
  }
  co_await town_.Seconds(1);
  town_.People().LetPetFollow(town_.People().OwnId());
}

void TownEntry::PlaceAndSend(int from, float yaw, int to) {
  DollControl* doll = town_.OwnPlayerDC();
  if (!doll) return;
  town_.People().Own()->SetTagetObj(nullptr);  // nobody arrives any more where they were heading
  const auto position = [this](int place) {
    const engine::SceneObject* object = town_.Places().Get(SceneObjEnum(place));
    return object ? object->Position() : engine::kZero;
  };
  // Tries ground within 0.5 of the place, then within 5, and takes the place itself if both fail.
  auto start = RandomGroundNear(position(from), 0.5f);
  if (!start) start = RandomGroundNear(position(from), 5);
  doll->SetBornPos(start.value_or(position(from)), yaw);
  town_.People().SendPlayer(town_.People().OwnId(), position(to));
}

void TownEntry::ComeInAtOnce() {
  EndWay();
  town_.People().LetPetFollow(town_.People().OwnId());
  if (HeadLookCamera* camera = town_.Camera()) camera->ChangeCameraImmediately = true;
  LendCamera(true);
  LendCamera(false, true);
  // A finished WalkHome leaves clicks off, so they are switched on outright.
  town_.SetCanClick(true);
  ChooseFlight(true);
  OpenDoor();
}

// ---- And home.

void TownEntry::GoHome(float seconds, std::function<void()> done) {
  EndWay();
  Start(WalkHome(seconds, std::move(done)));
}

engine::Routine TownEntry::WalkHome(float seconds, std::function<void()> done) {
  town_.SetCanClick(false);
  {
    Loan clicks([this] { town_.SetCanClick(true); });
    const Loan distance([this] {
      if (PlayerMoveController* player = town_.People().Own()) player->SetStopDistance(town_.OffsetOfDesAndMaster);
    });
    const Flag walking(is_walking_);
    if (PlayerMoveController* player = town_.People().Own()) {
      player->SetShowState(true);
      PlaceAndSend(int(SceneObjEnum::PF_Born), 0, int(SceneObjEnum::Other_Born0));
      player->SetStopDistance(0);  // right into the door
    }
    OpenDoor();
    SendPetToBasket();
    // The time decides, not the arrival: afterwards the player is hidden wherever they are.
    co_await town_.Seconds(seconds);
    CloseDoor();
    if (PlayerMoveController* player = town_.People().Own()) player->SetShowState(false);
    // Reached only by a way that runs to its end. One stopped earlier gives clicks back.
    clicks.Keep();
  }
  if (done) done();
}

void TownEntry::SendPetToBasket() {
  const int id = town_.People().OwnId();
  // Following ends first, so that the pet heads for the basket and not for its owner. WalkOut and
  // ComeInAtOnce turn it on again.
  town_.People().LetPetFollow(id, false);
  PlayerMoveController* pet = town_.People().Pet(id);
  DollControl* doll = pet ? pet->PlayerDoll() : nullptr;
  const engine::SceneObject* basket = town_.Places().Get(SceneObjEnum::Other_BornPet);
  if (engine::Agent* agent = doll ? doll->NavAgent() : nullptr; agent && basket) {
    agent->SetDestination(basket->Position());
  }
}

}  // namespace pelm
