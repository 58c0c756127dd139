#pragma once

#include <map>
#include <string>

#include "actor/bubbles/bubble_info.h"
#include "scene/people/scene_doll_base.h"

namespace pelm {

/// A scene whose people can say something.
class SceneCharCtrl : public SceneDollBase {
 public:
  virtual void Clear();  // people, bubbles and timers

  /// The bubble over somebody's head, made on first use. Null if there is nobody of that name.
  BubbleInfo* GetBubbleInfo(const std::string& name);
  void RemoveBubbleInfo(const std::string& name);
  /// Says it for so many seconds; 0: until something else is said or the bubble is removed.
  void ShowPlayerQuickChat(const std::string& name, const std::string& text, float seconds);

  engine::Vector3 BubbleUIOffset{0, 2, 0};  // of bubbles to come

  static void Describe(engine::TypeOf<SceneCharCtrl>& type);

 private:
  struct Speech {
    engine::Ref<BubbleInfo> bubble;
    TimerMgr::TimerPtr end;
  };
  std::map<std::string, Speech> speeches_;
};

}  // namespace pelm
