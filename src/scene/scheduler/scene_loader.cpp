/*
 * Loads one scene by name beside those already there and keeps its root objects. LoadScene first
 * fetches the bundle if one is needed, then starts the load and waits; Enter takes the roots over
 * and leaves them hidden until SetVisible shows them. The scene counts as missing until Enter has
 * run, which is how LoadScene knows its result. UnloadScene undoes all this and gives back a
 * bundle that was fetched.
 */
#include "scene/scheduler/scene_loader.h"

#include "assets/asset_bundle_module.h"
#include "config/client/app_const.h"
#include "config/log/debug_log.h"
#include "engine/object/scenes.h"
#include "engine/scene/scene_files.h"

namespace pelm {

using engine::Scene;
using engine::SceneObject;
using engine::The;

namespace {

/// Whoever stops waiting for a scene doesn't want it any more.
struct Wanted {
  std::shared_ptr<engine::SceneLoad> load;
  // Runs as well when the waiting routine is destroyed halfway, which is how an abandoned load
  // gets to know.
  ~Wanted() { load->GiveUp(); }
};

}  // namespace

engine::RoutineOf<bool> SceneLoader::LoadScene() {
  // Keeps the loader alive during the waits and in the callback. The loader must therefore be
  // owned by a shared_ptr.
  const auto self = shared_from_this();
  is_loaded_ = false;
  is_missing_ = true;
  progress_ = 0;
  co_await FetchBundle();

  const Wanted wanted{The<engine::SceneFiles>().LoadLater(name_, engine::Scenes::Mode::Additive)};
  wanted.load->on_loaded.Add([self](Scene& scene) { self->Enter(scene); });
  co_await engine::NextFrame();
  // Read once, a frame after the start. A load that is done by then keeps the 1 that Enter has
  // set.
  if (!wanted.load->IsDone()) progress_ = wanted.load->Progress();
  co_await *wanted.load;
  if (is_missing_) DebugLog::LogErrorFormat("[SceneLoad] There is no scene {0}", name_);
  co_return !is_missing_;
}

engine::Routine SceneLoader::FetchBundle() {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  // There is nothing to fetch if bundles are off, if there is no bundle module, or if the scene
  // can be loaded already.
  if (!AppConst::SceneBundleMode || !bundles || The<engine::SceneFiles>().CanLoad(name_)) co_return;
  const auto has_come = std::make_shared<bool>(false);
  // The routine alone owns the flag, so a failed lock means that it has stopped waiting. The name
  // is copied and `this` is left out, because the loader may be gone by then too.
  bundles->LoadSceneAsync(name_, [bundles, name = name_, waiting = std::weak_ptr(has_come)] {
    if (const auto told = waiting.lock())
      *told = true;
    else
      bundles->ReleaseResource(name, "", false);  // nobody wants it any more
  });
  // The second condition ends the wait when no bundle is loading any more, even if the callback
  // hasn't come.
  co_await engine::Until([&] { return *has_come || !bundles->IsLoadingAB(); });
  is_from_bundle_ = *has_come;
}

/// The client has a "UICanvas" and a "GameManager" of its own, which survive all changes.
void SceneLoader::Enter(Scene& scene) {
  roots_.clear();
  for (SceneObject* root : scene.Roots()) {
    if (root->name == "UICanvas" || root->name == "GameManager")
      root->Destroy();
    else
      roots_.emplace_back(root);
  }
  is_loaded_ = true;
  is_missing_ = false;
  progress_ = 1;
  // Works only after is_loaded_ is set, since SetVisible does nothing before that.
  SetVisible(false);
}

void SceneLoader::UnloadScene() {
  is_loaded_ = false;
  progress_ = 0;
  roots_.clear();
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  if (AppConst::SceneBundleMode && is_from_bundle_ && bundles) bundles->ReleaseResource(name_, "", false);
  if (Scene* scene = The<engine::Scenes>().Find(name_)) The<engine::Scenes>().Unload(*scene);
}

void SceneLoader::SetVisible(bool visible) {
  if (!is_loaded_) return;
  // A copy, because switching an object can run code that unloads this scene and so clears roots_.
  for (const auto& root : std::vector(roots_)) {
    if (root && root->IsActiveSelf() != visible) root->SetActive(visible);
  }
}

SceneObject* SceneLoader::Find(std::string_view path) const {
  if (!is_loaded_) return nullptr;
  if (path.starts_with('/')) path.remove_prefix(1);
  const size_t slash = path.find('/');
  // For "/Town/Gate/Door" the root is "Town" and "Gate/Door" is looked up below it. Without a
  // slash the whole path is the root's name.
  const auto is_meant = [&](const auto& root) { return root && root->name == path.substr(0, slash); };
  const auto root = std::ranges::find_if(roots_, is_meant);
  // An unknown root gives null without a message; only a miss below a known root is logged.
  if (path.empty() || root == roots_.end()) return nullptr;
  if (slash == path.npos) return root->Get();
  SceneObject* found = (*root)->Find(std::string(path.substr(slash + 1)));
  if (!found) DebugLog::LogErrorFormat("[SceneSchedulerNative.Find]no this gameObject:{0}", path);
  return found;
}

}  // namespace pelm
