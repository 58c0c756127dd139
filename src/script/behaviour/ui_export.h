#pragma once

#include <string>
#include <vector>

#include "engine/object/component.h"

namespace pelm {

/// What the makers of a template have noted for their own tools. The client doesn't use it.
class UIExport : public engine::Component {
 public:
  struct ExportInfo {
    engine::Ref<engine::SceneObject> obj;
    std::string name, type;
    static void Describe(engine::TypeOf<ExportInfo>& type);
  };
  std::vector<ExportInfo> exportGameobject;
  std::string exportPath;

  static void Describe(engine::TypeOf<UIExport>& type);
};

}  // namespace pelm
