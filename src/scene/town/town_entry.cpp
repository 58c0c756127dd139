#include "scene/town/town_entry.h"

#include "actor/camera/control/head_look_camera.h"
#include "engine/animation/state_machine.h"
#include "engine/navigation/agent.h"
#include "framework/facade/app_facade.h"
#include "render/audio_manager.h"
#include "scene/people/random_ground.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::StateMachine;

// ---- Waiting for a state.

void TownEntry::When(engine::Ref<StateMachine> machine, std::string state, std::function<void(float length)> then) {
  watches_.push_back({machine, std::move(state), std::move(then)});
}

void TownEntry::Update() {
  for (size_t i = 0; i < watches_.size();) {
    const Watch& watch = watches_[i];
    if (watch.machine && watch.machine->State() != watch.state) {
      ++i;
      continue;
    }
    const Watch reached = std::move(watches_[i]);
    watches_.erase(watches_.begin() + static_cast<std::ptrdiff_t>(i));
    if (reached.machine) reached.then(reached.machine->StateLength());
  }
  PlayerMoveController* player = is_leaving_ ? town_.People().Own() : nullptr;
  DollControl* doll = player ? player->PlayerDoll() : nullptr;
  engine::Agent* agent = doll ? doll->NavAgent() : nullptr;
  if (!agent || !agent->IsOnGround() || agent->RemainingDistance() > agent->stopping_distance) return;
  is_leaving_ = false;
  town_.Timers().Wait(1, [this] { town_.People().LetPetFollow(town_.People().OwnId()); });
}

// ---- The door.

void TownEntry::PlayDoorSound() {
  constexpr int kDoor = 235;
  if (auto* audio = AppFacade::Instance().GetManager<AudioManager>("AudioMgr")) audio->Play(SoundType::SE, kDoor);
}

void TownEntry::OpenDoor() {
  const auto door = town_.m_HomeDoorAnimator;
  if (!door || door->State() != "Default" || door->IsOn("DoorOpen")) return;
  door->Switch("DoorOpen");
  PlayDoorSound();
  When(door, "DoorOpen", [this, door](float length) {
    town_.Timers().Wait(length, [door] {
      if (door) door->Switch("DoorOpen", false);
    });
  });
}

void TownEntry::CloseDoor() {
  const auto door = town_.m_HomeDoorAnimator;
  if (!door || door->State() != "DoorOpen" || door->IsOn("DoorClose")) return;
  door->Switch("DoorClose");
  PlayDoorSound();
  When(door, "Default", [door](float) { door->Switch("DoorClose", false); });
}

void TownEntry::BlockDoorway(bool blocked) {
  if (engine::SceneObject* obstacle = town_.Places().DoorObstacle()) obstacle->SetActive(blocked);
}

// ---- The camera's flight.

void TownEntry::LendCamera(bool lent, bool immediately) {
  if (HeadLookCamera* camera = town_.Camera()) camera->CameraAniState(lent, immediately);
}

/// It begins anew. Who leaves home has another one than who sees the town for the first time.
void TownEntry::ChooseFlight(bool fromHome) {
  const auto flight = town_.m_CameraMoveAnimator;
  if (!flight) return;
  if (!first_flight_) first_flight_ = flight->Chart();
  flight->SetChart(fromHome ? town_.m_RuntimeAnimatorController : first_flight_);
}

void TownEntry::Fly(bool fromHome, std::function<void()> landed) {
  LendCamera(true);
  const auto flight = town_.m_CameraMoveAnimator;
  ChooseFlight(fromHome);
  if (!flight || !flight->Chart()) {  // the scene has none
    town_.Timers().Wait(0, std::move(landed));
    return;
  }
  std::erase_if(watches_, [&](const Watch& watch) { return watch.machine == flight; });
  flight->SetEnabled(true);
  flight->Switch("IsPlay");
  When(flight, fromHome ? "Camera_03" : "Camera_02", [this, flight, landed = std::move(landed)](float length) {
    is_flight_ending_ = true;
    town_.Timers().Wait(length, [this, flight, landed] {
      is_flight_ending_ = false;
      if (flight) flight->Switch("IsPlay", false);
      landed();
    });
  });
}

// ---- Into the town.

