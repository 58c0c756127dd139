/*
 * Makes asset bundles for tests, or points to the sample package, and starts the bundle module on
 * them. Packing writes the source files below the data folder, builds a package from them and
 * makes it the current one; starting then runs frames until the preload is done. The package has
 * to be chosen before the start.
 */
#include "tests/support/bundles.h"

#include <filesystem>
#include <fstream>

#include "assets/asset_bundle_module.h"
#include "engine/device/files.h"
#include "engine/frame/run_frame.h"
#include "engine/routine/routine.h"
#include "game/register.h"
#include "tests/support/places.h"

namespace tests {

using engine::The;

void PackBundles(const BundleFiles& files, pelm::PackageForm form) {
  pelm::RegisterClient();
  const std::string sources = The<engine::Folders>().data + "/sources/",
                    package = The<engine::Folders>().data + "/package";
  // The folders are made first, since a stream doesn't create them and would write nothing.
  const auto put = [&](const std::string& path, const std::string& bytes) {
    std::filesystem::create_directories(std::filesystem::path(sources + path).parent_path());
    std::ofstream(sources + path, std::ios::binary) << bytes;
  };
  // Files of an earlier call would otherwise be packed again along with the new ones.
  std::filesystem::remove_all(sources + "bundles");
  put("package/resources/ClientConfig.json", "{}");
  // Each of these bundles gets at least one file, so it exists even if the test gives nothing for
  // it.
  for (const char* bundle : {"lua_config_client", "lua_config_normal", "lua_config_proto", "lua_config_ui",
                             "lua_config_string", "shader", "se"}) {
    put(std::string("bundles/") + bundle + "/placeholder.txt", "");
  }
  for (const char* kind : {"Head", "Icon", "Skill", "UI"}) {
    put(std::string("bundles/lua_config_client/ABFileConfig") + kind + ".json", R"({"id": []})");
  }
  // Written after the defaults, so a test can replace one of them, such as the empty icon table,
  // by giving the same path.
  for (const auto& [path, bytes] : files) put("bundles/" + path, bytes);
  pelm::BuildPackage(sources, package, form);
  The<engine::Folders>().package = package;
}

static void Start() {
  pelm::AssetBundleModule::Initialize();
  // The preload is a routine that moves on with the frames, so they are run here until it ends,
  // and callers find the bundles ready.
  const auto start = The<engine::Routines>().Start(pelm::AssetBundleModule::GetInst()->PreloadOnStart());
  while (!start.IsDone()) engine::RunFrame(0);
}

void StartBundles(const BundleFiles& files) {
  PackBundles(files);
  Start();
}

void UseSample() {
  pelm::RegisterClient();
  The<engine::Folders>().package = Places::SamplePackage();
}

void StartSample() {
  UseSample();
  Start();
}

}  // namespace tests
