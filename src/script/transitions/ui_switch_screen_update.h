#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "assets/held_template.h"
#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "framework/timers/timer_mgr.h"

namespace engine {
class Camera;
}

namespace pelm {

/// Hides a change behind a picture of the old screen, which then leaves in an animation.
///
///     auto& screen = UI_SwitchScreen_Update::Instance();
///     screen.AddCamera(interface);  // the last that draws comes first
///     screen.AddCamera(world);
///     screen.DoCaptureAndPlay(0, 0, true, [] { ... });
class UI_SwitchScreen_Update : public engine::Behaviour {
 public:
  static UI_SwitchScreen_Update& Instance();  // made on first use

  // ---- The cameras whose picture is taken. They see nothing until the animation has ended.
  void AddCamera(engine::Camera& camera);
  void ClearCamera();
  void ResetCamera();  // gives them their sight back

  /// Waits for `startDelay` seconds of game time, plays the animation, waits for `hold` more, and calls.
  void DoCaptureAndPlay(float startDelay, float hold, bool isAutoCloseBlackBG, std::function<void()> action = {});
  void DelayCallLuaFunction(float delay, std::function<void()> callback);
  void SetSwitchScreenParam(int depthBits, int captureHeight);  // of the next pictures, in pixels
  static void SetBlackBGShow(bool show);                        // what is behind everything while cameras see nothing

  /// Templates of the picture and of what is seen where it has left. For those that aren't loaded yet.
  static void SetPrefabName(std::string cutScreen, std::string door);
  static void ReleaseAll();  // also in mid-play; the callbacks aren't called then

 private:
  struct Watched {
    engine::Ref<engine::Camera> camera;
    uint32_t saved_mask = 0;  // what it saw, while it sees nothing
  };

  void OnStart() override;
  void Update() override;

  void AddShowCamera();
  void AddBlackBackground();
  engine::SceneObject& AddHidden(const engine::SceneObject& prefab, engine::Vector3 position, engine::Vector3 scale);

  void Capture();
  void End();

  std::vector<Watched> cameras_;
  float aspect_ = 1;  // of the pictures; the cut screen keeps its size too when the screen's changes
  int capture_height_ = 320, depth_bits_ = 24;

  std::optional<HeldTemplate> door_template_, cut_screen_template_;
  engine::Ref<engine::Camera> show_camera_;
  engine::Ref<engine::SceneObject> cut_screen_, door_, black_background_;

  TimerMgr timers_;  // of DelayCallLuaFunction
  TimerMgr steps_;   // of what plays
  bool is_playing_ = false, hides_background_ = false;
  std::function<void()> action_;  // of what plays
};

}  // namespace pelm
