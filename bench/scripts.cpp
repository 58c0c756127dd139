// What it costs a script to call the client, as ratios against a plain C function.

#include <benchmark/benchmark.h>

#include <lua.hpp>

#include "bench/bound.h"
#include "engine/type/type_of.h"
#include "script/host/lua/runtime.h"

namespace {

// The class that the scripts below reach into. Describe gives them a constructor, both fields and
// Add, and Repeat makes a single instance before the clock runs.
struct Scales : engine::SharedObject {
  double weight = 1;
  engine::Vector3 place{1, 2, 3};
  double Add(double a, double b) { return a + b; }
  static void Describe(engine::TypeOf<Scales>& type) {
    type.Constructor<>().Field<&Scales::weight>().Field<&Scales::place>().Method<&Scales::Add>();
  }
};

// Follows Lua's rule for C functions: the arguments lie at 1 and 2, the result is pushed, and the
// returned 1 says how many results there are. luaL_checknumber raises a script error for anything
// that isn't a number.
int AddPlainly(lua_State* lua) {
  lua_pushnumber(lua, luaL_checknumber(lua, 1) + luaL_checknumber(lua, 2));
  return 1;
}

/// Runs `body` a thousand times in a script for each step.
void Repeat(benchmark::State& state, const std::string& body) {
  auto runtime = pelm::lua::Runtime::Make([](const std::string&) { return ""; });
  lua_register(runtime->Current(), "Add", AddPlainly);
  runtime->Bind(engine::Type::Of<Scales>());
  // `body` is pasted into the loop and may use i, scales, sum and step. These are made once,
  // outside Work, so their cost isn't measured.
  runtime->Run("local scales, sum, step = Scales.New(), 0, Engine.Vector3.New(0, 1, 0) "
               "function Work() for i = 1, 1000 do " + body + " end end", "work");
  engine::Callable work = runtime->Function("Work");
  // One step is a single call into Lua and 1,000 turns of the loop, so the cost of that call
  // hardly counts. The loop itself is in the numbers of all six bodies, PlainFunction's too.
  for (auto _ : state) work();
}

void PlainFunction(benchmark::State& state) { Repeat(state, "sum = Add(i, 2)"); }
void DescribedMethod(benchmark::State& state) { Repeat(state, "sum = scales:Add(i, 2)"); }
void ReadingAField(benchmark::State& state) { Repeat(state, "sum = scales.weight"); }
void NewObject(benchmark::State& state) { Repeat(state, "sum = Scales.New()"); }
void AddingVectors(benchmark::State& state) { Repeat(state, "sum = step + step"); }
void Moving(benchmark::State& state) { Repeat(state, "scales.place = scales.place + step"); }
BENCHMARK(PlainFunction);
BENCHMARK(AddingVectors);
BENCHMARK(Moving);
BENCHMARK(DescribedMethod);
BENCHMARK(ReadingAField);
BENCHMARK(NewObject);

/// A frame in which all coroutines go on. Ten times as many cost far less than a hundred times as much.
void WaitingCoroutines(benchmark::State& state) {
  auto runtime = pelm::lua::Runtime::Make([](const std::string&) { return ""; });
  engine::Callable next;
  // Keeps only the latest callback, which the loop below calls in place of a timer.
  runtime->SetHost("CallAfter", [&next](float, engine::Callable go) { next = go; });
  runtime->Run(R"(
    Engine.Time = { time = 0, frameCount = 0 }
    function Begin(count)
      for i = 1, count do WrapLuaCoroutine(function() while true do WaitForSeconds(0) end end)() end
    end
    function Tick() Engine.Time.frameCount = Engine.Time.frameCount + 1 end
  )", "waiting");
  runtime->Function("Begin")(static_cast<int>(state.range(0)));
  const engine::Callable tick = runtime->Function("Tick");
  for (auto _ : state) {
    tick();
    // Emptied before the call, not after it: a CallAfter during the call puts the following
    // callback into `next`, and clearing it later would lose that one.
    std::exchange(next, {})();
  }
}
BENCHMARK(WaitingCoroutines)->Arg(1000)->Arg(10'000);

/// All come and go. The same holds.
void ComingAndGoing(benchmark::State& state) {
  auto runtime = pelm::lua::Runtime::Make([](const std::string&) { return ""; });
  // The tables in `listeners` outlive a call of Change, so only the first step creates them.
  runtime->Run(R"(
    local function Listen() end
    local listeners = {}
    function Change(count)
      for i = 1, count do
        listeners[i] = listeners[i] or {}
        UpdateBeat:Add(Listen, listeners[i])
      end
      for i = 1, count do UpdateBeat:Remove(Listen, listeners[i]) end
      UpdateBeat.Run(0)
    end
  )", "beat");
  const engine::Callable change = runtime->Function("Change");
  for (auto _ : state) change(static_cast<int>(state.range(0)));
}
BENCHMARK(ComingAndGoing)->Arg(1000)->Arg(10'000);

const bench::Bound kAddingVectors("AddingVectors", 3.2, "PlainFunction");
const bench::Bound kMoving("Moving", 15, "PlainFunction");
const bench::Bound kDescribedMethod("DescribedMethod", 2.9, "PlainFunction");
// Growth in line with the count would give about 10, growth with its square about 100.
const bench::Bound kWaiting("WaitingCoroutines/10000", 40, "WaitingCoroutines/1000");
const bench::Bound kComingAndGoing("ComingAndGoing/10000", 60, "ComingAndGoing/1000");

}  // namespace
