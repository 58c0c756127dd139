/*
 * Turns graphic levels and single settings into values of the engine's screen and quality, and
 * reports what the machine offers. A size takes one path: ResolutionLevel fits an entry of the
 * table to the window, SetSizeOfLevel remembers it, and KeepResolution hands it to the screen. The
 * remembered sizes and level are shared with FollowWindow, which works them out again when the
 * window changes. ResolutionLevel also passes its size to DynamicResolution, which comes back
 * through SetSizeOfLevel with sizes of its own.
 */
#include "config/device/device_tool.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "config/device/dynamic_resolution.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/render/screen.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Format;
using engine::Quality;
using engine::The;

// The index is the level minus one. The last two entries are equal, so levels 3 and 4 give the
// same picture.
static constexpr Resolution kSizes[] = {{1040, 585}, {1334, 750}, {1920, 1080}, {1920, 1080}};  // by level
static constexpr int kSizeCount = std::size(kSizes);

static Resolution wanted, kept, window;  // the size that was chosen, and what was made of it for which window
static int wanted_level = 0;             // 0: the size was set by itself, without a level
static AntiAliasingLevel smoothing = AntiAliasingLevel::Low;

static void Log(const std::string& line) { The<engine::Log>().Info(line); }

void Describe(engine::TypeOf<DeviceLevel>& type) { type.ForScripts().AllConstants(); }

// Graphic levels count down in quality while sizes count up, hence the subtraction: with a highest
// level of 4, level 1 gives size 3 and shader level 300, and level 3 gives size 1 and shader level
// 100. The subtraction is done in 64 bits because an extreme level would overflow an int before
// the clamp could catch it.
void DeviceTool::ApplyGraphicLevel(int level) {
  // The level comes from a stored preference, and scripts may change the highest one.
  const auto size = static_cast<int>(std::clamp<int64_t>(int64_t{MaxResolutionLv} - level, 1, kSizeCount));
  ResolutionLevel(size);
  SetShaerLodLevel(size * 100);
  // Little memory halves the textures at any level, even the best.
  SetTextureQuality(level >= 3 || MemoryLevel() == DeviceLevel::Low ? 2 : 0);
}

/// The size in the shape of the display: one side grows until it fits. It is never larger than the display itself.
static Resolution Fit(Resolution wanted, Resolution display) {
  // At most one side grows, since shape keeps its first value. 1334x750 on a display of 2400x1080
  // gets the width 2.222 * 750 = 1666.7, rounded up to 1667x750; on 2048x1536 it gets the height
  // 1334 / 1.333 = 1000.5 and becomes 1334x1001.
  const auto display_width = static_cast<float>(display.width), display_height = static_cast<float>(display.height);
  auto width = static_cast<float>(wanted.width), height = static_cast<float>(wanted.height);
  const float display_shape = display_width / display_height, shape = width / height;
  if (shape < display_shape) width = display_shape * height;
  if (shape > display_shape) height = width / display_shape;
  // One side reaching the display's is enough to take the display's size whole, so that the
  // picture never exceeds it.
  if (width >= display_width || height >= display_height) return display;
  return {static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height))};
}

/// A window of another shape gets a picture of that shape.
static void FollowWindow() {
  // The comparison takes window by reference and so sees the new value, while exchange returns the
  // old one. The refresh rate is compared too.
  if (std::exchange(window, DeviceTool::RawResolution()) == window) return;
  // A level starts again from its table entry, which also resets the limits of DynamicResolution.
  if (wanted_level) return DeviceTool::ResolutionLevel(wanted_level);
  if (wanted.width < 1 || wanted.height < 1) return;
  // Only kept is changed. Each later window is fitted from wanted, the size that was asked for, so
  // the growth of one fit doesn't add to the next.
  kept = Fit(wanted, window);
  DeviceTool::KeepResolution();
}

// The size goes to the screen first and then to DynamicResolution as its new upper limit, which
// discards the steps it has made so far.
void DeviceTool::ResolutionLevel(int level) {
  Log(Format("ResolutionScale:{0}", level));
  wanted_level = std::clamp(level, 1, kSizeCount);
  const Resolution size = Fit(kSizes[wanted_level - 1], RawResolution());
  SetSizeOfLevel(size.width, size.height);
  DynamicResolution::SetMaxSize(size.width, size.height);
}

// Without a level, FollowWindow refits this very size to a new window instead of going back to the
// table.
void DeviceTool::SetResolution(int width, int height) {
  wanted_level = 0;
  SetSizeOfLevel(width, height);
}

// Takes the size as it is, without fitting it, and leaves wanted_level alone. That is why a level
// still counts after DynamicResolution has set a size through here.
void DeviceTool::SetSizeOfLevel(int width, int height) {
  // The initializer of a static runs once, so FollowWindow is added with the first size and not
  // again with later ones.
  [[maybe_unused]] static const bool follows = (The<engine::Screen>().on_resized.Add(FollowWindow), true);
  // Notes the window for which this size was chosen, so that FollowWindow reacts only to later
  // changes.
  window = RawResolution();
  wanted = kept = {width, height};
  Log(Format("Resolution:{0},{1}", width, height));
  KeepResolution();
}

void DeviceTool::KeepResolution() {
  const Resolution now = RelResolution();
  // A side below 1 is no size: before the first choice, or after a senseless one, the picture
  // stays as it is.
  if (kept.width < 1 || kept.height < 1 || now.width == kept.width || now.height == kept.height) return;
  Log(Format("ResolutionScale:({0}, {1})", kept.width, kept.height));
  The<engine::Screen>().SetPictureSize(kept.width, kept.height);
  The<engine::Screen>().full = true;
}

