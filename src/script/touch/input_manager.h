#pragma once

#include <memory>
#include <vector>

#include "engine/input/gesture.h"
#include "framework/facade/manager.h"

namespace pelm {

/// Tells its listeners of taps on the screen, and of fingers that slide over it.
class InputManager : public Manager {
 public:
  class IInputReceiver {
   public:
    virtual void OnGestureTap(const engine::TapGesture& tap) = 0;
    virtual void OnGesturePan(const engine::PanGesture& pan) = 0;
    virtual void OnGesturePanComplete(const engine::PanGesture& pan) = 0;

   protected:
    ~IInputReceiver() = default;
  };
  void AddReceiver(IInputReceiver& receiver);  // until it is removed
  void RemoveReceiver(IInputReceiver& receiver);

  bool EnableTap() const { return tap_enabled_; }
  bool EnablePan() const { return pan_enabled_; }
  void SetEnableTap(bool enable);
  void SetEnablePan(bool enable);

  // What the next ResetInputManager makes gestures of: seconds and centimetres.
  static inline float TapMaxDuration = 0.5f, TapMaxDeltaMovement = 5, PanMinDistance = 0.5f;
  void ResetInputManager();  // what fingers are doing is forgotten

 private:
  void OnCreate() override;

  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::PanGesture> pan_;
  bool tap_enabled_ = false, pan_enabled_ = false;
  std::vector<IInputReceiver*> receivers_;
};

}  // namespace pelm
