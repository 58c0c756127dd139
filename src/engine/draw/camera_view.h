#pragma once

#include <array>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/renderer.h"
#include "engine/render/sky.h"

namespace engine {

/// What one camera sees: the world, and the canvases before it. It is kept from look to look, and only what has changed
/// is made anew.
class CameraView {
 public:
  explicit CameraView(const Camera& camera) : camera_(&camera) {}
  CameraView(const CameraView&) = delete;
  const Camera* camera() const { return camera_; }

  /// Whether anything but the canvases may look different from the last time that it was added to a picture.
  bool MayHaveChanged() const { return is_lively_ || !(Look() == seen_); }
  void AddTo(Picture& picture);

 private:
  using Items = std::vector<std::shared_ptr<const Item>>;

  /// All that decides over what the camera sees, besides the canvases.
  struct Signs {
    Matrix4 to_pixels{1};
    Region clip;
    uint32_t layers = 0;
    Camera::Clear clear = Camera::Clear::Nothing;
    Color background;
    bool is_smooth = false;
    uint64_t renderers = 0, settings = 0, textures = 0;
    Environment environment;
    std::vector<std::pair<uint32_t, Lighting::Lamp>> lamps;  // each with the layers that it falls on
    bool operator==(const Signs&) const = default;
  };
  Signs Look() const;

  /// Something that is drawn as one: a renderer, or a layer of the canvases.
  struct Thing {
    const Items* items;              // which this view keeps, or the layer
    std::string_view sorting_layer;  // the empty name comes first
    int order, queue;
    float distance;
    using Rank = std::tuple<int, std::string_view, int, int>;
    Rank RankBefore(float canvas) const;
  };
  struct Kept {
    Items items;
    Thing thing;
    uint32_t latest_look;  // when it was there
    bool lasts = false;    // until the renderer changes, or anything else than renderers does
  };

  void RefreshBackground();
  Item SkyItem(const Sky& sky) const;
  void RefreshWorld(uint64_t since);  // renderers that last stay as they are if they haven't changed since then
  void Refresh(Renderer& renderer, Kept& kept);
  size_t RefreshItems(const Renderer& renderer, const Renderer::Appearance& appearance, Items& items);
  std::shared_ptr<const Lighting> LightOn(int layer);
  float DistanceOf(const SceneObject& object) const;

  const Camera* camera_;
  Signs seen_;
  bool is_lively_ = true;  // something changes by itself
  bool is_still_ = false;  // only renderers have changed since the last look
  Items background_;
  std::unordered_map<const Renderer*, Kept> renderers_;
  uint32_t look_ = 0;
  std::vector<Thing> world_;
  Items shadows_;
  std::array<std::shared_ptr<const Lighting>, 32> light_;  // by layer
  uint32_t lit_ = 0;                                       // the layers whose light is up to date
};

}  // namespace engine
