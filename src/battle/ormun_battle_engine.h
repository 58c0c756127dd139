#pragma once

#include <string>

#include "battle/timeline/ormun_cmt_time_line_ctrl.h"
#include "render/effects.h"

namespace pelm {

class BattleCamera;

/// What scripts ask of a battle: skills and effects to play, a pause, a look at somebody.
///
/// The battle's camera hangs in its scene as "BattleCamera/CameraNode/Camera".
class OrmunBattleEngine : public engine::SharedObject {
 public:
  // ---- Timelines.
  /// Returns null, with a line in the log, if there is no timeline of that name.
  static OrmunCmtTimeLineCtrl* PlayTimeLine(const std::string& name, engine::SceneObject* owner,
                                            engine::SceneObject* target,
                                            PlayTimeLineMode mode = PlayTimeLineMode::DEFAULT_MODE, bool loop = false,
                                            CameraAnimMode camera_mode = CameraAnimMode::PLAY);
  static void Pause(bool pause);  // timelines and effects that follow it
  static void StopAllTimeLine();
  static void Clear();    // ends all timelines, and all pools with their copies
  static void Release();  // ends all timelines, and calls all copies back into their pools

  // ---- The camera. These do nothing before GetBattleCameraRoot has found it.
  static engine::SceneObject* GetBattleCameraRoot();
  static void ActiveBattleCamera(bool active);  // the camera follows the fight by itself
  static void ActiveTouchCamera(bool active);   // the player leads the camera
  static void CameraLookAtActor(OrmunActorCtrl* actor, bool evolution);
  static void CameraLookAtPos(int place, bool immediate);  // 1 to 5: a node that the scene has for each side

  static void Describe(engine::TypeOf<OrmunBattleEngine>& type);
};

/// For tools of the game's developers.
class OrmunBattleVersion : public engine::SharedObject {
 public:
  static std::vector<std::string> GetPathFileList(const std::string& path);  // of the files in that folder
  static void Describe(engine::TypeOf<OrmunBattleVersion>& type);
};

}  // namespace pelm
