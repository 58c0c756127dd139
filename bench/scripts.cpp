// What it costs a script to call the client, as ratios against a plain C function.

#include <benchmark/benchmark.h>

#include "bench/bound.h"

#include <lua.hpp>

#include "engine/type/type_of.h"
#include "script/host/lua/runtime.h"

namespace {

struct Scales : engine::SharedObject {
  double weight = 1;
  double Add(double a, double b) { return a + b; }
  static void Describe(engine::TypeOf<Scales>& type) {
    type.Constructor<>().Field<&Scales::weight>().Method<&Scales::Add>();
  }
};

int AddPlainly(lua_State* lua) {
  lua_pushnumber(lua, luaL_checknumber(lua, 1) + luaL_checknumber(lua, 2));
  return 1;
}

/// Runs `body` a thousand times in a script for each step.
void Repeat(benchmark::State& state, const std::string& body) {
  auto runtime = pelm::lua::Runtime::Make([](const std::string&) { return ""; });
  lua_register(runtime->Current(), "Add", AddPlainly);
  runtime->Bind(engine::Type::Of<Scales>());
  runtime->Run("local scales, sum = Scales.New(), 0 function Work() for i = 1, 1000 do " + body + " end end", "work");
  engine::Callable work = runtime->Function("Work");
  for (auto _ : state) work();
}

void PlainFunction(benchmark::State& state) { Repeat(state, "sum = Add(i, 2)"); }
void DescribedMethod(benchmark::State& state) { Repeat(state, "sum = scales:Add(i, 2)"); }  // at most 4 times the plain
void ReadingAField(benchmark::State& state) { Repeat(state, "sum = scales.weight"); }
void NewObject(benchmark::State& state) { Repeat(state, "sum = Scales.New()"); }
BENCHMARK(PlainFunction);
BENCHMARK(DescribedMethod);
BENCHMARK(ReadingAField);
BENCHMARK(NewObject);

const bench::Bound kDescribedMethod("DescribedMethod", 4, "PlainFunction");

}  // namespace
