#pragma once

#include <memory>

#include "engine/material/texture.h"

namespace figures {

/// A face on a transparent ground, to be laid over a head.
struct FaceLook {
  engine::Color brows, skin;
  bool smiles = false;
  bool is_old = false;  // with bushy brows, and no mouth to be seen under the beard
};
std::shared_ptr<engine::Texture> DrawFace(const FaceLook& look);

engine::Color Lighter(engine::Color color, float by);  // or darker

/// A soft dark spot, for the ground under somebody.
std::shared_ptr<engine::Texture> DrawSpot();

}  // namespace figures
