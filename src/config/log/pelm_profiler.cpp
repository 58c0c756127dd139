/*
 * Counts frames over an interval, then stores the rate and calls the scripts' RefreshAction. The
 * memory figures are independent of this and are read anew at each request.
 */
#include "config/log/pelm_profiler.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/base/clock.h"
#include "engine/type/type_of.h"

namespace pelm {

static float Megabytes(size_t bytes) { return static_cast<float>(bytes) / 1048576; }

float PelmProfiler::ProcessMemory() {
  size_t reserved = 0, resident = 0;  // in pages
  // If the file can't be read, both numbers stay 0. With pages of 4096 bytes, 25600 resident ones
  // make 100 MB.
  std::ifstream("/proc/self/statm") >> reserved >> resident;
  return Megabytes(resident * sysconf(_SC_PAGESIZE));
}

float PelmProfiler::HeapMemory() {
  const auto heap = mallinfo2();
  // Large blocks that are mapped on their own aren't part of the arena, so they are added here and
  // below.
  return Megabytes(heap.arena + heap.hblkhd);
}

float PelmProfiler::UsedHeapMemory() {
  const auto heap = mallinfo2();
  return Megabytes(heap.uordblks + heap.hblkhd);
}

void PelmProfiler::Update() {
  const float frame = engine::The<engine::Clock>().UnscaledFrameTime();
  // One frame longer than the interval is reported at once, 2 seconds as 0.5, and leaves the
  // running count alone.
  if (RefreshInterval < frame) return Refresh(1 / frame);
  ++frames_;
  time_ += frame;
  if (time_ < RefreshInterval) return;
  const float fps = static_cast<float>(frames_) / time_;
  // The surplus is carried over, so that reports keep pace with the clock: four frames of 0.3
  // seconds give 3.33 and leave 0.2.
  time_ -= RefreshInterval;
  frames_ = 0;
  Refresh(fps);
}

void PelmProfiler::Refresh(float fps) {
  // Stored first, so that the action already reads the new FPS.
  fps_ = fps;
  RefreshAction();
}

void PelmProfiler::Describe(engine::TypeOf<PelmProfiler>& type) {
  type.ForScripts()
      .Field<&PelmProfiler::RefreshInterval>()
      .Field<&PelmProfiler::RefreshAction>()
      .Computed("FPS", &PelmProfiler::Fps)
      .StaticProperty("TotalAllocMemory", &PelmProfiler::ProcessMemory)
      .StaticProperty("TotalUsedMemory", &PelmProfiler::UsedHeapMemory)
      .StaticProperty("MonoAllocMemory", &PelmProfiler::HeapMemory)
      .StaticProperty("MonoUsedMemory", &PelmProfiler::UsedHeapMemory);
}

}  // namespace pelm
