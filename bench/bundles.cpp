// What it costs to open a bundle of 500 files and to read them, as ratios against each other and against zlib alone;
// and what the digests of many files cost.

#include <benchmark/benchmark.h>

#include <unistd.h>
#include <zlib.h>

#include <cstdio>
#include <fstream>

#include "bench/bound.h"
#include "config/files/md5_job.h"
#include "engine/asset/bundle.h"
#include "engine/asset/data_file.h"

namespace {

using engine::Bundle;
using engine::BundleFile;

/// Something like the source of a script: half of it repeats.
std::string Script(uint32_t seed, size_t size) {
  // The length is checked before each line is added, so the text is at least `size` long and
  // overshoots it by less than one line.
  std::string text;
  while (text.size() < size) {
    // The unsigned product wraps at 32 bits, so a seed gives the same text in each run. The
    // numbers come from the upper bits, since the lower bits of such a generator repeat after
    // short cycles: `>> 20` leaves 0 to 4095 and `>> 26` leaves 0 to 63.
    seed = seed * 1664525 + 1013904223;
    text += "local value_" + std::to_string(seed >> 20) + " = self.children[" + std::to_string(seed >> 26) + "]\n";
  }
  return text;
}

std::string PackScripts(size_t size) {
  // The index serves as the seed, so the 500 scripts differ from each other while the bundle is
  // the same for each caller that asks for the same size.
  BundleFile::Content content{"scripts", "scripts"};
  for (int i = 0; i < 500; ++i) content.files.emplace_back("Script" + std::to_string(i) + ".txt", Script(i, size));
  return BundleFile::Write(content);
}

void ReadingAll(benchmark::State& state) {
  const std::string bytes = PackScripts(4000);
  for (auto _ : state) {
    // A new bundle is opened in each pass, so nothing that an earlier pass loaded can shorten this
    // one. Opening it and letting go of it count as well.
    Bundle bundle(BundleFile::FromBytes(bytes));
    benchmark::DoNotOptimize(bundle.LoadAll());
  }
}
BENCHMARK(ReadingAll);

void OpeningAndReadingOne(benchmark::State& state) {  // at most a twentieth of reading all
  const std::string bytes = PackScripts(4000);
  for (auto _ : state) {
    Bundle bundle(BundleFile::FromBytes(bytes));
    // The file was packed as `Script250.txt` and is asked for in lower case and without its
    // ending. It stands in the middle of the 500.
    benchmark::DoNotOptimize(bundle.Load<engine::DataFile>("script250"));
  }
}
BENCHMARK(OpeningAndReadingOne);

/// The same for 100 files as for 10,000.
void FindingOneOfSoMany(benchmark::State& state) {
  // Packing and opening happen before the loop, so only the lookup is timed. The files are empty
  // because nothing reads them, and `note77` is there even with the smaller count, whose names run
  // from 0 to 99.
  BundleFile::Content content{"notes", "notes"};
  for (int i = 0; i < state.range(0); ++i) content.files.emplace_back("Note" + std::to_string(i) + ".txt", "");
  const Bundle bundle(BundleFile::FromBytes(BundleFile::Write(content)));
  for (auto _ : state) benchmark::DoNotOptimize(bundle.Contains("note77"));
}
BENCHMARK(FindingOneOfSoMany)->Arg(100)->Arg(10'000);

void UncompressingWithZlibAlone(benchmark::State& state) {
  const std::string packed = PackScripts(20000);
  const BundleFile bundle = BundleFile::FromBytes(packed);
  // One buffer of 1,048,576 bytes is used for all files. That is ample for scripts of little more
  // than 20,000 bytes and keeps allocation out of the loop.
  std::string bytes(1 << 20, '\0');
  for (auto _ : state) {
    for (const auto& file : bundle.Files()) {
      // zlib reads the room in the buffer from `size` and overwrites it with the length it wrote.
      // Without setting it anew, each file would get only as much room as the one before it had
      // filled.
      uLongf size = bytes.size();
      // The compressed bytes are taken straight from `packed` at the offset of the file, so
      // `bundle` serves merely as the table of contents here.
      uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size, reinterpret_cast<const Bytef*>(packed.data() + file.offset),
                 file.compressed_size);
      benchmark::DoNotOptimize(bytes);
    }
  }
}
BENCHMARK(UncompressingWithZlibAlone);

void ReadingTheFiles(benchmark::State& state) {  // at most 1.25 times as long
  const BundleFile bundle = BundleFile::FromBytes(PackScripts(20000));
  for (auto _ : state) {
    for (const auto& file : bundle.Files()) benchmark::DoNotOptimize(bundle.Read(file));
  }
}
BENCHMARK(ReadingTheFiles);

/// 64 files of 1 MB.
std::vector<std::string> ManyFiles() {
  std::vector<std::string> paths;
  for (int i = 0; i < 64; ++i) {
    // The process id keeps two runs at the same time from writing over each other's files. The
    // caller has to remove them.
    paths.push_back("/tmp/bench-digest-" + std::to_string(getpid()) + "-" + std::to_string(i));
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before anyone reads it. Each file is filled with its own byte value, so no two are alike.
    std::ofstream(paths.back()) << std::string(1 << 20, static_cast<char>(i));
  }
  return paths;
}

void DigestsOneAfterTheOther(benchmark::State& state) {
  const std::vector<std::string> paths = ManyFiles();
  for (auto _ : state) {
    for (const std::string& path : paths) benchmark::DoNotOptimize(pelm::MD5Job::GenerateFileMD5(path));
  }
  for (const std::string& path : paths) std::remove(path.c_str());
}
// Both digest benchmarks go by real time. The CPU time of the main thread would leave out whatever
// other threads do, and the two could not be compared.
BENCHMARK(DigestsOneAfterTheOther)->UseRealTime();

void DigestsAllAtOnce(benchmark::State& state) {  // as many times faster as there are free cores
  const std::vector<std::string> paths = ManyFiles();
  for (auto _ : state) benchmark::DoNotOptimize(pelm::MD5Job::RunMD5Job(paths));
  for (const std::string& path : paths) std::remove(path.c_str());
}
BENCHMARK(DigestsAllAtOnce)->UseRealTime();

const bench::Bound kFindingOneOfSoMany("FindingOneOfSoMany/10000", 1.5, "FindingOneOfSoMany/100");
// The `.0` matters: `1 / 20` would be a division of whole numbers and give 0.
const bench::Bound kOpeningAndReadingOne("OpeningAndReadingOne", 1 / 20.0, "ReadingAll");
const bench::Bound kReadingTheFiles("ReadingTheFiles", 1.25, "UncompressingWithZlibAlone");

}  // namespace
