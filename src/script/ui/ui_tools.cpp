/*
 * Helpers with which scripts change panels: they turn pictures grey, find children and components,
 * switch the interface off and take screenshots. A missing object or component makes them return
 * early, some with a line in the log. Both forms of CaptureScreen end in the local Capture, which
 * cuts out the part and writes the file; the one for a camera first draws through RenderInto, as
 * the screen switch does. Describe binds the functions to the names that scripts call.
 */
#include "script/ui/ui_tools.h"

#include <filesystem>

#include "assets/resource_manager.h"
#include "config/package/package_texture_loader.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/draw/painter.h"
#include "engine/input/event_system.h"
#include "engine/input/pointers.h"
#include "engine/material/image_file.h"
#include "engine/material/material.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "script/behaviour/ui_button_helper.h"
#include "script/ui/ui_manager.h"
#include "script/ui/util.h"

namespace pelm {

using engine::Image;
using engine::SceneObject;
using engine::Sprite;
using engine::The;

// ---- Grey.

void UITools::SetButtonGray(SceneObject* object, bool gray) {
  Image* image = object ? object->Get<Image>() : nullptr;
  const engine::Button* button = object ? object->Get<engine::Button>() : nullptr;
  if (!image || !button) return;
  // The helper remembers both sprites from the first call on. Later the image may already show the
  // grey one, so its current sprite can't be taken for the normal one.
  auto* looks = object->Get<UIButtonHelper>();
  if (!looks) {
    // Both are checked before the helper is added. After a failed call the object is unchanged,
    // and a later call can succeed once the sprites are set.
    const auto normal = image->GetSprite(), disabled = button->GetSprites().disabled;
    if (!normal) return The<engine::Log>().Error("Please Set Source Image for " + object->name);
    if (!disabled) return The<engine::Log>().Error("Please Set Disabled Sprite for " + object->name);
    looks = &object->Add<UIButtonHelper>();
    looks->normal = normal;
    looks->gray = disabled;
  }
  image->SetSprite(gray ? looks->gray : looks->normal);
}

bool UITools::SetGrayImageType(Image* image, bool gray) {
  static std::shared_ptr<engine::Material> material;
  if (!image) return false;
  // Loaded when something first turns grey, then shared by all images. If loading fails the
  // pointer stays null, and the next request for grey tries again.
  if (gray && !material) material = ResourceManager::LoadFromLocalRes<engine::Material>("Material/DefaultGray");
  // Turning grey without a loaded material leaves the image as it is. Turning back always works,
  // but it sets null, so a material of the image's own doesn't come back.
  if (!gray || material) image->material = gray ? material : nullptr;
  return gray && material;
}

void UITools::SetGrayImageGo(SceneObject* object, bool gray, const std::string& path) {
  if (!object) return The<engine::Log>().Error("Go为空");
  // An empty path means the object itself. A path that leads nowhere is ignored without a message,
  // unlike a missing object.
  const SceneObject* child = path.empty() ? object : object->Find(path);
  if (child) SetGrayImageType(child->Get<Image>(), gray);
}

// ---- Parts of an object.

SceneObject* UITools::GetObjByFindChild(SceneObject* parent, const std::string& path) {
  // With no parent the path is looked up in the scenes instead of below an object.
  return parent ? parent->Find(path) : The<engine::Scenes>().FindObject(path);
}

SceneObject* UITools::GetObjByFindChild(SceneObject* parent, const std::string& path, bool active) {
  SceneObject* found = GetObjByFindChild(parent, path);
  if (found) found->SetActive(active);
  return found;
}

engine::Component* UITools::GetComponentByFindChild(SceneObject* parent, const std::string& path,
                                                    const std::string& type) {
  const SceneObject* found = GetObjByFindChild(parent, path);
  // Null for a class name that isn't registered; the result is then null even if the child exists.
  const engine::Type* wanted = engine::Type::Find(type);
  return found && wanted ? found->Get(*wanted) : nullptr;
}

engine::Component* UITools::GetComponentInChildren(SceneObject* object, const engine::Type& type) {
  if (!object) return nullptr;
  for (engine::Component* component : object->AllBelow<engine::Component>()) {
    // The first match in the order of AllBelow wins, so further components of this type are
    // ignored.
    if (type.IsInstance(*component)) return component;
  }
  return nullptr;
}

void UITools::SetImagesColorInChildren(SceneObject* object, engine::Color color) {
  if (!object) return;
  for (Image* image : object->AllBelow<Image>()) image->SetColor(color);
}

void UITools::SetRectSize(SceneObject* object, float width, float height) {
  if (auto* area = object ? object->Get<engine::Area>() : nullptr) area->SetSize({width, height});
}

// ---- The whole interface.

void UITools::HideAllUI(bool hide) {
  engine::Camera* camera = Util::GetUICamera();
  if (!camera) return;
  camera->SetEnabled(!hide);
  // Input goes off along with the picture, or hidden buttons could still be clicked. Without a
  // camera neither is touched.
  EnableUIEvent(!hide);
}

void UITools::EnableUIEvent(bool enable) {
  // Null if the scene brought its own event system; that one is left as it is.
  if (engine::EventSystem* events = UIManager::UIEventSystem()) events->SetEnabled(enable);
}

static std::shared_ptr<engine::Texture> Capture(const engine::Texture& from, engine::Rect part) {
  const auto picture = from.Cut(part);
  // Makes the picture opaque, whatever alpha the rendering left behind.
  for (engine::Pixel& pixel : picture->Edit()) pixel.a = 255;
  const std::string problem =
      engine::WriteFile(The<engine::Folders>().data + "/ScreenShot.png", engine::WritePng(*picture));
  // A failed write is only logged, and the caller still gets the picture. The file name is fixed,
  // so each capture replaces the file of the one before.
  if (!problem.empty()) The<engine::Log>().Error(problem);
  return picture;
}

std::shared_ptr<engine::Texture> UITools::CaptureScreen(engine::Rect part) {
  return Capture(The<engine::Painter>().PaintScreen(), part);
}

std::shared_ptr<engine::Texture> UITools::CaptureScreen(engine::Camera& camera, engine::Rect part) {
  // Fractions are cut off: a part 100.7 wide gives a target 100 pixels wide.
  const auto target = std::make_shared<engine::RenderTexture>(int(part.width), int(part.height), 0);
  RenderInto(target, camera);
  return Capture(*target, part);
}

void UITools::RenderInto(std::shared_ptr<engine::RenderTexture> picture, engine::Camera& camera) {
  camera.target = std::move(picture);
  camera.Render();
  // Back to the screen. The earlier target isn't remembered, so a camera that was drawing into a
  // texture would lose it here.
  camera.target = nullptr;
}

void UITools::OutputUsedSprites() {
  const std::string report = std::filesystem::current_path() / "usedSprites.html";
  if (!engine::IsFile(report)) The<engine::Log>().Info("OutputUsedSprites " + report + " do not exist!");
}

void UITools::Describe(engine::TypeOf<UITools>& type) {
  // Functions with one form are bound directly. Those with several forms or default arguments go
  // through lambdas, one for each list of arguments that scripts may use; some take a flag and
  // ignore it.
  type.ForScripts()
      .Static<&SetImageSpriteWithCallback>()
      .Static("SetImageSprite", [](Image* image, int kind, int id) { SetImageSprite(image, kind, id); })
      .Static("SetImageSprite", [](Image* image, int kind, int id, bool) { SetImageSprite(image, kind, id); })
      .Static("SetImageSpriteGo",
              [](SceneObject* object, int kind, int id, bool, std::optional<std::string> path) {
                // Scripts may leave the path out; it then becomes empty, which stands for the
                // object's own image.
                SetImageSpriteGo(object, kind, id, path.value_or(""));
              })
      .Static<&LoadSpriteAsync>()
      .Static("LoadSpriteAsync",
              [](int kind, int id, std::function<void(std::shared_ptr<Sprite>)> callback) {
                // Without the last argument, unloadMode keeps its default of true.
                LoadSpriteAsync(kind, id, std::move(callback));
              })
      .Static<&SetButtonSpriteState>()
      .Static<&SetButtonGray>()
      .Static<&SetGrayImageType>()
      .Static("SetGrayImageGo",
              [](SceneObject* object, bool gray, std::optional<std::string> path) {
                // As above, no path means the object itself.
                SetGrayImageGo(object, gray, path.value_or(""));
              })
      .Static("SetImageOverrideSpriteByLocalPath", &PackageTextureLoader::Show)
      .Static("GetObjByFindChild",
              [](SceneObject* parent, std::string path) { return GetObjByFindChild(parent, path); })
      .Static("GetObjByFindChild", [](SceneObject* parent, std::string path,
                                      bool active) { return GetObjByFindChild(parent, path, active); })
      .Static<&GetComponentByFindChild>()
      .Static("GetComponentInChildren",
              [](SceneObject* object, const engine::Type* kind) { return GetComponentInChildren(object, *kind); })
      .Static("SetImagesColorInChildren",
              [](SceneObject* object, float red, float green, float blue, float alpha) {
                // Scripts pass four separate numbers, which are put together into one colour here.
                SetImagesColorInChildren(object, {red, green, blue, alpha});
              })
      .Static<&SetRectSize>()
      .Static<&HideAllUI>()
      .StaticProperty(
          "EnableUIEvent", [] { return The<engine::Pointers>().is_enabled; }, &EnableUIEvent)
      .StaticField<&IsPassedEvent>()
      .Static("CaptureScreen", [](engine::Rect part) { return CaptureScreen(part); })
      .Static("CaptureScreen", [](UITools& /*tools*/, engine::Camera& camera,
                                  engine::Rect part) { return CaptureScreen(camera, part); })  // tools:CaptureScreen(…)
      .Static<&OutputUsedSprites>();
}

}  // namespace pelm
