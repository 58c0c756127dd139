/*
 * Reads a scene file into a flat list of placed parts and paints the light and shadow on its
 * ground into a picture. The constructor walks the tree of objects with Read, which fills things_
 * and sun_; Paint then needs both, through LightOn. LightOn brings the sun and the corners of the
 * parts into the ground's own space, so that Paint can work there. Paint colours the picture, lays
 * the surfaces it belongs on, and scatters details in matching colours.
 */
#include "tools/scenery/scene.h"

#include <cmath>
#include <fstream>
#include <glm/ext/matrix_transform.hpp>
#include <sstream>

#include "engine/data/json.h"

namespace scenery {

using engine::Json;
using engine::Matrix4;

static std::string ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("can't read " + path);
  return (std::ostringstream() << file.rdbuf()).str();
}

// A missing entry gives otherwise; one that is there must hold three numbers.
static Vector3 VectorIn(const Json& object, const char* name, Vector3 otherwise) {
  const auto found = object.find(name);
  return found == object.end() ? otherwise
                               : Vector3((*found)[0].get<float>(), (*found)[1].get<float>(), (*found)[2].get<float>());
}

Scene::Scene(const std::string& sample, const std::string& name, const std::vector<Part>& parts) : parts_(parts) {
  const Json file = engine::ParseJson(ReadFile(sample + "/package/resources/scenes/" + name + ".scene.json"));
  for (const Json& object : file) Read(object, Matrix4(1));
}

void Scene::Read(const Json& object, const Matrix4& parent) {
  // Leaves out the whole branch, since the children are read further down.
  if (!object.value("active", true)) return;
  const engine::Quaternion rotation = engine::FromEuler(VectorIn(object, "rotation", engine::kZero));
  const Matrix4 moved =
      parent * glm::translate(Matrix4(1), VectorIn(object, "position", engine::kZero)) * glm::mat4_cast(rotation);
  const Matrix4 place = glm::scale(moved, VectorIn(object, "scale", engine::kOne));
  // A light is taken only while sun_ still points straight down, so later ones don't replace it.
  // Objects are read in file order, parents before children.
  if (object.contains("Light") && sun_ == -engine::kUp)
    sun_ = rotation * engine::kForward;  // the first is the brightest
  constexpr std::string_view kFolder = "scenery/";
  const std::string made_of = object.value("template", std::string());
  // "scenery/lamp" is kept as "lamp". Other objects aren't listed, but their children are still
  // read with their place.
  if (made_of.starts_with(kFolder)) things_.push_back({made_of.substr(kFolder.size()), place});
  if (const auto children = object.find("children"); children != object.end()) {
    for (const Json& child : *children) Read(child, place);
  }
}

Daylight Scene::LightOn(const Ground& ground) const {
  const auto found = std::ranges::find(things_, ground.name, &Placed::name);
  if (found == things_.end()) throw std::runtime_error("the scene " + ground.scene + " has no " + ground.name);
  const Matrix4 to_ground = glm::inverse(found->place);

  // With 0 as the fourth component the ground's position drops out and only its turn and scale act
  // on the direction. The corners below are points and take 1.
  Daylight light(ground.from, ground.to, Vector3(to_ground * engine::Vector4(sun_, 0)));
  for (const Placed& thing : things_) {
    const auto part = std::ranges::find(parts_, thing.name, &Part::name);
    // Names without a part are passed over quietly. A lamp must also have stays set, or its light
    // is skipped along with its shadow.
    if (part == parts_.end() || !part->stays) continue;
    std::vector<Vector3> corners = part->shape.Corners();
    for (Vector3& corner : corners) corner = to_ground * thing.place * engine::Vector4(corner, 1);
    light.Add(corners);
    if (thing.name == "lamp") light.AddLamp(to_ground * thing.place * engine::Vector4(0, 0, 0, 1), 4);
  }
  return light;
}

