#pragma once

#include <string>

#include "assets/asset_bundle_module.h"
#include "assets/pack/package_builder.h"
#include "engine/device/files.h"
#include "engine/frame/run_frame.h"
#include "engine/object/scenes.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "game/register.h"

namespace bench {

/// Makes the sample's package, and lets the client run from it. Each program has one of its own, beside itself.
inline void UseSample(const std::string& program) {
  using engine::The;
  pelm::RegisterClient();
  const std::string folder = The<engine::Folders>().package + "-" + program;
  The<engine::Folders>().data = folder;
  The<engine::Folders>().package = folder + "/package";
  pelm::BuildPackage(SAMPLE_FOLDER, folder + "/package");
}

/// The sample's figures and scenes are there, but no scripts run.
inline void StartSample(const std::string& program) {
  using engine::The;
  UseSample(program);
  pelm::AssetBundleModule::Initialize();
  const auto start = The<engine::Routines>().Start(pelm::AssetBundleModule::GetInst()->PreloadOnStart());
  while (!start.IsDone()) engine::RunFrame(0);
  pelm::GameManager::initialize = true;
  The<engine::Scenes>().Active().Create("GameManager");
  pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
}

}  // namespace bench
