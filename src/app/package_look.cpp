/*
 * Reads the window's title and icon from the package, with defaults for whatever the package
 * leaves out.
 */
#include "app/package_look.h"

#include "config/data/json_manager.h"
#include "config/package/package_texture_loader.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

namespace {

// The members' names serve as the keys in window.json, so renaming one changes the format.
struct PackageLook {
  std::string title, icon;

  static void Describe(engine::TypeOf<PackageLook>& type) {
    type.Field<&PackageLook::title>().Field<&PackageLook::icon>();
  }
};

}  // namespace

engine::Window::Look ReadPackageLook() {
  engine::Window::Look look{.title = "Client"};
  const engine::FileContent file = engine::ReadFile(engine::The<engine::Folders>().package + "/window.json");
  if (!file) return look;
  engine::Guard("window.json", [&] {
    const auto said = JsonManager::Deserialize<PackageLook>(file.bytes);
    if (!said) return;
    // Each value replaces its default only if it isn't empty: {"icon": "icon.png"} alone keeps the
    // title "Client".
    if (!said->title.empty()) look.title = said->title;
    if (!said->icon.empty()) look.icon = PackageTextureLoader::LoadBundleTexture(said->icon);
  });
  return look;
}

}  // namespace pelm
