/*
 * Starts, updates and destroys what has entered, as the frame loop asks. A behaviour waits in
 * unstarted_ until Start has called OnStart, then stands in one list per beat, and its place_
 * holds its index there. Whoever leaves only nulls its slot, and Run closes the gaps afterwards.
 * What is destroyed goes through to_destroy_ and to_free_, which EndFrame empties in this order.
 */
#include "engine/object/life_cycle.h"

#include "engine/base/log.h"
#include "engine/object/scenes.h"

namespace engine {

void LifeCycle::Enter(Behaviour& behaviour) {
  if (behaviour.is_started_)
    Join(behaviour);
  else
    unstarted_.push_back(behaviour);
}

void LifeCycle::Join(Behaviour& behaviour) {
  for (int beat = 0; beat < Behaviour::kBeats; ++beat) {
    // Either it is listed already, or it is kNever because it has no hook for this beat.
    if (behaviour.place_[beat] != Behaviour::kNowhere) continue;
    behaviour.place_[beat] = static_cast<int>(lists_[beat].size());
    lists_[beat].push_back(&behaviour);
  }
}

void LifeCycle::Leave(Behaviour& behaviour) {
  for (int beat = 0; beat < Behaviour::kBeats; ++beat) {
    LeaveList(behaviour, static_cast<Behaviour::Beat>(beat), Behaviour::kNowhere);
  }
}

void LifeCycle::LeaveList(Behaviour& behaviour, Behaviour::Beat beat, int from_now_on) {
  int& place = behaviour.place_[beat];
  // Not listed. The return also keeps a kNever from being overwritten with kNowhere when the
  // behaviour leaves.
  if (place < 0) return;
  // Not erased, since Run may be going through this list and the others' places have to stay
  // right.
  lists_[beat][place] = nullptr;
  has_gaps_[beat] = true;
  place = from_now_on;
}

void LifeCycle::Start() {
  for (size_t i = 0; i < unstarted_.size(); ++i) {  // one that starts may bring others into being
    Ref<Behaviour> behaviour = unstarted_[i];
    // Leaving doesn't take a behaviour out of unstarted_, so it may be gone or off by now, or
    // listed twice after being switched off and on.
    if (!behaviour || !behaviour->IsActive() || behaviour->is_started_) continue;
    // Set before the call: if OnStart switches the behaviour off and on again, Enter then joins it
    // directly instead of queuing it once more.
    behaviour->is_started_ = true;
    behaviour->Guarded("OnStart", [&] { behaviour->OnStart(); });
    if (behaviour && behaviour->IsActive()) Join(*behaviour);
  }
  unstarted_.clear();
}

template <class Hook>
void LifeCycle::Run(Behaviour::Beat beat, const char* name, Hook hook) {
  std::vector<Behaviour*>& list = lists_[beat];
  size_t count = list.size();  // whoever joins meanwhile begins with the next frame
  Behaviour* running = nullptr;
  for (size_t i = 0; i < count; ++i) {
    // One try serves the whole run and is entered again only after an exception. If the hook at
    // index 3 throws, it is logged and the outer loop goes on with 4.
    try {
      for (; i < count; ++i) {
        if (Behaviour* behaviour = list[i]) hook(*(running = behaviour));
      }
    } catch (...) {
      The<Log>().Exception(running->Label() + ", " + name);
    }
  }
  if (!std::exchange(has_gaps_[beat], false)) return;
  std::erase(list, nullptr);
  // Closing gaps shifts the rest: of A, a gap and C, C moves from 2 to 1, and its place_ must
  // follow or it would later null a wrong slot.
  for (size_t i = 0; i < list.size(); ++i) list[i]->place_[beat] = static_cast<int>(i);
}

void LifeCycle::FixedUpdate() {
  Run(Behaviour::kFixedUpdate, "FixedUpdate", [](Behaviour& behaviour) { behaviour.FixedUpdate(); });
}

void LifeCycle::Update() {
  Run(Behaviour::kUpdate, "Update", [](Behaviour& behaviour) { behaviour.Update(); });
}

void LifeCycle::LateUpdate() {
  Run(Behaviour::kLateUpdate, "LateUpdate", [](Behaviour& behaviour) { behaviour.LateUpdate(); });
}

static void TellAll(const char* name, const std::function<void(Behaviour& behaviour)>& tell) {
  std::vector<Ref<Behaviour>> all;  // one that is told may end others
  for (Behaviour* behaviour : The<Scenes>().FindAll<Behaviour>()) all.emplace_back(behaviour);
  for (const Ref<Behaviour>& behaviour : all) {
    if (behaviour) behaviour->Guarded(name, [&] { tell(*behaviour); });
  }
}

void LifeCycle::TellPaused(bool paused) {
  TellAll("OnPause", [paused](Behaviour& behaviour) { behaviour.OnPause(paused); });
}

void LifeCycle::TellQuit() {
  TellAll("OnQuit", [](Behaviour& behaviour) { behaviour.OnQuit(); });
}

void LifeCycle::DestroyLater(Object& object) { to_destroy_.push_back(object); }

void LifeCycle::FreeLater(std::unique_ptr<Object> ended) { to_free_.push_back(std::move(ended)); }

void LifeCycle::EndFrame() {
  SceneObject* ended = nullptr;  // those with the same parent leave it together, for there may be thousands
  auto free_ended = [&] {
    if (ended) std::exchange(ended, nullptr)->FreeEndedSiblings();
  };
  for (size_t i = 0; i < to_destroy_.size(); ++i) {  // ending one may add others
    Object* object = to_destroy_[i].Get();
    Guard("Destroying an object", [&] {
      if (auto* scene_object = dynamic_cast<SceneObject*>(object)) {
        // Under one parent, ended children stay in its list until another parent's turn or the end
        // of the loop, then leave in a single pass.
        if (ended && ended->Parent() != scene_object->Parent()) free_ended();
        if (scene_object->End()) ended = scene_object;
      } else if (auto* component = dynamic_cast<Component*>(object)) {
        component->DestroyNow();
      }
    });
  }
  free_ended();
  to_destroy_.clear();
  // The batch is moved out first, so a destructor that calls FreeLater adds to a fresh list, which
  // the next round frees.
  while (!to_free_.empty()) {
    auto remains = std::move(to_free_);
    to_free_.clear();
  }
}

}  // namespace engine
