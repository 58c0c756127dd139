/*
 * Creates dolls for panels, keeps them in one list and looks them up there by id for every later
 * call. Figures on the canvas are sized by the interface camera and resized with the screen;
 * pictures join the list at once but count as known only when they have loaded. Each light keeps
 * the ids of the figures that use it and goes when the last of them is removed. RemoveModelDoll
 * undoes both the list entry and the use of the light, so a doll should not be released past it.
 */
#include "actor/panel/show_ui_model.h"

#include "actor/doll/rt_camera_ctrl.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "actor/panel/place_on_panel.h"
#include "config/visit.h"
#include "engine/object/layers.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/screen.h"
#include "engine/ui/graphics/raw_image.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::Vector3;

// Keeps the lights of pictures apart from keys 1 and 2 of the canvas: pictures of side 1 use 101.
static constexpr int kPictureLights = 100;  // the key of side 0

ShowUIModel& ShowUIModel::GetInst() { return OfVisit<ShowUIModel>(); }

// ---- Figures on the canvas.

Vector3 ShowUIModel::LookOf(int side) { return {0, side == 1 ? 133.0f : side == 2 ? -133.0f : 0.0f, 0}; }

/// How large one metre is on the canvas, so that a figure fills the same part of every screen.
static float CanvasScale(int percent) {
  UIManager::GetInst();
  const float width = UIManager::ScreenWidthScale(), height = UIManager::ScreenHeightScale();
  // On a screen scaled more in height than in width, figures shrink by that ratio. With a width of
  // 1 and a height of 1.25 the base is 125, so 100 percent gives 0.8 of the camera's half height.
  // The check of the width avoids a division by zero.
  const float base = height > width && width > 0 ? height * 100 / width : 100;
  const engine::Camera* camera = UIManager::UICamera();
  return (camera ? camera->half_height : 1) * percent / base;
}

/// By the ratio, for scripts set sizes too.
void ShowUIModel::FitToScreen() {
  // The new scale is stored and the old one returned in one step. Going from 2 to 3 makes each
  // doll 1.5 times as large, whatever size it had.
  const float before = std::exchange(canvas_scale_, CanvasScale(100));
  for (const Shown& shown : shown_) {
    // Pictures don't depend on the size of the canvas. Without an earlier scale there is no ratio
    // to apply.
    if (!shown.doll || shown.doll->DollType != DollTypeEnum::UIShow || before <= 0) continue;
    SceneObject& doll = shown.doll->object();
    doll.SetLocalScale(doll.LocalScale() * (canvas_scale_ / before));
  }
}

int ShowUIModel::CreateUIModel(int side, const std::string& model, int scale, float x, float y, SceneObject* parent,
                               Vector3 euler) {
  // Includes the percentage asked for, while canvas_scale_ holds the value for 100 percent, which
  // is what FitToScreen compares.
  const float size = CanvasScale(scale);
  canvas_scale_ = CanvasScale(100);
  resizing_ = engine::The<engine::Screen>().on_resized.Subscribe([this] { FitToScreen(); });
  // Light 2 shines on the layer UI2 only, so figures of side 2 have to move there to be lit by it.
  // This waits until the doll has loaded.
  const auto loaded = [side](DollControl& doll) {
    if (side == 2) doll.SetLayerID("UI2");
  };
  DollControl& doll = DollControl::CreateDollAsync({.model = model,
                                                    .scale = static_cast<int>(size * 100),
                                                    .name = model + "_" + std::to_string(side) + "_uidoll",
                                                    .parent = parent,
                                                    .euler = euler,
                                                    .type = DollTypeEnum::UIShow,
                                                    .is_on_panel = true},
                                                   loaded);
  // The doll's own object takes the size as a factor, while the request above has it in percent:
  // 0.5 here is 50 there.
  doll.object().SetLocalScale(Vector3(size));
  PlaceOnPanel(doll.object(), {x, -y, 0});
  // The id is valid for the caller from now on, even if the model is still loading. The same id is
  // noted at the light, where LeaveLight looks for it.
  shown_.push_back({doll.InstanceId(), doll});
  AddUILight(side, doll.InstanceId());
  return doll.InstanceId();
}

