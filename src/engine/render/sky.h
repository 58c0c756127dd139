#pragma once

#include "engine/material/texture.h"
#include "engine/object/component.h"
#include "engine/type/seen.h"

namespace engine {

/// Surrounds the world with a picture, where a camera clears with the sky.
class Sky : public Component {
 public:
  /// All around, twice as wide as high. Its middle lies straight ahead, and its upper edge above.
  Seen<std::shared_ptr<Texture>> picture;

  static const Sky* Current();  // the latest that was switched on

  static void Describe(TypeOf<Sky>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

}  // namespace engine
