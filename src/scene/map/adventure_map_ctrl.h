#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/input/gesture.h"
#include "engine/object/behaviour.h"
#include "engine/type/table.h"

namespace pelm {

class BezierCurve;

/// The map of the world: the camera travels along a curve over it, where drags push it, and taps find places.
class AdventureMapCtrl : public engine::Behaviour {
 public:
  bool IsCanMoveCamera = false;
  float CurvePect = 0;  // the part of the curve that the camera is heading for, 0 to 1

  struct Pose {
    engine::Vector3 position{0, 0, 0};
    engine::Quaternion rotation = engine::kNoRotation;
  };
  Pose GetCurrentCamPosAndRot();  // and goes on a little
  void EnableTap(bool enable);
  void InitCallback(std::function<void(engine::Table self, std::string name)> tapped, engine::Table self);

  static void Describe(engine::TypeOf<AdventureMapCtrl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  float Step() const;  // the part of its way that the camera goes in this frame
  void Tap(const engine::TapGesture& tap);
  void Pan(const engine::PanGesture& pan);

  float m_CurvePanScale = 1000;  // pixels of a drag for the whole curve
  float m_LerpSpeed = 5;         // parts of the way in a second

  engine::Ref<BezierCurve> curve_;
  float part_ = 0;  // of the curve, where the camera is
  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::PanGesture> pan_;
  std::function<void(engine::Table, std::string)> tapped_;
  engine::Table self_;
};

}  // namespace pelm