// ---- Pictures of figures.

int ShowUIModel::CreateUIModelRT(const Picture& picture) {
  // Captures the side and the callback by value, since the picture passed in may be gone when the
  // doll has loaded.
  const auto loaded = [this, side = picture.side, tell = picture.loaded](DollControl& doll) {
    // The entry made below is replaced by a new one at the end, with is_known set. So pictures
    // stand in the order in which they loaded, not in which they were asked for, and First relies
    // on that.
    std::erase_if(shown_, [&](const Shown& shown) { return shown.doll == &doll; });
    shown_.push_back({doll.InstanceId(), doll});
    if (!tell) return;
    tell(&doll.object());
    if (side != 1) doll.SetLayerID("UI2");
  };
  const int key = kPictureLights + picture.side;
  DollControl& doll = DollControl::CreateDollAsync({.model = picture.model,
                                                    .scale = picture.scale,
                                                    .name = picture.model + "_" + std::to_string(key) + "_uidoll_rt",
                                                    .parent = picture.parent,
                                                    .position = picture.position,
                                                    .euler = picture.euler,
                                                    .type = DollTypeEnum::UIShowRt,
                                                    .picture_width = picture.width,
                                                    .picture_height = picture.height},
                                                   loaded);
  const int id = doll.InstanceId();
  // Not known yet: Find already returns it, so it can be moved or removed by its id, but First
  // passes over it.
  shown_.push_back({id, doll, false});
  doll.SetImageRT(picture.image, picture.enable_mask);
  if (picture.has_light) AddPictureLight(picture.side, id);
  return id;
}

// ---- All of them.

DollControl* ShowUIModel::Find(int id) const {
  // Null both for an unknown id and for an entry whose doll is gone; the callers treat the two
  // alike.
  const auto shown = std::ranges::find(shown_, id, &Shown::id);
  return shown == shown_.end() ? nullptr : shown->doll.Get();
}

void ShowUIModel::RemoveModelDoll(int id) {
  LeaveLight(id);
  // Has to be fetched before the entry is erased, for Find would no longer return it. The release
  // comes last, when neither the list nor a light mentions the id any more.
  const engine::Ref doll = Find(id);
  std::erase_if(shown_, [&](const Shown& shown) { return shown.id == id; });
  if (doll) doll->Release();
}

void ShowUIModel::ClearAllModeDoll() {
  // Both lists are emptied before anything in them is released, so the loops run over copies that
  // nothing else can change. The lights go as a whole, without LeaveLight for each figure.
  for (const Shown& shown : std::exchange(shown_, {})) {
    if (shown.doll) shown.doll->Release();
  }
  for (const auto& [key, light] : std::exchange(lights_, {})) {
    if (light.light) light.light->object().Destroy();
  }
}

void ShowUIModel::SetPosAndRot(int id, Vector3 position, engine::Quaternion rotation, Vector3 scale) {
  if (DollControl* doll = Find(id)) doll->SetPosRotScale(position, rotation, scale);
}

void ShowUIModel::SetRot(int id, float yaw) {
  if (DollControl* doll = Find(id)) doll->SetRot({0, yaw, 0});
}

void ShowUIModel::SetModelActive(int id, bool active) {
  if (DollControl* doll = Find(id)) doll->SetModelActive(active);
}