/// Covers it with squares: those that one can see through, or the others.
static void AddSurface(Sculpture& shape, const Ground& ground, bool is_clear) {
  // Rounding down makes squares of 1.25 or a little more: 10 by 6 gives 8 by 4 of them, each 1.25
  // by 1.5. A side shorter than 1.25 gives none.
  const Vector2 size = ground.to - ground.from, count = glm::floor(size / 1.25f);
  const auto point = [&](float column, float row) {
    const Vector2 part = Vector2(column, row) / count;
    return Sculpture::Point{ground.At(ground.from + size * part), {}, part};
  };
  // Looks at nine points, the corners, the middles of the edges and the centre. One that is even
  // slightly clear makes the whole square clear, so the two calls in Paint share out the squares
  // without overlap.
  const auto belongs = [&](float column, float row) {
    float alpha = 1;
    for (const float x : {0.0f, 0.5f, 1.0f}) {
      for (const float y : {0.0f, 0.5f, 1.0f})
        alpha = std::min(alpha, ground.look(ground.from + size * (Vector2(column + x, row + y) / count)).color.a);
    }
    return (alpha < 1) == is_clear;
  };
  for (float row = 0; row < count.y; ++row) {
    for (float column = 0; column < count.x; ++column) {
      if (!belongs(column, row)) continue;
      std::vector<std::vector<Sculpture::Point>> strip{{point(column, row)}, {point(column, row + 1)}};
      // Moves the outer loop's column along, so a run of squares becomes one strip. The column it
      // stops at doesn't belong, so the outer step may skip it.
      for (; column < count.x && belongs(column, row); ++column) {
        strip[0].push_back(point(column + 1, row));
        strip[1].push_back(point(column + 1, row + 1));
      }
      shape.AddSheet(strip, {});
    }
  }
}

Scene::Painted Scene::Paint(const Ground& ground) const {
  const Daylight light = LightOn(ground);
  Painted painted;
  const Vector2 size = ground.to - ground.from;
  const int width = static_cast<int>(size.x * ground.fineness), height = static_cast<int>(size.y * ground.fineness);
  painted.picture = std::make_shared<engine::Texture>(width, height);
  const auto shown = [&](Vector2 place) {
    Color color{0, 0, 0, 0};
    // A quarter of a pixel: the four looks around the centre are averaged, which smooths the edges
    // between colours. The light is worked out once, at the centre.
    const float near = 0.25f / ground.fineness;
    for (const Vector2 step :
         {Vector2(-near, -near), Vector2(-near, near), Vector2(near, -near), Vector2(near, near)}) {
      const Color part = ground.look(place + step).color;
      color = {color.r + part.r / 4, color.g + part.g / 4, color.b + part.b / 4, color.a + part.a / 4};
    }
    const Color shine = light.On(ground.At(place), ground.NormalAt(place));
    return Color{color.r * shine.r, color.g * shine.g, color.b * shine.b, color.a};
  };
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const Color color = shown(ground.from + (Vector2(x, y) + 0.5f) / ground.fineness);
      const auto byte = [](float value) {
        // Clamped first, because bright sun can lift a colour above 1, and a value over 255 would
        // wrap around in a byte.
        return static_cast<uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
      };
      painted.picture->Set(x, y, {byte(color.r), byte(color.g), byte(color.b), byte(color.a)});
    }
  }

  AddSurface(painted.land, ground, false);
  AddSurface(painted.shore, ground, true);

  Builder build(painted.details);
  Chance chance(1);
  for (int i = 0; i < ground.details; ++i) {
    const Vector2 place = ground.from + size * Vector2(chance.Between(0, 1), chance.Between(0, 1));
    const Color color = shown(place);
    // Spots that are partly clear get nothing, so fewer than ground.details may appear. The colour
    // already has the light in it, so a detail in shadow is as dark as the ground below.
    if (color.a > 0.95f) ground.detail(build, ground.At(place), {color.r, color.g, color.b, 1}, chance);
  }
  return painted;
}

}  // namespace scenery
