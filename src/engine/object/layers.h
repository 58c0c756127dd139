#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/service.h"

namespace engine {

/// The names of the 32 layers that scene objects, cameras and colliders sort the world by.
class Layers {
 public:
  static constexpr int kCount = 32;

  void Name(int layer, std::string name) { names_.at(layer) = std::move(name); }
  const std::string& NameOf(int layer) const { return names_.at(layer); }  // empty if it has none
  std::optional<int> Find(std::string_view name) const;

 private:
  std::array<std::string, kCount> names_{"Default", "", "", "", "", "UI"};
};

}  // namespace engine
