#pragma once

#include <string>

#include "engine/type/object.h"

namespace pelm {

enum class DeviceLevel { Low, Medium, High };
void Describe(engine::TypeOf<DeviceLevel>& type);
enum class AntiAliasingLevel { Low, Medium, High };

/// A size of the picture in pixels.
struct Resolution {
  int width = 0, height = 0;
  int refreshRate = 0;  // in hertz

  bool operator==(const Resolution&) const = default;
  static void Describe(engine::TypeOf<Resolution>& type);
};

/// What the client knows of the machine, and how good a picture it asks of it. Scripts use it too.
class DeviceTool : public engine::SharedObject {
 public:
  // ---- The picture.
  /// 1 is the best and 3 the plainest; 0 asks for the display's own size.
  static void ApplyGraphicLevel(int level);
  static void ResolutionLevel(int level);  // 1 is the smallest size, 4 the largest
  static void SetResolution(int width, int height);
  static void SetSizeOfLevel(int width, int height);  // until the window gets another one: then the level counts
  static void KeepResolution();                       // puts the chosen size back if the picture has lost it
  static void SetShaerLodLevel(int lod);              // 100, 200 or 300
  static void SetTextureQuality(int quality);         // from 2 on, textures have half their size
  static void SetAntiAliasing(int mode);              // 1 to 3; only 3 makes edges smooth
  static void EnableAntiAliasing(bool isOn);          // switches smooth edges on and off, where the mode is 3
  static void PowerSaveMode(bool isOn);               // half as many frames

  static inline int MaxResolutionLv = 4;
  static AntiAliasingLevel eAALevel();

  // ---- The machine.
  static Resolution RelResolution();  // of the picture
  static Resolution RawResolution();  // of the window that shows it, which the picture follows in shape
  static DeviceLevel MemoryLevel();
  static bool IsLowAndroidLevel();
  static std::string IP();

  static void Describe(engine::TypeOf<DeviceTool>& type);
};

}  // namespace pelm
