#pragma once

#include <optional>
#include <string>

#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/object/behaviour.h"

namespace pelm {

class OrmunCmtTimeLineCtrl;

/// A step of a timeline: something that happens from Start to End.
///
/// The timeline calls it; a kind of step overrides the protected functions below. However a step ends, it returns what
/// it took: the camera, the pace of the game, the figures that it has hidden.
class OrmunCmtBase : public engine::Behaviour {
 public:
  float Start = 0, End = 1;  // seconds of the timeline

  // ---- What the timeline says.
  void Init(OrmunCmtTimeLineCtrl& timeline);  // a run begins
  void Play();
  void Go(float seconds);         // once a frame while it plays
  virtual void Stop(bool force);  // by force: without fading out
  virtual void Pause(bool /*paused*/) {}
  virtual void Show(bool /*show*/) {}  // what one sees of it
  bool IsPlaying() const { return is_playing_; }

  virtual std::string GetPrefabName() const { return {}; }  // the effect that it needs
  virtual void PreloadSync() {}                             // gets that effect ready

  static void Describe(engine::TypeOf<OrmunCmtBase>& type);

 protected:
  /// Whether all that it needs is there: mostly a fighter or a target. Otherwise OnInit and OnPlay aren't called. OnGo
  /// and OnStop are, also when somebody has gone meanwhile.
  virtual bool CanBegin() const { return true; }
  virtual void OnInit() {}
  virtual void OnPlay() {}
  virtual void OnGo(float /*seconds*/) {}
  virtual void OnStop(bool /*force*/) {}  // only after OnPlay

  // ---- The fighter and the target. An actor is nullptr if the object isn't a figure, or serves somebody else by now.
  OrmunCmtTimeLineCtrl& timeline() const { return *timeline_; }
  OrmunActorCtrl* Owner() const { return owner_.Get(); }
  OrmunActorCtrl* Target() const { return target_.Get(); }
  OrmunActorCtrl* Actor(bool is_target) const { return is_target ? Target() : Owner(); }
  engine::SceneObject* OwnerObject() const;
  engine::SceneObject* TargetObject() const;

  // ---- When.
  float Length() const { return End - Start; }
  float elapsed_ = 0;  // seconds that it has played in this run, before the present frame
  std::optional<float> ThereAndBack(float there, float back) const;  // see there_and_back.h

 private:
  engine::Ref<OrmunCmtTimeLineCtrl> timeline_;
  Lent<OrmunActorCtrl> owner_, target_;
  bool is_playing_ = false;
};

}  // namespace pelm
