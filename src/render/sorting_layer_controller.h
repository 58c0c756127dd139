#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Gives all renderers at and below its object a place in the order of what lets shine through: particles before a
/// panel, or behind it.
class SortingLayerController : public engine::Behaviour {
 public:
  std::string sortingLayer = "Default";
  int sortingOrder = 0;

  void Apply();  // done by itself at the start

  static void Describe(engine::TypeOf<SortingLayerController>& type);

 private:
  void OnStart() override { Apply(); }
};

}  // namespace pelm