void ShowUIModel::ModelPlayAnimation(int id, AnimType kind) {
  // Returns false if the figure is gone or has no actor, and then nothing is scheduled. It takes
  // the id rather than a pointer because it is used again later, when the figure may have been
  // removed.
  const auto play = [this, id](AnimType what) {
    const DollControl* doll = Find(id);
    OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
    if (!actor) return false;
    // STUN has the clip of IDLE, but takes the place of movements that would go on by themselves.
    if (what == AnimType::IDLE) actor->PlayAnim(AnimType::STUN);
    actor->PlayAnim(what);
    return true;
  };
  if (!play(kind)) return;
  // The entry exists, for play has just found a doll under this id.
  engine::Tween& rest = std::ranges::find(shown_, id, &Shown::id)->rest;
  // Otherwise the end of the previous animation would cut this one short.
  rest.Stop();
  // This kind is not followed by IDLE: it stays until another animation is asked for.
  if (kind == AnimType::SPE_IDLE) return;
  // An animation of 1.5 seconds is followed by IDLE after 1.5 seconds. That call goes to play
  // directly and so schedules nothing further.
  rest = CallLater(*this, GetModelAnimationLength(id, kind), [play] { play(AnimType::IDLE); });
}

void ShowUIModel::DollControlPlayAnimation(const SceneObject* doll, AnimType kind) {
  // For callers that have the object but not the id. Null, or an object without a DollControl, is
  // ignored.
  if (const auto* control = doll ? doll->Get<DollControl>() : nullptr) ModelPlayAnimation(control->InstanceId(), kind);
}

float ShowUIModel::GetModelAnimationLength(int id, AnimType kind) const {
  const DollControl* doll = Find(id);
  OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
  return actor ? actor->Anim().GetAnimLength(kind) : -1;
}

const ShowUIModel::Shown* ShowUIModel::First() const {
  // Passes over pictures that are still loading and entries whose doll is gone. Figures on the
  // canvas count from the moment they are created.
  const auto first = std::ranges::find_if(shown_, [](const Shown& shown) { return shown.is_known && shown.doll; });
  return first == shown_.end() ? nullptr : &*first;
}

SceneObject* ShowUIModel::GetModelObj(int /*id*/) const { return First() ? First()->doll->ModelObj() : nullptr; }

SceneObject* ShowUIModel::GetTextureRTObj(int /*id*/) const {
  return First() ? First()->doll->TextureRTObj() : nullptr;
}

void ShowUIModel::IsSetCustomCtrlModel(int /*id*/, bool custom) {
  for (const Shown& shown : shown_) {
    if (shown.doll) shown.doll->SetCustomCtrlModel(custom, true);
  }
}

// ---- Lights.

static engine::Light& MakeLight(SceneObject& parent, const std::string& name, const char* layer) {
  auto& light = parent.AddChild(name).Add<engine::Light>();
  // One bit for one layer: UIRT, registered as layer 12, gives 1 << 12, or 4096. A name that isn't
  // registered falls back to layer 0.
  light.culling_mask = 1u << engine::The<engine::Layers>().Find(layer).value_or(0);
  return light;
}

void ShowUIModel::AddUILight(int side, int model) {
  SceneObject* canvas = UIManager::UICanvasObj();
  if (!canvas) return;
  // Every side other than 2 shares light 1, side 0 included.
  const int key = side == 2 ? 2 : 1;
  UIModelLight& light = lights_[key];
  // Made for the first figure of the side, and again if the light has gone while its entry
  // remained.
  if (!light.light) {
    light.light = MakeLight(*canvas, "UILight_" + std::to_string(key), key == 1 ? "UI" : "UI2");
    light.light->object().SetLocalEuler({35.432f, -97.789f, 162.126f});
    light.light->bounce_intensity = 0;
  }
  light.models.push_back(model);
  // Scripts may have switched the light off; a new figure switches it on for all that share it.
  SetLightOn(key, true);
}

void ShowUIModel::AddPictureLight(int side, int model) {
  UIModelLight& light = lights_[kPictureLights + side];
  SceneObject* camera = RTCameraCtrl::GetRTCamreaObj(model);
  // The light is placed beside the picture's camera, under the same parent. Without a camera the
  // figure is still counted, and the next picture of the side tries again.
  if (!light.light && camera) light.light = MakeLight(*camera->Parent(), "UIModelRTLight", side == 1 ? "UIRT" : "UI2");
  light.models.push_back(model);
}

