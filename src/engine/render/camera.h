#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/material/texture.h"
#include "engine/object/component.h"

namespace engine {

struct Ray {
  Vector3 origin, direction;
  Vector3 At(float distance) const { return origin + direction * distance; }
};

/// An eye on the scene. It looks along its object's forward direction.
class Camera : public Component {
 public:
  /// The first active one with the tag "MainCamera".
  static Camera* Main();
  static const std::vector<Camera*>& AllActive();  // in order of switching on

  bool orthographic = false;
  float half_height = 5;     // of what an orthographic one sees
  float field_of_view = 60;  // of a perspective one, top to bottom
  float near_plane = 0.3f, far_plane = 1000;

  float depth = 0;              // cameras draw in this order
  uint32_t culling_mask = ~0u;  // the layers that it sees
  enum class Clear { Skybox = 1, Color = 2, Depth = 3, Nothing = 4 };
  Clear clear = Clear::Skybox;
  engine::Color background{0.19f, 0.3f, 0.47f, 0};
  Rect viewport{0, 0, 1, 1};              // part of the target
  std::shared_ptr<RenderTexture> target;  // null: the screen

  bool smooth_edges = true;  // on the screen, if the quality allows it; textures say themselves how smooth they are
  bool HasSmoothEdges() const;

  // Kept for those who ask. The picture doesn't depend on them.
  bool hdr = true, occlusion_culling = true;
  int depth_textures = 0;

  /// Takes over everything above, but not its object's place.
  void CopyFrom(const Camera& other);

  // Pixels count from the lower left corner of the target, viewport points from 0 to 1; z is the distance before the
  // camera. A point behind it has finite, mirrored coordinates and a negative z.
  Vector3 WorldToScreen(Vector3 world) const;
  Vector3 ScreenToWorld(Vector3 screen) const;
  Vector3 WorldToViewport(Vector3 world) const;
  Vector3 ViewportToWorld(Vector3 viewport) const;
  Vector3 ScreenToViewport(Vector3 screen) const;
  Vector3 ViewportToScreen(Vector3 viewport) const;
  Ray ScreenRay(Vector2 pixel) const;  // starts on the near plane

  Rect PixelRect() const;  // the part of the target that it draws into
  float Aspect() const;
  Matrix4 View() const;        // from the world to its own space: x right, y up, z forward
  Matrix4 Projection() const;  // from there to -1..1 on all axes
  Matrix4 ToPixels() const;    // from the world to its target, with depth from -1 to 1

  /// Draws into its target now, besides what every frame brings. The work is done in "engine/draw".
  void Render();

  static void Describe(TypeOf<Camera>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
  Vector2 HalfExtent(float distance) const;  // of what it sees there
};

}  // namespace engine
