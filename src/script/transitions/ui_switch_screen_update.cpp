/*
 * Hides a change of screen: the registered cameras are drawn into one picture and then blinded,
 * the picture is shown on a cut screen, an animation takes it away, and a callback runs.
 * DoCaptureAndPlay starts this with the objects that OnStart and the template callbacks have set
 * up, and leaves two waits in steps_ that Update advances; the later one calls End. The masks
 * saved in cameras_ are the only record of what the cameras saw, so End, ClearCamera and
 * ReleaseAll all go through ResetCamera.
 */
#include "script/transitions/ui_switch_screen_update.h"

#include <algorithm>
#include <limits>

#include "config/visit.h"
#include "engine/animation/clip_player.h"
#include "engine/base/clock.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/ui/area.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"
#include "script/ui/ui_tools.h"

namespace pelm {

using engine::Camera;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;

static constexpr const char* kName = "UI_SwitchScreen_Update";
static engine::Ref<UI_SwitchScreen_Update> instance;
struct SwitchTemplates {
  std::string cut_screen = "Cut_Screen", door = "Door_201";
};

UI_SwitchScreen_Update& UI_SwitchScreen_Update::Instance() {
  if (instance) return *instance;
  SceneObject* object = The<engine::Scenes>().FindObject(kName);
  if (!object) {
    // Makes sure the root exists, since UICamera only reads it and is null before.
    UIManager::GetInst();
    const Camera* camera = UIManager::UICamera();
    SceneObject* parent = camera ? camera->object().Parent() : nullptr;
    object = parent ? &parent->AddChild(kName) : &The<engine::Scenes>().Active().Create(kName);
    object->layer = kUILayer;
    object->SetLocalPosition({0, 0, 60});
  }
  instance = object->GetOrAdd<UI_SwitchScreen_Update>();
  return *instance;
}

// ---- What it is made of.

static Vector2 CanvasSize() {
  const SceneObject* canvas = UIManager::UICanvasObj();
  const engine::Area* area = canvas ? canvas->Get<engine::Area>() : nullptr;
  return area ? area->Size() : Vector2(UIManager::ManualWidth, UIManager::ManualHeight);
}

void UI_SwitchScreen_Update::OnStart() {
  const Vector2 screen = The<engine::Screen>().Size();
  aspect_ = screen.x / screen.y;
  AddShowCamera();
  AddBlackBackground();
  door_template_.emplace(OfVisit<SwitchTemplates>().door, [this](const SceneObject* prefab) {
    if (prefab) door_ = AddHidden(*prefab, {1, 0, 0}, Vector3(1.1f));
  });
  cut_screen_template_.emplace(OfVisit<SwitchTemplates>().cut_screen, [this](const SceneObject* prefab) {
    // A canvas of 1334 by 750 gives a scale of 13.35 by 7.51, which is one unit more than the
    // canvas each way.
    const Vector2 size = (CanvasSize() + 1.0f) / 100.0f;  // the template is 100 units wide and high
    if (prefab) cut_screen_ = AddHidden(*prefab, engine::kZero, {size, 1});
  });
}

void UI_SwitchScreen_Update::AddShowCamera() {
  show_camera_ = object().GetOrAdd<Camera>();
  show_camera_->SetEnabled(false);
  show_camera_->orthographic = true;
  show_camera_->near_plane = -1;
  show_camera_->far_plane = 50;
  show_camera_->depth = std::numeric_limits<float>::max();  // over everything else
  show_camera_->culling_mask = 1u << kUILayer;
  show_camera_->clear = Camera::Clear::Depth;
}

void UI_SwitchScreen_Update::AddBlackBackground() {
  SceneObject& background = object().AddChild("BlackBG");
  background.layer = kUILayer;
  background.SetLocalPosition({0, 0, 100});
  background.SetLocalScale({CanvasSize() * 2.0f, 1});
  auto& renderer = background.Add<engine::MeshRenderer>();
  renderer.mesh = engine::Mesh::Quad();
  const auto black = std::make_shared<engine::Material>("UI/Color");
  black->values.Edit().colors["_Color"] = {0, 0, 0, 1};
  renderer.SetSharedMaterial(black);
  background.SetActive(false);
  black_background_ = background;
}

SceneObject& UI_SwitchScreen_Update::AddHidden(const SceneObject& prefab, Vector3 position, Vector3 scale) {
  auto copy = engine::CopyOf(prefab);
  // Inactive before it is placed, so the copy doesn't show until a switch activates it.
  copy->SetActive(false);
  copy->SetLocalPosition(position);
  copy->SetLocalScale(scale);
  // The show camera draws this layer alone, so children on other layers would be missing.
  copy->SetLayerOfAll(kUILayer);
  return SceneObject::Place(std::move(copy), &object());
}

void UI_SwitchScreen_Update::SetPrefabName(std::string cutScreen, std::string door) {
  OfVisit<SwitchTemplates>() = {std::move(cutScreen), std::move(door)};
}

void UI_SwitchScreen_Update::ReleaseAll() {
  if (!instance) return;
  instance->ResetCamera();
  instance->door_template_.reset();
  instance->cut_screen_template_.reset();
  // The static is emptied first, so that SetBlackBGShow finds no instance while the object is
  // destroyed.
  std::exchange(instance, nullptr)->object().DestroyNow();
}

// ---- The cameras.

void UI_SwitchScreen_Update::AddCamera(Camera& camera) {
  // A second entry would render the camera once more after its mask had already been set to 0.
  const auto is_same = [&](const Watched& watched) { return watched.camera == &camera; };
  if (std::ranges::none_of(cameras_, is_same)) cameras_.push_back({camera, {}});
}

void UI_SwitchScreen_Update::ClearCamera() {
  ResetCamera();  // nobody else knows what they saw
  cameras_.clear();
}

void UI_SwitchScreen_Update::ResetCamera() {
  for (Watched& watched : cameras_) {
    // Zero means that nothing is saved. After a mask of 32 has been given back the field is 0
    // again, so a second call leaves the camera alone.
    const uint32_t mask = std::exchange(watched.saved_mask, 0);
    if (mask && watched.camera) watched.camera->culling_mask = mask;
  }
}

void UI_SwitchScreen_Update::SetSwitchScreenParam(int depthBits, int captureHeight) {
  depth_bits_ = depthBits;
  capture_height_ = captureHeight;
}

/// Takes the picture and puts it on the cut screen.
void UI_SwitchScreen_Update::Capture() {
  auto* surface = cut_screen_->GetBelow<engine::SkinnedMeshRenderer>(true);
  if (!surface) return;
  // Rounded down: an aspect of 16:9 at a height of 320 gives 568.
  const int width = static_cast<int>(aspect_ * capture_height_);
  const auto picture = std::make_shared<engine::RenderTexture>(width, capture_height_, depth_bits_);
  // Backwards, because all draw into one picture: the camera added last is drawn first and ends up
  // lowest.
  for (auto watched = cameras_.rbegin(); watched != cameras_.rend(); ++watched) {
    if (!watched->camera) continue;
    UITools::RenderInto(picture, *watched->camera);
    // Only after rendering, which still needs the mask.
    watched->saved_mask = std::exchange(watched->camera->culling_mask, 0);
  }
  if (const auto material = surface->OwnMaterial()) material->values.Edit().textures["_MainTex"] = picture;
}

// ---- A switch.

void UI_SwitchScreen_Update::DoCaptureAndPlay(float startDelay, float hold, bool isAutoCloseBlackBG,
                                              std::function<void()> action) {
  // Gives the cameras their masks back and calls the earlier action. Otherwise Capture would draw
  // blind cameras and save 0 over their masks.
  if (is_playing_) End();
  auto* animation = cut_screen_ ? cut_screen_->GetBelow<engine::ClipPlayer>(true) : nullptr;
  if (!animation) return DelayCallLuaFunction(startDelay + hold, std::move(action));  // the change is seen as it is

  if (const Camera* camera = UIManager::UICamera()) show_camera_->half_height = camera->half_height;
  Capture();
  animation->Stop();
  show_camera_->SetEnabled(true);
  SetBlackBGShow(true);
  if (door_) door_->SetActive(true);
  cut_screen_->SetActive(true);

  is_playing_ = true;
  hides_background_ = isAutoCloseBlackBG;
  action_ = std::move(action);
  const engine::ClipState* leaving = animation->Find("Cut_Screen");
  if (startDelay == 0) startDelay = 0.01f;
  // With a start delay of 0, a clip of 1 second and a hold of 0.5, the clip starts at 0.01 and End
  // comes at 1.51. A missing clip counts as 0.
  steps_.Wait(startDelay + (leaving ? leaving->Length() : 0) + hold, [this] { End(); });
  steps_.Wait(startDelay, [animation = engine::Ref(animation)] {
    if (animation) animation->Play();
  });
}

void UI_SwitchScreen_Update::End() {
  is_playing_ = false;
  // Drops the waits of a switch that is cut short, so that they can't start the clip or end the
  // next switch.
  steps_.Clear();
  if (cut_screen_) cut_screen_->SetActive(false);
  if (door_) door_->SetActive(false);
  if (hides_background_) SetBlackBGShow(false);
  show_camera_->SetEnabled(false);
  ResetCamera();
  // Last, when the cameras see again, and moved out first so that the action may start a switch
  // that stores its own.
  if (const auto action = std::exchange(action_, {})) action();
}

void UI_SwitchScreen_Update::DelayCallLuaFunction(float delay, std::function<void()> callback) {
  // Kept apart from steps_, so the end of a switch doesn't cancel these calls.
  if (callback) timers_.Wait(delay, std::move(callback));
}

void UI_SwitchScreen_Update::SetBlackBGShow(bool show) {
  if (instance && instance->black_background_) instance->black_background_->SetActive(show);
}

void UI_SwitchScreen_Update::Update() {
  const float passed = The<engine::Clock>().FrameTime();
  timers_.OnUpdate(passed);
  steps_.OnUpdate(passed);
}

}  // namespace pelm
