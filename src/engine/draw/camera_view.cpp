#include "engine/draw/camera_view.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/base/service.h"
#include "engine/draw/canvas_view.h"
#include "engine/draw/picture.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/renderer.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

/// Something that is drawn as one.
struct Item {
  Renderer* renderer = nullptr;
  Renderer::Appearance appearance;
  std::vector<Shown> graphics;  // of one canvas, where it is no renderer

  std::string layer;  // among the sorting layers, the empty name comes first
  int order = 0, queue = Material::kTransparent;
  float distance = 0;

  auto Rank() const { return std::tie(layer, order, queue); }
};

/// Light as it falls on a layer.
class Lighting {
 public:
  explicit Lighting(int layer) {
    for (const Light* light : Light::AllActive()) {
      if (!(light->culling_mask >> layer & 1)) continue;
      const Color& color = light->color;
      lamps_.push_back({-light->object().Forward(), Vector3(color.r, color.g, color.b) * light->intensity});
    }
    if (lamps_.empty())
      lamps_.push_back({Normalized({-0.4f, 0.8f, -0.5f}), Vector3(0.6f)});  // so that shapes can be told
  }

  Vector3 On(Vector3 normal) const {
    const Color& ambient = The<Environment>().ambient;
    Vector3 sum(ambient.r, ambient.g, ambient.b);
    for (const auto& [towards, color] : lamps_) sum += color * std::max(0.0f, glm::dot(normal, towards));
    return sum;
  }

 private:
  std::vector<std::pair<Vector3, Vector3>> lamps_;  // the way to each, and its color
};

/// The look of a renderer's part: its own values go before those of the material.
struct Surface {
  Surface(const Material& material, const Renderer& renderer, const std::shared_ptr<Texture>& own_texture)
      : texture(own_texture) {
    for (const ShaderValues* values : {&renderer.overrides, &material.values}) {
      auto found = values->textures.find("_MainTex");
      if (!texture && found != values->textures.end()) texture = found->second;
    }
    for (const char* name : {"_Color", "_TintColor"}) {
      for (const ShaderValues* values : {&renderer.overrides, &material.values}) {
        auto found = values->colors.find(name);
        if (found == values->colors.end()) continue;
        color = {color.r * found->second.r, color.g * found->second.g, color.b * found->second.b,
                 color.a * found->second.a};
        break;
      }
    }
    look = LookOf(material);
    look.depth = material.queue > 2500 ? Look::Depth::Test : Look::Depth::TestAndWrite;
  }

  std::shared_ptr<Texture> texture;
  Color color;
  Look look;
};

Matrix4 ToPixels(const Camera& camera) {
  Rect pixels = camera.PixelRect();
  Matrix4 from_unit(1);  // from -1..1
  from_unit[0][0] = pixels.width / 2;
  from_unit[1][1] = pixels.height / 2;
  from_unit[3] = Vector4(pixels.Center(), 0, 1);
  return from_unit * camera.Projection() * camera.View();
}

std::vector<Item> ItemsFor(const Camera& camera) {
  std::vector<Item> items;
  Vector3 eye = camera.object().Position(), forward = camera.object().Forward();
  for (Renderer* renderer : Renderer::AllActive()) {
    if (!(camera.culling_mask >> renderer->object().layer & 1)) continue;
    Item item{renderer, renderer->SeenFrom(camera)};
    if (!item.appearance.mesh || item.appearance.mesh->vertices.empty()) continue;
    if (renderer->sorting_layer != "Default") item.layer = renderer->sorting_layer;
    item.order = renderer->order;
    auto material = renderer->SharedMaterial();
    item.queue = material ? material->queue : renderer->DefaultMaterial().queue;
    item.distance = glm::dot(renderer->object().Position() - eye, forward);
    items.push_back(std::move(item));
  }
  for (std::vector<Shown>& graphics : CanvasesOf(camera)) {
    Canvas& canvas = *graphics[0].canvas;
    Item item{.graphics = std::move(graphics)};
    item.order = canvas.order;
    item.distance = glm::dot(canvas.object().Position() - eye, forward);
    items.push_back(std::move(item));
  }
  std::ranges::stable_sort(items, [](const Item& a, const Item& b) {
    if (a.Rank() != b.Rank()) return a.Rank() < b.Rank();
    return a.distance > b.distance;  // what lets shine through goes over what is behind it
  });
  return items;
}

