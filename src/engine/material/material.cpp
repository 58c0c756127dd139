#include "engine/material/material.h"

#include "engine/material/texture.h"
#include "engine/type/type_of.h"

namespace engine {

void ShaderValues::Describe(TypeOf<ShaderValues>& type) {
  type.Field<&ShaderValues::floats>()
      .Field<&ShaderValues::vectors>()
      .Field<&ShaderValues::colors>()
      .Field<&ShaderValues::textures>()
      .Field<&ShaderValues::lists>();
}

std::shared_ptr<Material> Material::Copy() const {
  auto copy = std::make_shared<Material>(shader, queue);
  copy->name = name;
  copy->keywords = keywords;
  copy->values = values;
  return copy;
}

static std::vector<std::string> Keywords(const Material& self) { return {self.keywords.begin(), self.keywords.end()}; }
static void SetKeywords(Material& self, std::vector<std::string> all) { self.keywords = {all.begin(), all.end()}; }

void Material::Describe(TypeOf<Material>& type) {
  type.ForScripts("Engine").Field<&Material::name>()
      .Field<&Material::shader>()
      .Field<&Material::queue>()
      .Property("keywords", Keywords, SetKeywords)
      .Field<&Material::values>()
      .Constructor<>()
      .Method<&Material::Copy>()
      .Method("GetFloat", [](Material& self, std::string name) { return self.values.floats[name]; })
      .Method("SetFloat", [](Material& self, std::string name, float value) { self.values.floats[name] = value; })
      .Method("GetVector", [](Material& self, std::string name) { return self.values.vectors[name]; })
      .Method("SetVector", [](Material& self, std::string name, Vector4 value) { self.values.vectors[name] = value; })
      .Method("GetColor", [](Material& self, std::string name) { return self.values.colors[name]; })
      .Method("SetColor", [](Material& self, std::string name, Color value) { self.values.colors[name] = value; })
      .Method("GetTexture", [](Material& self, std::string name) { return self.values.textures[name]; })
      .Method("SetTexture", [](Material& self, std::string name, std::shared_ptr<Texture> value) {
        self.values.textures[name] = std::move(value);
      });
}

}  // namespace engine
