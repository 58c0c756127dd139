#pragma once

#include "engine/math/math.h"
#include "engine/type/type_of.h"

namespace pelm {

/// How the battle camera looks at somebody.
struct offset_cfg {
  engine::Vector3 vectorOffset{0, 0, 0};    // from the camera to what it looks at, in the direction of the look
  engine::Vector3 rotationOffset{0, 0, 0};  // degrees
  float vectorSmooth = 0;                   // seconds until it is at its place
  float rotationSmooth = 0;                 // seconds until it has turned

  static void Describe(engine::TypeOf<offset_cfg>& type) {
    type.Field<&offset_cfg::vectorOffset>()
        .Field<&offset_cfg::rotationOffset>()
        .Field<&offset_cfg::vectorSmooth>()
        .Field<&offset_cfg::rotationSmooth>();
  }
};

}  // namespace pelm
