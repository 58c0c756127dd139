#pragma once

#include <string>

#include "engine/data/json_forward.h"
#include "engine/material/texture.h"
#include "tools/scenery/grounds.h"
#include "tools/scenery/parts.h"

namespace scenery {

/// Where the parts stand in a scene of the sample, as its file says.
class Scene {
 public:
  Scene(const std::string& sample, const std::string& name, const std::vector<Part>& parts);

  /// The ground with the light of this scene: a picture, surfaces for it, and the small things that lie there.
  struct Painted {
    std::shared_ptr<engine::Texture> picture;
    Sculpture land{{}}, shore{{}}, details{{}};  // the sea shines through the shore
  };
  Painted Paint(const Ground& ground) const;

 private:
  struct Placed {
    std::string name;
    engine::Matrix4 place;
  };
  void Read(const engine::Json& object, const engine::Matrix4& parent);
  Daylight LightOn(const Ground& ground) const;

  const std::vector<Part>& parts_;
  Vector3 sun_{0, -1, 0};
  std::vector<Placed> things_;
};

}  // namespace scenery
