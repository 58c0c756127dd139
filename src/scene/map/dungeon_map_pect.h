#pragma once

#include "engine/object/component.h"

namespace pelm {

/// A number that a map has for scripts.
class DungeonMapPect : public engine::Component {
 public:
  float AreaPect() const { return m_AreaPect; }

  static void Describe(engine::TypeOf<DungeonMapPect>& type);

 private:
  float m_AreaPect = -1;
};

}  // namespace pelm