void TownEntry::FlyInFirst(std::function<void()> done) {
  done_ = std::move(done);
  if (!town_.Camera()) return;
  Fly(false, [this] { LeaveHome(); });
  if (PlayerMoveController* player = town_.People().Own()) player->SetShowState(false);
  town_.SetCanClick(false);
}

void TownEntry::LeaveHome(std::function<void()> done) {
  done_ = std::move(done);
  LeaveHome();
}

void TownEntry::LeaveHome() {
  town_.SetCanClick(false);
  OpenDoor();
  if (PlayerMoveController* player = town_.People().Own()) player->IsJoyStickMode = false;
  BlockDoorway(false);
  Fly(true, [this] {
    LendCamera(false);
    if (const auto done = std::exchange(done_, {})) done();
  });
  town_.Timers().Wait(town_.OwnPlayerLeaveHomeDoorOpenTime, [this] { StepOut(); });
}

void TownEntry::StepOut() {
  if (PlayerMoveController* player = town_.People().Own()) {
    player->SetShowState(true);
    PlaceAndSend(int(SceneObjEnum::Other_Born0), 180, int(SceneObjEnum::PF_Born));
    is_leaving_ = true;
  }
  town_.SetCanClick(true);
  town_.Timers().Wait(town_.OwnPlayerLeaveHomeAniTime, [this] {
    if (town_.m_CameraMoveAnimator) town_.m_CameraMoveAnimator->SetEnabled(false);
    if (PlayerMoveController* player = town_.People().Own()) player->IsJoyStickMode = true;
    BlockDoorway(true);
  });
}

void TownEntry::PlaceAndSend(int from, float yaw, int to) {
  PlayerMoveController* player = town_.People().Own();
  DollControl* doll = player ? player->PlayerDoll() : nullptr;
  if (!doll) return;
  const auto position = [this](int place) {
    const engine::SceneObject* object = town_.Places().Get(SceneObjEnum(place));
    return object ? object->Position() : engine::kZero;
  };
  auto start = RandomGroundNear(position(from), 0.5f);
  if (!start) start = RandomGroundNear(position(from), 5);
  doll->SetBornPos(start.value_or(position(from)), yaw);
  town_.People().SendPlayer(town_.People().OwnId(), position(to));
}

void TownEntry::ComeInAtOnce() {
  town_.People().LetPetFollow(town_.People().OwnId());
  if (HeadLookCamera* camera = town_.Camera()) camera->ChangeCameraImmediately = true;
  LendCamera(true);
  LendCamera(false, true);
  town_.SetCanClick(true);
  ChooseFlight(true);
  OpenDoor();
}

// ---- And home.

void TownEntry::GoHome(float seconds, std::function<void()> done) {
  PlayerMoveController* player = town_.People().Own();
  town_.SetCanClick(false);
  if (player) {
    player->SetShowState(true);
    PlaceAndSend(int(SceneObjEnum::PF_Born), 0, int(SceneObjEnum::Other_Born0));
    is_going_home_ = true;
    player->SetStopDistance(0);  // right into the door
  }
  OpenDoor();
  town_.Timers().Wait(seconds, [this, done = std::move(done)] {
    CloseDoor();
    if (PlayerMoveController* arrived = town_.People().Own()) {
      arrived->SetShowState(false);
      arrived->SetStopDistance(town_.OffsetOfDesAndMaster);
    }
    is_going_home_ = false;
    if (done) done();
  });
  const int id = town_.People().OwnId();
  town_.People().LetPetFollow(id, false);
  PlayerMoveController* pet = town_.People().Pet(id);
  DollControl* doll = pet ? pet->PlayerDoll() : nullptr;
  const engine::SceneObject* basket = town_.Places().Get(SceneObjEnum::Other_BornPet);
  if (engine::Agent* agent = doll ? doll->NavAgent() : nullptr; agent && basket) {
    agent->SetDestination(basket->Position());
  }
}

void TownEntry::End() {
  watches_.clear();
  done_ = {};
  is_leaving_ = is_going_home_ = is_flight_ending_ = false;
  if (const auto door = town_.m_HomeDoorAnimator) door->SetChart(door->Chart());  // begins anew
  ChooseFlight(false);
}

}  // namespace pelm
