#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Camera;
class Image;
class RenderTexture;
class Sprite;
class Texture;
class Type;
}  // namespace engine

namespace pelm {

/// What scripts do with the parts of a panel. Where they give an object that isn't there, nothing happens.
class UITools : public engine::Behaviour {
 public:
  // ---- Numbered pictures; see UIManager. They arrive some frames later, and only the one that was asked for last is
  // shown.
  static void SetImageSpriteWithCallback(engine::Image* image, int type, int id, std::function<void()> callback);
  static void SetImageSprite(engine::Image* image, int type, int id);
  /// The object's own image, or that of a child.
  static void SetImageSpriteGo(engine::SceneObject* object, int type, int id, const std::string& path = {});
  static void LoadSpriteAsync(int type, int id, std::function<void(std::shared_ptr<engine::Sprite>)> callback,
                              bool unloadMode = true);
  enum class ButtonSpriteState { Highlighted, Pressed, Disabled };
  static void SetButtonSpriteState(engine::SceneObject* button, int type, int id, ButtonSpriteState state);

  // ---- Pictures that are there already.
  static bool SetImageSprite(engine::Image* image, std::shared_ptr<engine::Sprite> sprite);

  // ---- Grey.
  static void SetButtonGray(engine::SceneObject* button, bool gray);  // by its disabled sprite
  static bool SetGrayImageType(engine::Image* image, bool gray);      // whether it is grey now
  static void SetGrayImageGo(engine::SceneObject* object, bool gray, const std::string& path = {});

  // ---- Parts of an object; without one, anything active that has that name or path.
  static engine::SceneObject* GetObjByFindChild(engine::SceneObject* parent, const std::string& path);
  static engine::SceneObject* GetObjByFindChild(engine::SceneObject* parent, const std::string& path, bool active);
  static engine::Component* GetComponentByFindChild(engine::SceneObject* parent, const std::string& path,
                                                    const std::string& type);
  static engine::Component* GetComponentInChildren(engine::SceneObject* object, const engine::Type& type);
  static void SetImagesColorInChildren(engine::SceneObject* object, engine::Color color);
  static void SetRectSize(engine::SceneObject* object, float width, float height);

  // ---- The whole interface.
  static void HideAllUI(bool hide);
  static void EnableUIEvent(bool enable);
  static inline bool IsPassedEvent = false;  // while a click is passed on to what lies below

  /// Part of the screen, or of what a camera sees on a screen as large as the part. Also written to ScreenShot.png in
  /// the data folder.
  static std::shared_ptr<engine::Texture> CaptureScreen(engine::Rect part);
  static std::shared_ptr<engine::Texture> CaptureScreen(engine::Camera& camera, engine::Rect part);
  /// Draws what a camera of the screen sees now into a picture, over what that has already.
  static void RenderInto(std::shared_ptr<engine::RenderTexture> picture, engine::Camera& camera);

  /// Tells developers where the report about used pictures is missing. Nobody writes into it.
  static void OutputUsedSprites();

  static void Describe(engine::TypeOf<UITools>& type);
};

}  // namespace pelm
