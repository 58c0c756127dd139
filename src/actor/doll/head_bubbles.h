#pragma once

#include <string>

#include "engine/type/ref.h"
#include "framework/timers/timer_mgr.h"

namespace engine {
class SceneObject;
}

namespace pelm {

class BubbleInfo;
enum class BubbbleTypeEnum;

/// What stands over a character's head: its name, and a word that it says for a while.
class HeadBubbles {
 public:
  /// Where a bubble stands, and from how far away it is seen. Only a new bubble looks at it.
  struct Place {
    float height = 0;         // above the object
    bool is_on_head = false;  // at the mark of the figure's head instead
    bool faces_camera = true;
    float length = 0, bound = 0.1f;  // see BubbleInfo::CheckCameraCanViewLength and -Bound
  };

  void SetName(engine::SceneObject& object, const std::string& name, const Place& place);
  /// Without a duration it stays until there is another one.
  void SetWord(engine::SceneObject& object, const std::string& text, const Place& place, float duration);

  BubbleInfo* Name() const { return name_.Get(); }
  BubbleInfo* Word() const { return word_.Get(); }

  void Show(bool show);
  void Release(bool delayed);
  void OnUpdate(float seconds) { timers_.OnUpdate(seconds); }

 private:
  static void Say(engine::Ref<BubbleInfo>& bubble, engine::SceneObject& object, BubbbleTypeEnum type,
                  const std::string& text, const Place& place);

  engine::Ref<BubbleInfo> name_, word_;
  TimerMgr timers_;
};

}  // namespace pelm
