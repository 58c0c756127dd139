/*
 * Counts frames, turns them into rates, and moves a target size up or down between two limits.
 * Update feeds Measure, and Evaluate, running on a timer that SceneChange starts, compares the
 * rate with the limits and steps the target. The new target is applied at once or by the next
 * SceneChange, depending on OnlyOnSceneChange. Limits, target and scene average are kept outside
 * the component, and SetMaxSize has to set them before a judgement can change anything.
 */
#include "config/device/dynamic_resolution.h"

#include <algorithm>

#include "config/device/device_tool.h"
#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

using engine::Format;
using engine::The;

namespace {

/// Without the fraction. Scripts can write anything into the settings, so it may be no sensible number.
int Cut(float number) { return number > 0 ? static_cast<int>(std::min(number, 1e6f)) : 0; }

// Scaling cuts both sides down to whole pixels: 1920x1080 * 0.69 is 1324x745. A negative factor
// gives 0x0.
struct Size {
  int width = 0, height = 0;
  Size operator*(float factor) const {
    return {Cut(factor * static_cast<float>(width)), Cut(factor * static_cast<float>(height))};
  }
};
Size Smaller(Size a, Size b) { return {std::min(a.width, b.width), std::min(a.height, b.height)}; }
Size Larger(Size a, Size b) { return {std::max(a.width, b.width), std::max(a.height, b.height)}; }

// They outlive scenes, and so the component.
engine::Ref<DynamicResolution> inst;
// The target is the size to be used next; the picture may still have another one until a scene
// begins.
Size largest, smallest, target;
bool is_resized = false;
int scene_average = 0;

// Goes through SetSizeOfLevel because ResolutionLevel would call SetMaxSize and throw away the
// target.
void ApplyResolution(Size size) {
  DeviceTool::SetSizeOfLevel(size.width, size.height);
  is_resized = true;
}

}  // namespace

DynamicResolution* DynamicResolution::Inst() { return inst.Get(); }
bool DynamicResolution::resized() { return is_resized; }

// Starts over from the full size. ScaleRatio is read only here, so a new ratio counts from the
// next call on.
void DynamicResolution::SetMaxSize(int width, int height) {
  largest = target = {width, height};
  smallest = largest * ScaleRatio;
  is_resized = false;
}

void DynamicResolution::OnCreate() {
  inst = this;
  object().SurviveSceneChanges();
}

void DynamicResolution::OnStart() {
  label_ = object().Get<engine::Text>();
  // Returns before SceneChange, so no judgement is ever scheduled by the start.
  if (DisableResolutionChangesAndEvaluation) return object().SetActive(false);
  RefreshLabel();
  SceneChange();
}

void DynamicResolution::SceneChange() {
  evaluations_left_ = InvokeRecursively;
  frames_ = fps_ = scene_frames_ = average_fps_ = 0;
  scene_time_ = 0;
  has_dropped_ = false;
  next_measurement_ = The<engine::Clock>().UnscaledTime() + fpsMeasurePeriod;

  if (!is_resized && StartingRatioOverride != 1) {
    // The target itself isn't scaled. ApplyResolution sets is_resized, so the ratio is used once
    // after each SetMaxSize.
    ApplyResolution(target * StartingRatioOverride);
  } else if (is_resized && OnlyOnSceneChange) {
    // Here the size that was judged right during the former scene reaches the picture. Its average
    // is cleared so that the new scene is judged by its own frames.
    ApplyResolution(target);
    scene_average = 0;
  }
  // Drops a judgement still pending from the former scene. Stop also sets is_stopped_, which
  // therefore has to be cleared afterwards, or Update would count nothing.
  Stop();
  if (!StaticResolution) ScheduleEvaluation();
  is_stopped_ = false;
}

void DynamicResolution::Stop() {
  is_stopped_ = true;
  evaluation_.Stop();
}

void DynamicResolution::Destroy() {
  inst = nullptr;
  engine::SceneObject* parent = object().Parent();
  (parent ? *parent : object()).Destroy();
}

void DynamicResolution::Update() {
  if (is_stopped_) return;
  if (The<engine::FrameLoop>().IsPaused()) {  // few frames say nothing then
    // The scene's own frames and time stay, as neither grows during a pause and their ratio
    // remains right.
    frames_ = 0;
    next_measurement_ = The<engine::Clock>().UnscaledTime() + fpsMeasurePeriod;
    return;
  }
  ++frames_;
  ++scene_frames_;
  scene_time_ += The<engine::Clock>().UnscaledFrameTime();
  if (The<engine::Clock>().UnscaledTime() > next_measurement_) Measure();
}

