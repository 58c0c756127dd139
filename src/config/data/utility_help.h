#pragma once

#include <functional>
#include <string>

#include "engine/data/date_time.h"
#include "engine/device/files.h"
#include "engine/math/math.h"
#include "engine/net/http.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// Small things that many need.
class UtilityHelp {
 public:
  // ---- Dates.
  static engine::DateTime GetLocalDTBySec(double secondsSince1970);
  /// "2024-1-5" and "8:30:00". What isn't three numbers leaves an error in the log, and the moment is returned; what no
  /// calendar has throws BadValue.
  static engine::DateTime ConvertDateTime(const std::string& date, const std::string& time);
  /// The same day at another time.
  static engine::DateTime ConvertDateTime(engine::DateTime date, const std::string& time);

  // ---- Times, in seconds.
  static int GetPeriodSeconds(const std::string& text);  // of "2d", "3H", "5m" or "45"; "--" is 0
  static std::string GetDetailTimeSringWithDHMS_colon(int seconds, bool hasUnits);  // 01:02:05, or 01h02m05s
  static std::string GetDetailTimeSringWithDHMS(int seconds);                       // 1h2m5s, 0m5s
  static std::string GetDetailTimeSringWithChineseDHMS(int seconds);                // 1h, 2m5s
  /// The two largest units: 1d1h, 1h2m, or 1:1, 1:2.
  static std::string GetDetailTimeSringWithHMS(int seconds, bool hasUnits = true);

  // ---- Numbers and colours.
  static float GetPercent(float current, float total);          // 0 to 1
  static engine::Color RGBColor(int red, int green, int blue);  // 0 to 255
  static std::string RGB16Str(int red, int green, int blue);    // without leading zeros: FF0F

  /// As much of a text as surely fits into so many bytes: three count for each character, and six for an emoji.
  static std::string GetStringByteLenWithMaxLen(const std::string& text, int bytes);

  static std::string GetMd5Hash(const std::string& text);

  // ---- Files. What can't be read throws std::runtime_error.
  static std::string ReadAllBytes(const std::string& path);  // of a text, in UTF-8 whatever the file has
  static std::string ReadAllBytes2(const std::string& path) { return engine::Must(engine::ReadFile(path)); }
  static bool CheckFileExists(const std::string& path) { return engine::IsFile(path); }

  // ---- Scene objects. The walks go from the top to the bottom.
  template <class T>
  static T* GetOrAddComponent(engine::SceneObject* object) {
    return object ? &object->GetOrAdd<T>() : nullptr;
  }
  static engine::SceneObject* FindInChildren(const engine::SceneObject& parent, const std::string& name) {
    return parent.FindBelow(name);
  }
  static engine::SceneObject* FindObjectInChildren(const engine::SceneObject& parent, const std::string& name) {
    return FindInChildren(parent, name);  // an object is its own transform
  }
  static void ForeachChildDo(engine::SceneObject& object, const std::function<void(engine::SceneObject&)>& action);
  static void SetChildrenActive(engine::SceneObject& object, bool isActive);

  static void Assert(bool condition);  // throws std::logic_error if it doesn't hold

  /// Sends a form, and calls when the answer is there, or an error.
  using OnPostWWWFinish = std::function<void(const engine::HttpRequest& request)>;
  static engine::Routine PostWWW(std::string url, engine::Http::Form form, OnPostWWWFinish finish);
};

}  // namespace pelm
