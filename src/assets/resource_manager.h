#pragma once

#include <functional>

#include "engine/object/behaviour.h"

namespace pelm {

/// Hands out what lies in the asset bundles. There are no bundles yet, so it doesn't become ready by itself.
class ResourceManager : public engine::Behaviour {
 public:
  static ResourceManager& GetInst();  // made on first use; survives scene changes

  /// Starts the bundles and calls when they are there; at once if they already are.
  void LoadResource(std::function<void()> completion);
  bool ResourceLoadOk = false;

  static void Reset() {}  // forgets all requests
};

}  // namespace pelm
