#pragma once

#include <memory>
#include <vector>

#include "engine/base/service.h"
#include "engine/object/behaviour.h"

namespace engine {

/// Who has to be started, updated and destroyed. The frame loop calls it; objects enter and leave by themselves.
class LifeCycle {
 public:
  void Start();
  void FixedUpdate();
  void Update();
  void LateUpdate();
  void TellPaused(bool paused);
  void TellQuit();
  /// Destroys what was to be destroyed later, and frees what has ended.
  void EndFrame();

  void DestroyLater(Object& object);  // a SceneObject or a Component, at the end of the frame
  /// Frees something that has ended at the end of the frame, since its code may still be running.
  void FreeLater(std::unique_ptr<Object> ended);

 private:
  friend class Behaviour;

  void Enter(Behaviour& behaviour);
  void Leave(Behaviour& behaviour);
  void Join(Behaviour& behaviour);  // the lists of those it has hooks for
  void LeaveList(Behaviour& behaviour, Behaviour::Beat beat, int from_now_on);
  template <class Hook>
  void Run(Behaviour::Beat beat, const char* name, Hook hook);

  std::vector<Ref<Behaviour>> unstarted_;
  std::vector<Behaviour*> lists_[Behaviour::kBeats];  // with gaps where one left, until the next run
  bool has_gaps_[Behaviour::kBeats] = {};
  std::vector<Ref<Object>> to_destroy_;
  std::vector<std::unique_ptr<Object>> to_free_;
};

}  // namespace engine
