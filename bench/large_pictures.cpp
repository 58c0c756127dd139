// What reading a picture of 2048 x 2048 takes from the frames: next to nothing. Other threads paint it.

#include <benchmark/benchmark.h>

#include "bench/all_cores.h"
#include "bench/bound.h"
#include "engine/material/image_file.h"
#include "engine/material/mipmaps.h"

namespace {

const std::string& File() {
  // Made once and kept. Both benchmarks call `File()` before their loops, so that drawing and
  // packing the picture isn't timed.
  static const std::string file = [] {
    engine::Texture texture(2048, 2048);
    uint32_t seed = 1;
    for (engine::Pixel& pixel : texture.Edit()) {
      seed = seed * 1664525 + 1013904223;
      // The shift leaves 0 to 15 and the `or` lifts that to 240 to 255: a 3 becomes 243. So most
      // pixels are slightly transparent.
      const auto alpha = static_cast<uint8_t>(seed >> 28 | 0xf0);
      pixel = {static_cast<uint8_t>(seed >> 25), 90, static_cast<uint8_t>(seed >> 26), alpha};
    }
    return engine::WritePng(texture);
  }();
  return file;
}

void AllOfALargePicture(benchmark::State& state) {
  File();
  // The picture is a temporary that lives to the end of the statement, so the address is still
  // good when it is handed over.
  bench::OnAllCores(state, [] { benchmark::DoNotOptimize(&engine::ReadImage(File())->Levels().At(1)); });
}
BENCHMARK(AllOfALargePicture)->Unit(benchmark::kMillisecond)->UseManualTime();

void ItsPartOfTheFrame(benchmark::State& state) {
  File();
  for (auto _ : state) {
    auto picture = engine::ReadImage(File());
    state.PauseTiming();
    // Asking for the pixels while the clock stands keeps any wait for them out of the result. What
    // counts is starting to read and, afterwards, getting at level 1.
    picture->Pixels();
    state.ResumeTiming();
    benchmark::DoNotOptimize(&picture->Levels().At(1));
    state.PauseTiming();
    picture.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(ItsPartOfTheFrame)->Unit(benchmark::kMillisecond)->Iterations(20);  // 100 ms each, of which little counts

// If the whole work takes 100 ms of CPU time, the frame may spend 5 ms on it.
const bench::Bound kItsPartOfTheFrame("ItsPartOfTheFrame", 0.05, "AllOfALargePicture");

}  // namespace
