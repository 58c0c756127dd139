#pragma once

#include <string>

#include "engine/type/ref.h"
#include "engine/type/type_of.h"

namespace engine {
class SceneObject;
}

namespace pelm {

class DollControl;

/// Shows one character on a panel. Another one takes its place.
class ShowCharacterModel : public engine::SharedObject {
 public:
  static ShowCharacterModel& GetInst();
  ~ShowCharacterModel() override { HidePlayerModel(); }

  /// Nothing happens if that model is shown already. The scale is in percent.
  void ShowPlayerModel(const std::string& model, int scale, const std::string& name, engine::SceneObject* parent);
  void HidePlayerModel();

  static void Describe(engine::TypeOf<ShowCharacterModel>& type);

 private:
  engine::Ref<DollControl> doll_;
};

}  // namespace pelm
