/*
 * Gives small static helpers that format times, take texts and paths apart, read and delete files,
 * and find, make and change scene objects. They keep no state of their own and pass much of the
 * work to the engine, LuaManager, LanguageService and UIManager. Those that take a scene object
 * accept null and then do nothing, whereas a negative time of day throws.
 */
#include "script/ui/util.h"
#include "script/host/call_method.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "config/data/version.h"
#include "engine/base/text.h"
#include "engine/data/date_time.h"
#include "engine/data/format.h"
#include "engine/data/text_encoding.h"
#include "engine/device/files.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/physics/physics.h"
#include "script/host/lua_manager.h"
#include "script/ui/ui_manager.h"
#include "text/language_service.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

void Util::ClearMemory() {
  if (LuaManager* scripts = LuaManager::Find()) scripts->LuaGC();  // assets go with their last user
}

// ---- Texts and numbers

int Util::VersionCompare(const std::string& a, const std::string& b, int parts) { return CompareVersions(a, b, parts); }

std::string Util::ConvertSecondToString(int seconds, bool useLanguage) {
  struct Unit {
    int seconds, text;
    const char* letter;
  };
  // From large to small, since find_if takes the first unit that fits and largest[1] must be the
  // next smaller one.
  constexpr std::array<Unit, 4> units = {{{86400, 19, "D"}, {3600, 18, "H"}, {60, 17, "M"}, {1, 16, "S"}}};
  const auto word = [&](const Unit& unit) -> std::string {
    return useLanguage ? LanguageService::Instance().GetFromFile(TextType::INTERFACE, unit.text) : unit.letter;
  };
  const auto largest = std::ranges::find_if(units, [&](const Unit& unit) { return seconds >= unit.seconds; });
  if (largest == units.end()) {  // nothing, or a time that is over
    // Widened before the sign is turned, as the smallest int has no positive counterpart. 0 gives
    // 00:00:00 and -75 gives -00:01:15.
    const int64_t over = -int64_t{seconds};
    return engine::Format("{0}{1:00}:{2:00}:{3:00}", over ? "-" : "", over / 3600, over / 60 % 60, over % 60);
  }
  std::string text = engine::Format("{0:00}{1}", seconds / largest->seconds, word(*largest));
  // Seconds have no smaller unit, so largest[1] would lie past the end.
  if (largest + 1 == units.end()) return text;
  const Unit& next = largest[1];
  // 100000 seconds are 1 day and 13600 over, and 13600 / 3600 is 3, so the text is 01D03H. The
  // last 2800 seconds are cut off, not rounded.
  return text + engine::Format("{0:00}{1}", seconds % largest->seconds / next.seconds, word(next));
}

std::string Util::ConvertSecondToFormatString(const std::string& format, int seconds) {
  if (seconds < 0) throw std::out_of_range("a time of day can't be negative");
  // Whole days drop out: 90061 becomes 3661, which is 01:01:01.
  return engine::Format(format, engine::DateTime() + std::chrono::seconds(seconds % 86400));
}

// Without a "_" rfind gives npos, and npos + 1 wraps to 0, so the whole text comes back.
std::string Util::Uid(const std::string& text) { return text.substr(text.rfind('_') + 1); }

std::string Util::GetFileExtName(const std::string& name) {
  const size_t dot = name.rfind('.');
  return dot == name.npos ? "" : name.substr(dot + 1);
}

bool Util::IsAbsoluteHttpPath(const std::string& path) {
  return path.starts_with("http://") || path.starts_with("https://");
}

std::string Util::EncryptBuff(std::string bytes, int key) {
  // Only the low byte of the key counts, so 321 works like 65.
  for (char& byte : bytes) byte ^= static_cast<char>(key);
  return bytes;
}

// ---- Files

std::string Util::GetFileText(const std::string& path) {
  return engine::DecodeText(engine::Must(engine::ReadFile(path)));
}

void Util::CheckAndDeleteAllFilesInDir(const std::string& folder) {
  for (const std::string& name : engine::FilesIn(folder)) engine::Must(engine::DeleteFile(folder + "/" + name));
}

// ---- Scene objects

SceneObject* Util::FindObjectInChildren(const SceneObject* object, const std::string& name) {
  return object ? object->FindBelow(name) : nullptr;
}

SceneObject* Util::GetOrCreateObjByPath(const std::string& path) {
  auto& scenes = The<engine::Scenes>();
  SceneObject* object = nullptr;
  for (std::string_view part : engine::Split(path, '/')) {
    const std::string name(part);
    // Only the first part is looked for in the scenes; a later one is looked for from the object
    // before it. With only A there, "A/B/C" makes B under A and C under the new B.
    SceneObject* next = object ? object->Find(name) : scenes.FindObject(name);
    if (!next) next = object ? &object->AddChild(name) : &scenes.Active().Create(name);
    object = next;
  }
  return object;
}

engine::Component* Util::GetOrAddComponent(SceneObject* object, const engine::Type& type) {
  if (!object) return nullptr;
  engine::Component* component = object->Get(type);
  return component ? component : &object->Add(type);
}

std::string Util::GetGameObjectNodePath(const SceneObject* object) { return object ? object->Path() : ""; }

void Util::ClearChild(SceneObject* object) {
  if (!object) return;
  // A copy of the list, so that destroying a child can't upset the walk, which goes from the last
  // child to the first.
  const std::vector<SceneObject*> children = object->Children();
  std::for_each(children.rbegin(), children.rend(), [](SceneObject* child) { child->Destroy(); });
}

void Util::SetLayer(SceneObject* object, int layer) {
  if (object) object->SetLayerOfAll(layer);
}

void Util::SetAllSubNodeComponentsState(SceneObject* object, bool enabled, const engine::Type& type) {
  if (!object) return;
  for (engine::Component* component : object->AllBelow<engine::Component>()) {
    if (component->GetType().Is(type)) component->SetEnabled(enabled);
  }
}

bool Util::TouchObjectbyName(float x, float y, const std::string& name) {
  const engine::Camera* camera = engine::Camera::Main();
  if (!camera) return false;
  const auto hit = The<engine::Physics>().Raycast(camera->ScreenRay({x, y}));
  // Only the object that the ray hit counts: one of another name in front makes this false.
  return hit && hit->object->name == name;
}

engine::Camera* Util::GetUICamera() {
  // Called for its effect alone, before the static UICamera is read.
  UIManager::GetInst();
  return UIManager::UICamera();
}

}  // namespace pelm