void DynamicResolution::Measure() {
  // 16 frames in a period of 0.5 seconds are 32 in a second.
  const int former = std::exchange(fps_, Cut(static_cast<float>(frames_) / fpsMeasurePeriod));
  // Once set, it stays until the next scene.
  has_dropped_ = has_dropped_ || fps_ < former;
  frames_ = 0;
  // Adds to the planned moment, not to the present one, so that late frames don't shift the
  // rhythm.
  next_measurement_ += fpsMeasurePeriod;

  if (BasedOnSceneAvg && has_dropped_ && scene_time_ > AvgFpsStartPeriod) {
    average_fps_ = scene_average = Cut(static_cast<float>(scene_frames_) / scene_time_);
  } else if (BasedOnSceneAvg) {  // while it is young or only gets faster, the latest measurement says more
    average_fps_ = fps_;
    // Rewrites the count as if the whole scene had run at the latest rate: 1.5 seconds at 40
    // frames make 60. A slow beginning thus doesn't weigh on the average that is taken later.
    scene_frames_ = Cut(scene_time_ * static_cast<float>(fps_));
  }
  RefreshLabel();
}

// Only changes use up the number, not judgements. With 1, a scene is judged again and again until
// its first change.
void DynamicResolution::ScheduleEvaluation() {
  if (evaluations_left_ == -1 || evaluations_left_ > 0) evaluation_ = CallAfter(RegimePeriod, [this] { Evaluate(); });
}

void DynamicResolution::Evaluate() {
  // The scene's average comes first; until there is one, average_fps_ holds the latest
  // measurement.
  const int fps = !BasedOnSceneAvg ? fps_ : scene_average > 0 ? scene_average : average_fps_;
  // A rate of 0 means that nothing has been measured yet. By default, rates from 29 to 48 change
  // nothing, and this gap keeps the size from swinging to and fro. The first step down is the
  // largest: 1920x1080 becomes 1574x885 with 0.82, then 1448x814 with 0.92.
  const bool is_slow = fps >= 1 && fps < InferiorFpsLimit && target.height > smallest.height;
  const bool is_fast = is_resized && fps >= SuperiorFpsLimit && target.height < largest.height;
  if (is_slow)
    target = Larger(target * (is_resized ? 0.92f : 0.82f), smallest);
  else if (is_fast)
    target = Smaller(target * 1.1f, largest);
  if (is_slow || is_fast) {
    if (!OnlyOnSceneChange) ApplyResolution(target);
    if (evaluations_left_ > 0) --evaluations_left_;
  }
  // Set even if the size stayed: the next scene then applies the target instead of the starting
  // ratio, and later steps down are the smaller ones.
  is_resized = true;
  ScheduleEvaluation();
}

void DynamicResolution::RefreshLabel() {
  // Without a text, or with EnableText off, the method ends before the log, so PrintLog needs
  // both.
  if (!label_) return;
  if (!EnableText) return label_->SetText("");
  const std::string times = evaluations_left_ == -1 ? "recursively" : Format("{0} times\n      ", evaluations_left_);
  const Resolution now = DeviceTool::RelResolution();
  // The placeholders go by position: the average is shown second but stands last in the list, as
  // {8}.
  const std::string text =
      Format(
          "{0} FPS - {8} Avg FPS\nResolution at next refresh: {1}x{2}\nOriginal resolution: {3}x{4}\n"
          "Current res and modifier: {5}x{6} * {7}",
          fps_, target.width, target.height, largest.width, largest.height, now.width, now.height,
          is_resized ? 1 : StartingRatioOverride, average_fps_) +
      "\nMode: " + (OnlyOnSceneChange ? "only at scene change " : "can change during scene ") + times +
      (BasedOnSceneAvg ? "based on scene average" : "");
  label_->SetText(text);
  if (PrintLog) The<engine::Log>().Info(text);
}

// Some settings are read at one moment only: InvokeRecursively and StaticResolution in
// SceneChange, DisableResolutionChangesAndEvaluation in OnStart. Changing them later waits for
// that moment.
void DynamicResolution::Describe(engine::TypeOf<DynamicResolution>& type) {
  type.ForScripts()
      .Field<&DynamicResolution::EnableText>()
      .Field<&DynamicResolution::DisableResolutionChangesAndEvaluation>()
      .Field<&DynamicResolution::StartingRatioOverride>()
      .Field<&DynamicResolution::StaticResolution>()
      .Field<&DynamicResolution::BasedOnSceneAvg>()
      .Field<&DynamicResolution::InvokeRecursively>()
      .Field<&DynamicResolution::OnlyOnSceneChange>()
      .Field<&DynamicResolution::InferiorFpsLimit>()
      .Field<&DynamicResolution::SuperiorFpsLimit>()
      .Field<&DynamicResolution::PrintLog>()
      .Field<&DynamicResolution::RegimePeriod>()
      .Field<&DynamicResolution::AvgFpsStartPeriod>()
      .Field<&DynamicResolution::fpsMeasurePeriod>()
      .Method<&DynamicResolution::SceneChange>()
      .Method<&DynamicResolution::Stop>()
      .Method<&DynamicResolution::Destroy>()
      .Static<&DynamicResolution::SetMaxSize>()
      .StaticField<&DynamicResolution::ScaleRatio>()
      .StaticProperty("resized", &DynamicResolution::resized)
      .StaticProperty("Inst", &DynamicResolution::Inst);
}

}  // namespace pelm
