#include "engine/asset/template.h"

#include "engine/asset/object_reader.h"

namespace engine {

std::shared_ptr<Template> Template::Read(const AssetFile& file) {
  ObjectReader reader(file);
  while (reader.Continue()) continue;
  auto objects = reader.Take();
  if (objects.size() != 1) throw std::runtime_error("a template is one object, not " + std::to_string(objects.size()));
  return std::make_shared<Template>(std::move(objects.front()), file.name);
}

void Template::Describe(TypeOf<Template>& type) {
  type.ForScripts("Engine")
      .Field<&Template::name>()
      .Computed("object", [](const Template& self) { return &self.object(); })
      .Method<&Template::Copy>()
      .Method<&Template::CopyTo>();
}

}  // namespace engine