/// The last one switches it off.
void ShowUIModel::LeaveLight(int model) {
  for (auto& [key, light] : lights_) {
    // Nothing erased means that the figure doesn't use this light, so it is left alone.
    if (std::erase(light.models, model) == 0) continue;
    if (light.models.empty() && light.light) light.light->object().Destroy();
  }
  // Entries are removed after the loop, because erasing one inside it would invalidate the
  // iterator in use.
  std::erase_if(lights_, [](const auto& entry) { return entry.second.models.empty(); });
}

SceneObject* ShowUIModel::LightObject(int key) const {
  // Searches with find, for the index operator would add an empty entry for each unknown key.
  const auto light = lights_.find(key);
  return light != lights_.end() && light->second.light ? &light->second.light->object() : nullptr;
}

void ShowUIModel::SetLightOn(int key, bool on) {
  if (SceneObject* light = LightObject(key)) light->SetActive(on);
}

void ShowUIModel::ModifyLight(int key, float intensity, float bounceIntensity) {
  const SceneObject* object = LightObject(key);
  if (!object) return;
  // LightObject returns the object of a Light, so the component is there.
  auto& light = *object->Get<engine::Light>();
  light.intensity = intensity;
  light.bounce_intensity = bounceIntensity;
}

void ShowUIModel::ModifyLightRotation(int key, Vector3 euler) {
  if (SceneObject* light = LightObject(key)) light->SetLocalEuler(euler);
}

// ---- Scripts.

void ShowUIModel::Describe(engine::TypeOf<ShowUIModel>& type) {
  using Self = ShowUIModel;
  using Text = const std::string&;
  // Scripts get four forms of CreateUIModel, told apart by their arguments. Those without angles
  // use LookOf: a yaw of 133 for side 1, -133 for side 2 and 0 for others.
  type.ForScripts().Static<&GetInst>().Method(
      "CreateUIModel", [](Self& self, int side, Text model, int scale, float x, float y, SceneObject* parent) {
        return self.CreateUIModel(side, model, scale, x, y, parent, LookOf(side));
      });
  // The number at the end means nothing.
  type.Method("CreateUIModel", [](Self& self, int side, Text model, int scale, float x, float y, SceneObject* parent,
                                  int) { return self.CreateUIModel(side, model, scale, x, y, parent, LookOf(side)); })
      .Method<&Self::CreateUIModel>()
      .Method("CreateUIModel",
              [](Self& self, int side, Text model, int scale, float x, float y, SceneObject* parent, Vector3 euler,
                 int) { return self.CreateUIModel(side, model, scale, x, y, parent, euler); })
      .Method("CreateUIModelRT",
              [](Self& self, int side, Text model, bool has_light, int scale, Vector3 position, Vector3 euler,
                 engine::Ref<SceneObject> parent, int width, int height, engine::Ref<engine::RawImage> image, bool mask,
                 std::function<void(SceneObject*)> loaded) {
                // Filled by position, so this list has to follow the order of the fields in
                // Picture.
                return self.CreateUIModelRT({side, model, has_light, scale, position, euler, parent, width, height,
                                             image, mask, std::move(loaded)});
              });

  // ModifyLightTrans, among these, reads the angles of the other object once; the light doesn't
  // follow it afterwards.
  type.Method<&Self::RemoveModelDoll>()
      .Method<&Self::ClearAllModeDoll>()
      .Method<&Self::SetPosAndRot>()
      .Method<&Self::SetRot>()
      .Method<&Self::SetModelActive>()
      .Method<&Self::ModelPlayAnimation>()
      .Method<&Self::DollControlPlayAnimation>()
      .Method<&Self::GetModelAnimationLength>()
      .Method<&Self::GetModelObj>()
      .Method<&Self::GetTextureRTObj>()
      .Method<&Self::IsSetCustomCtrlModel>()
      .Method<&Self::SetLightOn>()
      .Method<&Self::ModifyLight>()
      .Method("ModifyLightTrans",
              [](Self& self, int key, const SceneObject& like) { self.ModifyLightRotation(key, like.LocalEuler()); })
      .Method<&Self::ModifyLightRotation>()
      .Field<&Self::ModelScaleSize>();
}

}  // namespace pelm