/// A veil over a surface, the thicker the farther away each corner is.
std::vector<Picture::Corner> Fogged(std::vector<Picture::Corner> corners) {
  const Environment& environment = The<Environment>();
  for (Picture::Corner& corner : corners) {
    float way = environment.fog_end - environment.fog_start;
    corner.color = environment.fog;
    corner.color.a = way > 0 ? std::clamp((corner.position.w - environment.fog_start) / way, 0.0f, 1.0f) : 1;
  }
  return corners;
}

void AddRenderer(Picture& picture, const Item& item, const Matrix4& to_pixels) {
  const Mesh& mesh = *item.appearance.mesh;
  const Matrix4 to_world = item.appearance.to_world, to_target = to_pixels * to_world;
  const glm::mat3 turn(to_world);
  const Lighting lighting(item.renderer->object().layer);
  std::vector<Picture::Corner> corners(mesh.vertices.size());
  for (size_t i = 0; i < corners.size(); ++i) {
    Color color = i < mesh.colors.size() ? mesh.colors[i] : Color{};
    if (i < mesh.normals.size()) {
      Vector3 light = lighting.On(Normalized(turn * mesh.normals[i]));
      color = {color.r * light.x, color.g * light.y, color.b * light.z, color.a};
    }
    corners[i] = {to_target * Vector4(mesh.vertices[i], 1), color, i < mesh.uvs.size() ? mesh.uvs[i] : Vector2(0)};
  }

  const auto& materials = item.renderer->SharedMaterials();
  for (size_t i = 0; i < std::max(mesh.parts.size(), materials.size()) && !mesh.parts.empty(); ++i) {
    const Material* material = i < materials.size() ? materials[i].get() : nullptr;
    if (!material && !materials.empty()) continue;
    Surface surface(material ? *material : item.renderer->DefaultMaterial(), *item.renderer, item.appearance.texture);
    std::vector<Picture::Corner> tinted = corners;
    for (Picture::Corner& corner : tinted) {
      Color& color = corner.color;
      color = {color.r * surface.color.r, color.g * surface.color.g, color.b * surface.color.b,
               color.a * surface.color.a};
    }
    const std::vector<int>& part = mesh.parts[std::min(i, mesh.parts.size() - 1)];
    picture.Add(tinted, part, surface.texture, surface.look);
    if (The<Environment>().has_fog && surface.look.depth == Look::Depth::TestAndWrite) {
      picture.Add(Fogged(std::move(tinted)), part, nullptr, {.depth = Look::Depth::Test});
    }
  }
}

}  // namespace

void AddView(Picture& picture, const Camera& camera) {
  Rect pixels = camera.PixelRect();
  auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
  picture.Clip({whole(pixels.x), whole(pixels.y), whole(pixels.Right()), whole(pixels.Top())});
  if (camera.clear == Camera::Clear::Skybox || camera.clear == Camera::Clear::Color) {
    Color background = camera.background;
    if (!camera.target) background.a = 1;
    picture.Fill(background);
  }
  if (camera.clear != Camera::Clear::Nothing) picture.ForgetDepth();

  Matrix4 to_pixels = ToPixels(camera);
  for (const Item& item : ItemsFor(camera)) {
    if (item.renderer)
      AddRenderer(picture, item, to_pixels);
    else
      AddGraphics(picture, item.graphics, to_pixels);
  }
}

}  // namespace engine
