#pragma once

#include <string>

#include "assets/ui_config.h"
#include "engine/event/event.h"
#include "engine/object/behaviour.h"

namespace engine {
class Camera;
class EventSystem;
}  // namespace engine

namespace pelm {

/// The root of the interface: the canvas that panels stand on, and the camera that shows it. A scene may bring its own;
/// else it is built.
class UIManager : public engine::Behaviour {
 public:
  // The canvas in its own units. Wider screens show more at the sides, higher ones more above and below.
  static constexpr int ManualWidth = 1334, ManualHeight = 750;

  /// Null, with a line in the log, if the scene's own canvas is no such root.
  static UIManager* GetInst();
  void Reset();                       // after scenes have changed
  static engine::Event<>& OnBuilt();  // there is a new root

  static engine::Camera* UICamera();
  static engine::SceneObject* UICanvasObj();
  static engine::SceneObject* GUIRoot();        // holds the panels
  static engine::EventSystem* UIEventSystem();  // null if the scene brought its own
  static float ScreenWidthScale();              // pixels for one unit; 0 before there is a canvas
  static float ScreenHeightScale();

  static void SetUICameraOrthographicSize(float size);  // half of the height that it sees
  /// Back to the usual size. Shaders learn how the interface's camera would see with a perspective.
  static void ResetUICameraOrthographicSize();

  // ---- The numbered pictures.
  static void LoadUIConfig() { engine::The<UIConfig>().Load(); }
  /// Null, with a line in the log, if there is no such picture.
  static const UIABConfigClass* GetUIConfig(int type, int id) { return engine::The<UIConfig>().Look(type, id); }
  static const UIABConfigClass* GetUIConfig(UIConfigTypeEnum type, int id) { return GetUIConfig(int(type), id); }
  static const UIABConfigClass* GetUIConfig(const std::string& assetName) {
    return engine::The<UIConfig>().Find(assetName);
  }
  static std::string GetUIConfigName(int type, int id);  // of the asset; empty if there is none

 private:
  void OnStart() override;
  void FitToScreen();

  engine::Subscription resizing_;
};

}  // namespace pelm
