#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "actor/doll/doll_control.h"
#include "actor/figure/anim_type.h"
#include "engine/event/event.h"
#include "engine/tween/tween.h"

namespace engine {
class Light;
class RawImage;
}  // namespace engine

namespace pelm {

/// Puts figures on panels: on the canvas itself, or as a picture on an image. Their ids are those of their
/// DollControls.
///
/// Those on the canvas share a light with all of their side; side 2 has one of its own.
class ShowUIModel : public engine::SharedObject {
 public:
  static ShowUIModel& GetInst();
  ~ShowUIModel() override { ClearAllModeDoll(); }

  /// The angles with which side 1 looks to the right, and side 2 to the left.
  static engine::Vector3 LookOf(int side);
  /// The place is that of the figure's feet, from the middle of the parent; y counts downwards. The scale is in
  /// percent: with 100, one metre is half as high as the screen.
  int CreateUIModel(int side, const std::string& model, int scale, float x, float y, engine::SceneObject* parent,
                    engine::Vector3 euler);

  struct Picture {
    int side = 1;
    std::string model;
    bool has_light = false;  // one for all pictures of the side
    int scale = 100;         // in percent
    engine::Vector3 position{0, 0, 0}, euler{0, 0, 0};
    engine::Ref<engine::SceneObject> parent;  // null: before its own camera
    int width = 500, height = 500;
    engine::Ref<engine::RawImage> image;
    bool enable_mask = false;
    std::function<void(engine::SceneObject* doll)> loaded;
  };
  int CreateUIModelRT(const Picture& picture);

  void RemoveModelDoll(int id);
  void ClearAllModeDoll();

  // ---- One of them. An unknown id is ignored.
  void SetPosAndRot(int id, engine::Vector3 position, engine::Quaternion rotation, engine::Vector3 scale);
  void SetRot(int id, float yaw);
  void SetModelActive(int id, bool active);
  void ModelPlayAnimation(int id, AnimType kind);  // and then it stands idle
  void DollControlPlayAnimation(const engine::SceneObject* doll, AnimType kind);
  float GetModelAnimationLength(int id, AnimType kind) const;  // -1 if there is none

  // ---- These mean the first one, whatever the id.
  engine::SceneObject* GetModelObj(int id) const;
  engine::SceneObject* GetTextureRTObj(int id) const;
  void IsSetCustomCtrlModel(int id, bool custom);  // all

  // ---- Lights: 1 and 2 for figures on the canvas, 100 and the side for pictures.
  void SetLightOn(int key, bool on);
  void ModifyLight(int key, float intensity, float bounceIntensity);
  void ModifyLightRotation(int key, engine::Vector3 euler);

  float ModelScaleSize = 4;  // for scripts

  static void Describe(engine::TypeOf<ShowUIModel>& type);

 private:
  struct Shown {
    int id;
    engine::Ref<DollControl> doll;
    bool is_known = true;     // GetModelObj and GetTextureRTObj may return it
    engine::Tween rest = {};  // until it stands idle again
  };
  struct UIModelLight {
    engine::Ref<engine::Light> light;
    std::vector<int> models;  // that use it
  };

  DollControl* Find(int id) const;
  const Shown* First() const;
  void FitToScreen();
  void AddUILight(int side, int model);
  void AddPictureLight(int side, int model);
  void LeaveLight(int model);
  engine::SceneObject* LightObject(int key) const;

  std::vector<Shown> shown_;  // in the order in which they became known
  std::map<int, UIModelLight> lights_;
  float canvas_scale_ = 0;  // the one that figures on the canvas were made for
  engine::Subscription resizing_;
};

}  // namespace pelm
