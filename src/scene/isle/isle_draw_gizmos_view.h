#pragma once

#include <string>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// For developers: shows where the places of the isle are. The command IsleTags puts a ball on each child of its
/// object, in the colour of the place's level, which stands in its name: "Camp@3".
class IsleDrawGizmosView : public engine::Behaviour {
 public:
  void CreateTags();  // once
  void DrawTag(engine::Vector3 position, int level);
  static int LevelOf(const std::string& place);  // 0 without one

 private:
  void OnStart() override;

  bool has_tags_ = false;
};

}  // namespace pelm
