/*
 * Passes the game's events to Lua scripts in the sample's folder "world". The constructor loads
 * World.lua and calls World.OnStart; after that each event calls the World function of the same
 * name.
 */
#include "tools/server/game/world.h"

#include "engine/device/files.h"
#include "engine/type/convert.h"
#include "script/host/lua/runtime.h"
#include "tools/server/game/visit.h"

namespace server {

static pelm::lua::Runtime::Reader ReadFrom(const std::string& folder) {
  // Keeps its own copy of the folder, as it is called after ReadFrom has returned. "World" leads
  // to world/World.lua.
  return [folder](const std::string& name) { return engine::Must(engine::ReadFile(folder + "/" + name + ".lua")); };
}

World::World(const std::string& sample) : scripts_(pelm::lua::Runtime::Make(ReadFrom(sample + "/world"))) {
  // Comes before World.lua runs, so the script finds the type already there.
  scripts_->Bind(engine::Type::Of<Visit>());
  scripts_->RunFile("World");
  scripts_->Function("World.OnStart")(sample);
}

World::~World() { scripts_->Close(); }

void World::OnEnter(Visit& player) { scripts_->Function("World.OnEnter")(&player); }
void World::OnCall(Visit& player, const std::string& bytes) { scripts_->Function("World.OnCall")(&player, bytes); }
void World::OnLeave(Visit& player) { scripts_->Function("World.OnLeave")(&player); }

std::string World::Run(const std::string& script) {
  // The line becomes a function's body, so it needs "return" to give a result. The line break
  // keeps a comment at its end from swallowing "end".
  scripts_->Run("function RunLine() " + script + "\nend", "line");
  return scripts_->Function("RunLine")().ToText();
}

}  // namespace server