// Other values than these three change nothing; the log then shows the level that is still in
// force.
void DeviceTool::SetShaerLodLevel(int lod) {
  auto& quality = The<Quality>();
  if (lod == 100 || lod == 200 || lod == 300) quality.shader_level = lod;
  Log(Format("[SetShaerLodLevel]{0}", quality.shader_level));
}

// Higher numbers mean plainer textures here, in spite of the name.
void DeviceTool::SetTextureQuality(int quality) {
  The<Quality>().texture_limit = quality >= 2;
  Log(Format("[SetTextureQuality]{0}", The<Quality>().texture_limit));
}

// Modes count from 1 and the enum from 0, hence the subtraction; the range check keeps the cast
// within the enum. Mode 2 is remembered as Medium but gets no samples, as Low does.
void DeviceTool::SetAntiAliasing(int mode) {
  if (mode >= 1 && mode <= 3) {
    smoothing = static_cast<AntiAliasingLevel>(mode - 1);
    The<Quality>().samples = smoothing == AntiAliasingLevel::High ? 2 : 0;
  }
  Log(Format("[SetAntiAliasing]{0}", The<Quality>().samples));
}

// Leaves smoothing untouched, so eAALevel still says High while the edges are switched off, and
// switching on again finds the mode it needs.
void DeviceTool::EnableAntiAliasing(bool is_on) {
  if (smoothing == AntiAliasingLevel::High) The<Quality>().samples = is_on ? 2 : 0;
  Log(Format("[EnableAntiAliasing]{0}", The<Quality>().samples));
}

AntiAliasingLevel DeviceTool::eAALevel() { return smoothing; }

void DeviceTool::PowerSaveMode(bool is_on) {
  The<Quality>().frame_rate = is_on ? 30 : 60;
  Log(Format("[PowerSaveMode]{0}", The<Quality>().frame_rate));
}

Resolution DeviceTool::RelResolution() {
  const auto& screen = The<engine::Screen>();
  return {screen.Width(), screen.Height(), The<engine::Device>().refresh_rate};
}

// Remembers the last result only to log changes instead of every call. This is apart from window,
// which belongs to FollowWindow.
Resolution DeviceTool::RawResolution() {
  static Resolution known;
  const auto& screen = The<engine::Screen>();
  const Resolution now{screen.WindowWidth(), screen.WindowHeight(), The<engine::Device>().refresh_rate};
  if (std::exchange(known, now) != now) Log(Format("RawResolution:({0}, {1})", now.width, now.height));
  return now;
}

DeviceLevel DeviceTool::MemoryLevel() {
  // Worked out at the first call and then kept. The limits themselves fall to the lower level:
  // 2048 is Medium and 1024 is Low.
  static const DeviceLevel level = [] {
    const int memory = The<engine::Device>().memory;
    DeviceLevel level = memory > 2048 ? DeviceLevel::High : memory > 1024 ? DeviceLevel::Medium : DeviceLevel::Low;
    // Outranks the memory: a device with 4096 is Low too if this holds.
    if (IsLowAndroidLevel()) level = DeviceLevel::Low;
    Log(Format("[DeviceTool]DeviceLevel:{0}, memory:{1}", level, memory));
    return level;
  }();
  return level;
}

bool DeviceTool::IsLowAndroidLevel() {
  const int version = The<engine::Device>().android;
  Log(Format("[DeviceTool]android version:{0}", version));
  return version == 19;
}

std::string DeviceTool::IP() {
  const auto addresses = The<engine::Device>().Addresses();
  return addresses.empty() ? "NO IP" : addresses.front();
}

void Resolution::Describe(engine::TypeOf<Resolution>& type) {
  type.Field<&Resolution::width>()
      .Field<&Resolution::height>()
      .Field<&Resolution::refreshRate>();
}

// SetSizeOfLevel isn't registered: scripts choose a size through SetResolution or a level, which
// keep wanted_level in step. Properties are worked out anew at each reading, except for what
// MemoryLevel keeps.
void DeviceTool::Describe(engine::TypeOf<DeviceTool>& type) {
  type.ForScripts().Constructor<>()
      .Static<&ApplyGraphicLevel>()
      .Static<&ResolutionLevel>()
      .Static<&SetResolution>()
      .Static<&KeepResolution>()
      .Static<&SetShaerLodLevel>()
      .Static<&SetTextureQuality>()
      .Static<&SetAntiAliasing>()
      .Static<&EnableAntiAliasing>()
      .Static<&PowerSaveMode>()
      .StaticField<&MaxResolutionLv>()
      .StaticProperty("eAALevel", &eAALevel)
      .StaticProperty("RelResolution", &RelResolution)
      .StaticProperty("RealWidth", [] { return RelResolution().width; })
      .StaticProperty("RealHeight", [] { return RelResolution().height; })
      .StaticProperty("RawResolution", &RawResolution)
      .StaticProperty("IsLowAndroidLevel", &IsLowAndroidLevel)
      .StaticProperty("MemoryLevel", &MemoryLevel)
      .StaticProperty("IP", &IP)
      .StaticProperty("iOSGeneration", [] { return "Unknown"; })
      .StaticProperty("DeviceModel", [] { return The<engine::Device>().model; })
      .StaticProperty("GPUName", [] { return The<engine::Device>().graphics; });
}

}  // namespace pelm
