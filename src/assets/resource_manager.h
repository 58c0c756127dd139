#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/asset/resources.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Hands out what lies in the asset bundles. There are no bundles yet: what would lie
/// in them is looked for in the package's folder "bundles", and it doesn't become ready by itself.
class ResourceManager : public engine::Behaviour {
 public:
  static ResourceManager& GetInst();  // made on first use; survives scene changes

  /// Starts the bundles and calls when they are there; at once if they already are.
  void LoadResource(std::function<void()> completion);
  bool ResourceLoadOk = false;

  /// Gets a template out of its bundle and calls with it, in a later frame. Gives the request's number.
  using PrefabCallback = std::function<void(engine::Object* prefab)>;
  static int LoadPrefabAsync(const std::string& name, PrefabCallback callback = {});
  static void CloseCallBack(int request);                // the request is given up
  static void ReleaseResource(const std::string& name);  // once for each request that was answered

  /// The bytes of a data table: "client/PrefabDict". None if there is none.
  static std::optional<std::string> LoadConfigBytes(const std::string& path);

  /// An asset of the package itself.
  template <class T>
  static std::shared_ptr<T> LoadFromLocalRes(const std::string& path) {
    return engine::The<engine::Resources>().Load<T>(path);
  }

  static void Reset();  // forgets all requests
};

}  // namespace pelm
