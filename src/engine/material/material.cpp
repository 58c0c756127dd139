/*
 * Describes materials and their values to the type system, copies them, and gives scripts access
 * by name. One Get and one Set template serve floats, vectors, colours and textures: a member
 * pointer chooses the map, and the item type follows from that.
 */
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

// Copies member by member, so a new one has to be added here too.
std::shared_ptr<Material> Material::Copy() const {
  auto copy = std::make_shared<Material>(shader, queue);
  copy->name = name;
  copy->keywords = keywords;
  copy->values = values;
  return copy;
}

static std::vector<std::string> Keywords(const Material& self) { return {self.keywords.begin(), self.keywords.end()}; }
// The set sorts and drops doubles: b, a, b reads back as a, b.
static void SetKeywords(Material& self, std::vector<std::string> all) { self.keywords = {all.begin(), all.end()}; }

// For &ShaderValues::floats this is float.
template <auto map>
using Item = typename std::remove_reference_t<decltype(ShaderValues().*map)>::mapped_type;

// An unknown name gives an empty value, such as 0 or no texture, and adds nothing to the map.
template <auto map>
static Item<map> Get(const Material& self, std::string name) {
  return ValueOf((*self.values).*map, name);
}

template <auto map>
static void Set(Material& self, std::string name, Item<map> value) {
  (self.values.Edit().*map)[name] = std::move(value);
}

void Material::Describe(TypeOf<Material>& type) {
  type.ForScripts("Engine")
      .Field<&Material::name>()
      .Field<&Material::shader>()
      .Field<&Material::queue>()
      .Property("keywords", Keywords, SetKeywords)
      .Field<&Material::values>()
      .Constructor<>()
      .Method<&Material::Copy>()
      .Method("GetFloat", Get<&ShaderValues::floats>)
      .Method("SetFloat", Set<&ShaderValues::floats>)
      .Method("GetVector", Get<&ShaderValues::vectors>)
      .Method("SetVector", Set<&ShaderValues::vectors>)
      .Method("GetColor", Get<&ShaderValues::colors>)
      .Method("SetColor", Set<&ShaderValues::colors>)
      .Method("GetTexture", Get<&ShaderValues::textures>)
      .Method("SetTexture", Set<&ShaderValues::textures>);
}

}  // namespace engine
