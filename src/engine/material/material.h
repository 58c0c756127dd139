#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/object.h"
#include "engine/type/seen.h"

namespace engine {

class Texture;

/// What decides over a look, by name. All of it is kept; the drawing reads the texture "_MainTex" and the colours
/// "_Color" and "_TintColor".
struct ShaderValues {
  std::map<std::string, float> floats;
  std::map<std::string, Vector4> vectors;
  std::map<std::string, Color> colors;
  std::map<std::string, std::shared_ptr<Texture>> textures;
  std::map<std::string, std::vector<float>> lists;  // a matrix stands here column by column

  bool operator==(const ShaderValues&) const = default;

  static void Describe(TypeOf<ShaderValues>& type);
};

/// What stands under a name, or what a new value is.
template <class T>
T ValueOf(const std::map<std::string, T>& values, const std::string& name) {
  auto found = values.find(name);
  return found != values.end() ? found->second : T{};
}

/// Values that hold for all materials: The<GlobalShaderValues>().floats["_Time"].
class GlobalShaderValues : public ShaderValues {};

/// How a surface looks.
class Material : public SharedObject {
 public:
  static constexpr int kOpaque = 2000, kTransparent = 3000, kOverlay = 4000;

  Material() = default;
  explicit Material(std::string shader, int queue = kOpaque) : shader(std::move(shader)), queue(queue) {}

  std::string name;
  /// "UI/Gray" shows no colours, "Particles/Add" adds light to what is behind it, and "UI/Overlay" lies over everything.
  /// Those of figures, "BrixGame/Character/Standard_Toon…", are seen from outside only. All others look alike.
  Seen<std::string> shader;
  /// The drawing goes by it: what lies above 2500 is drawn later, and lets shine through; from 4000 on it is solid again.
  Seen<int> queue = kOpaque;
  std::set<std::string> keywords;
  Seen<ShaderValues> values;

  std::shared_ptr<Material> Copy() const;

  static void Describe(TypeOf<Material>& type);
};

}  // namespace engine
