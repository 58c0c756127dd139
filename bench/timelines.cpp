// What 20 skills cost that play at once, beside what they move.

#include <benchmark/benchmark.h>

#include "assets/pools/pool_module.h"
#include "battle/ormun_battle_engine.h"
#include "bench/bound.h"
#include "engine/asset/resources.h"
#include "engine/asset/template.h"
#include "engine/frame/run_frame.h"
#include "engine/object/scenes.h"
#include "framework/facade/app_facade.h"
#include "framework/game_modules.h"
#include "game/game_manager.h"
#include "game/register.h"

namespace {

using engine::SceneObject;
using engine::The;

// Makes 15 moves and 15 turns for each skill, so 20 * 30 = 600 steps are under way in a frame.
constexpr int kSkills = 20, kSteps = 30;

/// So many steps that move the fighters, and as many that turn them, for as long as anybody measures.
std::string Skill() {
  std::string moves, turns;
  for (int i = 0; i < kSteps / 2; ++i) {
    // Stands before each entry but the first, as JSON allows no comma at the end of a list.
    const char* comma = i > 0 ? ", " : "";
    moves += comma + std::string(R"({ "End": 1000000, "PosType": "TARGET", "OffsetPos": [0, 0, 1] })");
    turns += comma + std::string(R"({ "End": 1000000, "FirstTime": 1000, "ThirdTime": 1000 })");
  }
  return R"({ "name": "Skill", "OrmunCmtTimeLineCtrl": { "Length": 30000000 }, "OrmunCmtMove": [)" + moves +
         R"(], "OrmunCmtTurnTo": [)" + turns + "] }";
}

// The fighters and the skill that both benchmarks work on. The constructor sets up the client and
// the fighters, and Play, which is called apart from it, starts the skills.
struct Field {
  Field() {
    pelm::RegisterClient();
    pelm::GameManager::initialize = true;  // without scripts
    The<engine::Scenes>().Active().Create("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    // Serves the skill from memory. The first function answers for this one path and gives nothing
    // for others, and the second lists no files.
    The<engine::Resources>().AddSource({[](const std::string& path) -> std::optional<std::string> {
                                          if (path != "Skill.template.json") return {};
                                          return Skill();
                                        },
                                        [](const std::string&) { return std::vector<std::string>(); }});
    // Fighters stand in pairs, 9 apart: number 5 gets x = 9, z = 5 / 2 = 2 and the last argument
    // 2, and its partner, number 4, gets x = 0, z = 2 and 1.
    for (int i = 0; i < 2 * kSkills; ++i) {
      SceneObject& fighter = The<engine::Scenes>().Active().Create("Fighter");
      for (const char* part : {"Root", "Body", "Shadow"}) fighter.AddChild(part);
      fighter.Add<engine::ClipPlayer>();
      fighter.SetPosition({i % 2 * 9, 0, i / 2});
      fighter.Add<pelm::OrmunActorCtrl>().Initialize(1, i % 2 + 1);
      fighters.emplace_back(fighter);
    }
    for (int i = 0; i < 10; ++i) engine::RunFrame(1 / 60.0f);
  }
  // The pool is handed a pointer to the template's object, so `original` holds on to the template
  // for as long as the field exists.
  void Play() {
    original = The<engine::Resources>().Load<engine::Template>("Skill");
    pelm::Module<pelm::PoolModule>().CreatePool("Skill", &original->object(), 1, false, nullptr);
    for (int i = 0; i < kSkills; ++i)
      pelm::OrmunBattleEngine::PlayTimeLine("Skill", fighters[2 * i].Get(), fighters[2 * i + 1].Get());
  }

  std::vector<engine::Ref<SceneObject>> fighters;
  std::shared_ptr<engine::Template> original;

  static Field& Get() {
    static Field field;
    return field;
  }
};

// The same 600 changes made directly: 15 positions and 15 rotations for the first fighter of each
// pair. `way` grows with each step, so the values differ from those of the step before.
void WhatTheyMove(benchmark::State& state) {
  const Field& field = Field::Get();
  float way = 0;
  for (auto _ : state) {
    way += 0.001f;
    for (int i = 0; i < kSkills; ++i) {
      SceneObject& fighter = *field.fighters[2 * i];
      for (int j = 0; j < kSteps / 2; ++j) fighter.SetPosition({way, 0, i});
      for (int j = 0; j < kSteps / 2; ++j) fighter.SetRotation(engine::FromAxis(engine::kUp, way));
    }
  }
}
BENCHMARK(WhatTheyMove)->Unit(benchmark::kMicrosecond);

void AFrameWith20Skills(benchmark::State& state) {
  // The library may call this function several times while it looks for a number of iterations.
  // The static lets the skills start only once.
  [[maybe_unused]] static const bool once = (Field::Get().Play(), true);
  for (auto _ : state) engine::RunFrame(1 / 60.0f);
}
BENCHMARK(AFrameWith20Skills)->Unit(benchmark::kMicrosecond);
const bench::Bound kSkillsInAFrame("AFrameWith20Skills", 5, "WhatTheyMove");

}  // namespace
