/*
 * Keeps one camera for each doll id under a common root, which is made with the first camera and
 * survives scene changes. The getters go through AddRTCamrea and so create what they don't find,
 * while hiding and deleting leave an unknown id alone. All of them share the RTCameras from
 * OfVisit, whose destructor destroys the root.
 */
#include "actor/doll/rt_camera_ctrl.h"

#include <map>

#include "config/visit.h"
#include "engine/object/layers.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"

namespace pelm {

using engine::Camera;
using engine::SceneObject;

struct RTCameras {
  ~RTCameras() {
    if (root) root->Destroy();
  }
  engine::Ref<SceneObject> root;
  std::map<int, engine::Ref<Camera>> by_doll;
  int latest = 0;  // its place in the row
};

static RTCameras& Cameras() { return OfVisit<RTCameras>(); }

static Camera& Build(SceneObject& root, int place) {
  SceneObject& object = root.AddChild("RTCamera");
  // Places count from 1, so with an offset of 10 the first camera stands at x = 10 and the second
  // at x = 20, both at y = -200.
  object.SetLocalPosition({place * RTCameraCtrl::OneOffset, -200, 0});
  auto& camera = object.Add<Camera>();
  // The mask has a single bit, so the camera draws one layer: number 5 would give 32. If the name
  // isn't found, it is layer 0.
  camera.culling_mask = 1u << engine::The<engine::Layers>().Find("UIRT").value_or(0);
  camera.clear = Camera::Clear::Color;
  camera.background = {0, 0, 0, 0};
  camera.far_plane = static_cast<float>(RTCameraCtrl::OneOffset);
  camera.hdr = camera.smooth_edges = camera.occlusion_culling = false;
  camera.field_of_view = static_cast<float>(RTCameraCtrl::CamFov);
  camera.target = std::make_shared<engine::RenderTexture>(1, 1);  // until it gets its own, or it would fill the screen
  return camera;
}

void RTCameraCtrl::AddRTCamrea(int doll) {
  RTCameras& cameras = Cameras();
  // An existing camera is left as it is, so one that HideRTCameraObj has switched off stays off.
  if (cameras.by_doll.contains(doll)) return;
  if (!cameras.root) {
    cameras.root = engine::The<engine::Scenes>().Active().Create("RTCameraRoot");
    cameras.root->SurviveSceneChanges();
  }
  cameras.by_doll[doll] = Build(*cameras.root, ++cameras.latest);
}

Camera* RTCameraCtrl::GetRTCamrea(int doll) {
  AddRTCamrea(doll);
  return Cameras().by_doll[doll].Get();
}

SceneObject* RTCameraCtrl::GetRTCamreaObj(int doll) {
  Camera* camera = GetRTCamrea(doll);
  return camera ? &camera->object() : nullptr;
}

void RTCameraCtrl::HideRTCameraObj(int doll) {
  // Looks with find, because the index operator would add an empty entry for an unknown id, and
  // AddRTCamrea would then take the camera as made.
  const auto camera = Cameras().by_doll.find(doll);
  if (camera != Cameras().by_doll.end() && camera->second) camera->second->object().SetActive(false);
}

void RTCameraCtrl::DeleteRTCameraObj(int doll) {
  RTCameras& cameras = Cameras();
  const auto gone = cameras.by_doll.extract(doll);
  if (gone && gone.mapped()) gone.mapped()->object().Destroy();
  // Places start over only when the row is empty. With places 1 and 2 taken and the first deleted,
  // the next camera gets 3; counting the entries instead would give 2 again and put two cameras on
  // one spot.
  if (cameras.by_doll.empty()) cameras.latest = 0;
}

// Scripts may set rt_texture_format, but the setter ignores the value.
void RTCameraCtrl::Describe(engine::TypeOf<RTCameraCtrl>& type) {
  type.ForScripts()
      .Static<&AddRTCamrea>()
      .Static<&GetRTCamrea>()
      .Static<&GetRTCamreaObj>()
      .Static<&HideRTCameraObj>()
      .Static<&DeleteRTCameraObj>()
      .StaticField<&OneOffset>()
      .StaticField<&CamFov>()
      .StaticField<&antiAliasing>()
      .StaticField<&texture_depth>()
      .StaticProperty("rt_texture_format", &rt_texture_format, [](std::string /*format*/) {});
}

}  // namespace pelm
