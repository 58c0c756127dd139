/*
 * Keeps walkers by number, on top of the dolls that the scene keeps by name. Adding somebody makes
 * the doll and its walker and notes both the number and the doll's name, which is needed to remove
 * the doll later. Timers run on the scene's clock but are held with the person, so they stop when
 * that person is removed, replaced or forgotten.
 */
#include "scene/people/crowd.h"

#include "engine/base/random.h"
#include "engine/object/scene_object.h"

namespace pelm {

PlayerMoveController& CreateWalker(SceneDollBase& scene, const NewDoll& plan, DollControl::Loaded loaded) {
  DollControl& doll = scene.CreateSceneDoll(plan, std::move(loaded));
  // The scale is in percent: 150 gives 1.5. The cast comes before the division, which would
  // otherwise cut whole numbers down to 1.
  const float size = static_cast<float>(plan.scale) / 100;
  doll.object().SetLocalScale(engine::kOne * size);  // one that was there has its former size
  auto& walker = doll.object().GetOrAdd<PlayerMoveController>();
  walker.Init();
  return walker;
}

engine::SceneObject* ModelOf(PlayerMoveController* walker) {
  const DollControl* doll = walker ? walker->PlayerDoll() : nullptr;
  return doll ? doll->ModelObj() : nullptr;
}

PlayerMoveController& Crowd::Add(int id, const NewDoll& plan, DollControl::Loaded loaded) {
  // This has to come before the new doll is made. If the former person's doll has the same name,
  // CreateSceneDoll would hand that one out again, and removing it afterwards would take the new
  // walker's doll away.
  Remove(id);
  PlayerMoveController& walker = CreateWalker(scene_, plan, std::move(loaded));
  walker.PlayerID = id;
  people_[id] = {walker, plan.name, {}};
  return walker;
}

void Crowd::Repeat(int id, float delay, float interval, std::function<void()> act) {
  const auto person = people_.find(id);
  if (person == people_.end()) return;
  person->second.timers.push_back(scene_.Timers().Wait(delay, -1, interval, std::move(act)));
}

void Crowd::LetWander(int id, float delay, std::function<std::optional<engine::Vector3>()> choose) {
  // The interval is drawn once for each call, so one person keeps a steady pace while several fall
  // out of step. If `choose` finds no place, that turn is skipped and the timer goes on.
  Repeat(id, delay, engine::The<engine::Random>().Real(5, 10), [this, id, choose = std::move(choose)] {
    if (const auto target = choose()) Send(id, *target);
  });
}

PlayerMoveController* Crowd::Find(int id) const {
  const auto person = people_.find(id);
  return person == people_.end() ? nullptr : person->second.walker.Get();
}

DollControl* Crowd::DollOf(int id) const {
  PlayerMoveController* walker = Find(id);
  return walker ? walker->PlayerDoll() : nullptr;
}

std::vector<int> Crowd::Ids() const {
  std::vector<int> ids;
  for (const auto& [id, person] : people_) ids.push_back(id);
  return ids;
}

bool Crowd::Send(int id, engine::Vector3 target) {
  PlayerMoveController* walker = Find(id);
  bool is_there = false;
  return walker && walker->GotoTarget(target, true, is_there);
}

void Crowd::Remove(int id, bool delayed) {
  const auto person = people_.find(id);
  if (person == people_.end()) return;
  // A copy, because Forget destroys the entry that holds the name before RemoveSceneDoll needs it.
  const std::string doll = person->second.doll;
  if (PlayerMoveController* walker = Find(id)) walker->Release(delayed);
  Forget(id);
  scene_.RemoveSceneDoll(doll);
}

// Starts from the first entry each time, since Remove erases it and an iterator to it would be
// invalid.
void Crowd::Clear() {
  while (!people_.empty()) Remove(people_.begin()->first);
}

void Crowd::Forget(int id) {
  const auto left = people_.extract(id);
  if (!left) return;
  for (const auto& timer : left.mapped().timers) timer->Stop();
}

}  // namespace pelm
