#pragma once

#include <string>

namespace engine {
class Camera;
class SceneObject;
template <class T>
class TypeOf;
}  // namespace engine

namespace pelm {

/// Cameras that draw figures for panels, each into a texture. There is one for each doll, by the instance id of its
/// DollControl, and it looks at nothing but that doll: they stand in a row, far apart and far below everything.
class RTCameraCtrl {
 public:
  static void AddRTCamrea(int doll);
  // These create the camera if there is none.
  static engine::Camera* GetRTCamrea(int doll);
  static engine::SceneObject* GetRTCamreaObj(int doll);
  static void HideRTCameraObj(int doll);
  static void DeleteRTCameraObj(int doll);

  // For those that are made from now on.
  static inline int OneOffset = 10;  // metres from one to the next, and how far it sees
  static inline int CamFov = 45;
  static inline int antiAliasing = 1;  // samples of a pixel
  static inline int texture_depth = 16;
  static std::string rt_texture_format() { return "ARGB32"; }  // the only one on this platform

  static void Describe(engine::TypeOf<RTCameraCtrl>& type);
};

}  // namespace pelm
