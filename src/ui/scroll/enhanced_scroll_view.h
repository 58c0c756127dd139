#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/input/gesture.h"
#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "ui/scroll/scroll_view_item.h"

namespace pelm {

/// Pages that stand in a ring before the main camera. A pan turns the ring by one page, and all of them move to where
/// their neighbours were. The page nearest to the camera is the one in the centre.
class EnhancedScrollView : public engine::Behaviour {
 public:
  /// Makes a ring of children, by name or path, and turns it so that one of them stands in the centre.
  void InitScroll(const std::vector<std::string>& names, int index);
  void StartSliding(SlideType direction);
  bool CanSlide = false;  // InitScroll switches it on if all pages are there

  engine::SceneObject* GetCenterObj();  // null before InitScroll
  int centerIndex = -1;
  float playTime = 0.3f;        // seconds after which a turn is reported as done
  engine::Callable CenterFunc;  // (page, whether the turn is done, index), when a turn begins and when it is done
  engine::Callable ClickFunc;   // (page), for a tap on the one in the centre

  // So that taps reach them, or what is behind them.
  void ShowColliders() { EnableColliders(true); }
  void HideColliders() { EnableColliders(false); }
  void SetPageGrayState(const std::string& name, bool gray);

  float dragOffset = 3;  // centimetres that a finger slides at least

  static void Describe(engine::TypeOf<EnhancedScrollView>& type);

 private:
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

  void TurnTo(int index);
  void TellCentre(bool is_done);
  void Tap(const engine::TapGesture& tap);
  void EnableColliders(bool enabled);

  std::vector<engine::Ref<ScrollViewItem>> items_;
  bool is_sliding_ = false;
  float slide_time_ = 0;  // since it began
  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::PanGesture> pan_;
  bool is_panning_ = false;
};

}  // namespace pelm
