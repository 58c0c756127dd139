#pragma once

#include <functional>
#include <memory>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class PanGesture;
}

namespace pelm {

/// Lets the main camera glide to a place, and tells of pans on the screen.
class LerpMoveCamera : public engine::Behaviour {
 public:
  void MoveTo(engine::Vector3 position, engine::Quaternion rotation);
  void MoveTo(const engine::SceneObject* place);     // to where that stands; does nothing for null
  void SetTarget(const engine::SceneObject* place);  // at once
  void StopMove() { is_moving_ = false; }            // OnMoveFinished isn't called

  std::function<void()> OnMoveFinished;
  std::function<void(engine::Vector3 way)> OnPanFinished;  // in pixels; z is 0

  /// Whether the CameraModule moves the camera at all.
  static void SetEnableCameraModule(bool enable);

  static void Describe(engine::TypeOf<LerpMoveCamera>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { pan_ = nullptr; }
  void LateUpdate() override;

  float m_fSpeed = 0.01f;           // the part of the way that it goes in a frame, at first
  float m_fFinishEpsilon = 0.005f;  // it is there when it is so near on every axis
  float m_fSpeedUpEpsilon = 0.1f;   // from so near on it goes faster

  std::shared_ptr<engine::PanGesture> pan_;
  bool is_moving_ = false;
  engine::Vector3 position_{0, 0, 0};
  engine::Quaternion rotation_ = engine::kNoRotation;
  float part_ = 0;
};

}  // namespace pelm
