#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Text;
}

namespace pelm {

/// Makes the picture smaller where the machine can't keep up, and larger again where it can.
///
/// Each scene is judged some time after it began. With the settings here the next scene gets the new size, so that no
/// picture changes while somebody looks at it. DeviceTool says what the largest size is.
class DynamicResolution : public engine::Behaviour {
 public:
  static DynamicResolution* Inst();  // null if no scene has brought one

  /// The size that the graphic level chose. The smallest follows from it.
  static void SetMaxSize(int width, int height);
  static inline float ScaleRatio = 0.69f;  // of the smallest size to the largest
  static bool resized();                   // whether the size has changed since SetMaxSize

  void SceneChange();  // to be told when a scene has begun
  void Stop();         // judges nothing until the next scene
  void Destroy();      // with the object above it

  // ---- What is judged, and when.
  int InferiorFpsLimit = 29;      // below so many frames in a second the picture becomes smaller
  int SuperiorFpsLimit = 49;      // from so many on it becomes larger
  bool BasedOnSceneAvg = true;    // judges the whole scene; else the latest measurement
  float AvgFpsStartPeriod = 2;    // seconds that a scene needs for its average
  float fpsMeasurePeriod = 0.5f;  // seconds for a measurement
  float RegimePeriod = 2;         // seconds from the scene's beginning, and between judgements

  // ---- What follows.
  bool OnlyOnSceneChange = true;
  int InvokeRecursively = 1;                           // changes that a scene may make; -1 for any number
  bool StaticResolution = false;                       // nothing is judged
  bool DisableResolutionChangesAndEvaluation = false;  // the object switches itself off
  float StartingRatioOverride = 1;                     // of the first scene's size

  // ---- For developers who watch it.
  bool EnableText = false;  // shows the figures in the object's text
  bool PrintLog = false;    // writes them to the engine's log

  static void Describe(engine::TypeOf<DynamicResolution>& type);

 private:
  void OnCreate() override;
  void OnStart() override;
  void Update() override;

  void Measure();
  void Evaluate();
  void ScheduleEvaluation();
  void RefreshLabel();

  engine::Ref<engine::Text> label_;
  engine::RoutineHandle evaluation_;
  bool is_stopped_ = false;
  int evaluations_left_ = 0;

  // The frames since the last measurement, and what the measurements of this scene say.
  int frames_ = 0, fps_ = 0;
  double next_measurement_ = 0;
  bool has_dropped_ = false;
  int scene_frames_ = 0, average_fps_ = 0;
  float scene_time_ = 0;
};

}  // namespace pelm
