#pragma once

#include <string>

#include "config/client/app_const.h"
#include "engine/type/object.h"
#include "engine/type/value.h"

namespace engine {
class Camera;
class Component;
class SceneObject;
class Type;
}  // namespace engine

namespace pelm {

/// The table `Util` of the scripts: small things of all kinds.
class Util : public engine::SharedObject {
 public:
  static std::string DataPath() { return AppConst::DataPath(); }  // the folder that the client writes to; ends with "/"

  static void ClearMemory();  // lets go of everything that nobody uses

  // ---- Texts and numbers
  static int VersionCompare(const std::string& a, const std::string& b, int parts);  // see CompareVersions
  /// Its two largest units: 01D05H. The words come from the string table, or are D, H, M and S.
  static std::string ConvertSecondToString(int seconds, bool useLanguage);
  /// As a time of day: "{0:HH:mm:ss}".
  static std::string ConvertSecondToFormatString(const std::string& format, int seconds);
  static std::string Uid(const std::string& text);             // what follows the last "_", or all
  static std::string GetFileExtName(const std::string& name);  // what follows the last "."
  static bool IsAbsoluteHttpPath(const std::string& path);
  static std::string EncryptBuff(std::string bytes, int key);  // the same key brings them back

  // ---- Files
  static std::string GetFileText(const std::string& path);             // as UTF-8; throws if there is no such file
  static void CheckAndDeleteAllFilesInDir(const std::string& folder);  // leaves the folders in it

  // ---- Scene objects. Without one these do nothing, and return null.
  static engine::SceneObject* FindObjectInChildren(const engine::SceneObject* object, const std::string& name);
  /// The object of that path "A/B/C". What is missing of it is made.
  static engine::SceneObject* GetOrCreateObjByPath(const std::string& path);
  static engine::Component* GetOrAddComponent(engine::SceneObject* object, const engine::Type& type);
  static std::string GetGameObjectNodePath(const engine::SceneObject* object);
  static void ClearChild(engine::SceneObject* object);           // destroys all its children
  static void SetLayer(engine::SceneObject* object, int layer);  // its own, and that of everything below
  static void SetAllSubNodeComponentsState(engine::SceneObject* object, bool enabled, const engine::Type& type);
  static bool TouchObjectbyName(float x, float y, const std::string& name);  // whether it is first under that pixel
  static engine::Camera* GetUICamera();

  static void Describe(engine::TypeOf<Util>& type);
};

}  // namespace pelm
