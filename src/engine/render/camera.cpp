/*
 * Converts points between world, viewport and pixels, builds the matrices for drawing and keeps
 * the list of cameras that are on. PixelRect and HalfExtent carry the rest: the first says which
 * pixels the camera covers, the second how much it sees at a distance. Points go from world to
 * viewport to screen, and back by the same steps reversed. The object's position and rotation
 * count in this, but its scale doesn't.
 */
#include "engine/render/camera.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>

#include "engine/base/service.h"
#include "engine/device/device.h"
#include "engine/object/active_list.h"
#include "engine/object/scene_object.h"
#include "engine/render/screen.h"

namespace engine {

static ActiveList<Camera> active_cameras;

const std::vector<Camera*>& Camera::AllActive() { return active_cameras.All(); }

Camera* Camera::Main() {
  auto is_main = [](Camera* camera) { return camera->object().tag == "MainCamera"; };
  auto found = std::ranges::find_if(AllActive(), is_main);
  return found == AllActive().end() ? nullptr : *found;
}

void Camera::TurnedOn() { active_cameras.Join(*this); }
void Camera::TurnedOff() { active_cameras.Leave(*this); }

bool Camera::HasSmoothEdges() const {
  return target ? target->samples > 1 : smooth_edges && The<Quality>().samples > 1;
}

// Cuts the viewport to the target. The upper limits are clamped from the lower ones, so the size
// is never negative: x = 0.75 with a width of 0.5 on 800 pixels gives 200 pixels from 600 on.
Rect Camera::PixelRect() const {
  Vector2 size = target ? target->Size() : The<Screen>().Size();
  float left = std::clamp(viewport.x, 0.0f, 1.0f), right = std::clamp(viewport.Right(), left, 1.0f);
  float bottom = std::clamp(viewport.y, 0.0f, 1.0f), top = std::clamp(viewport.Top(), bottom, 1.0f);
  return {left * size.x, bottom * size.y, (right - left) * size.x, (top - bottom) * size.y};
}

// An empty rectangle counts as square, which avoids a division by zero.
float Camera::Aspect() const {
  Rect pixels = PixelRect();
  return pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1;
}

// A perspective view widens with distance: 90 degrees at a distance of 10 give a half height of
// 10. An orthographic one ignores the distance.
Vector2 Camera::HalfExtent(float distance) const {
  float height = orthographic ? half_height : std::tan(field_of_view / 2 / kDegrees) * distance;
  return {height * Aspect(), height};
}

/// Keeps a division finite, and its sign.
static float Divisor(float value) { return std::abs(value) < 1e-6f ? std::copysign(1e-6f, value) : value; }

// With 90 degrees and a square picture, (5, 0, 10) before the camera has x = 0.5 + 5 / 20 = 0.75.
// At z = -10 the half extent turns negative and x becomes 0.25, the mirrored point.
Vector3 Camera::WorldToViewport(Vector3 world) const {
  Vector3 seen = glm::inverse(object().Rotation()) * (world - object().Position());
  Vector2 half = HalfExtent(seen.z);
  return {0.5f + seen.x / Divisor(2 * half.x), 0.5f + seen.y / Divisor(2 * half.y), seen.z};
}

// Needs the distance in z to undo the perspective. At z = 0 every point of a perspective view
// falls on the camera itself.
Vector3 Camera::ViewportToWorld(Vector3 point) const {
  Vector2 half = HalfExtent(point.z);
  Vector3 seen{(2 * point.x - 1) * half.x, (2 * point.y - 1) * half.y, point.z};
  return object().Position() + object().Rotation() * seen;
}

Vector3 Camera::ViewportToScreen(Vector3 point) const {
  Rect pixels = PixelRect();
  return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vector3 Camera::ScreenToViewport(Vector3 screen) const {
  Rect pixels = PixelRect();
  return {(screen.x - pixels.x) / Divisor(pixels.width), (screen.y - pixels.y) / Divisor(pixels.height), screen.z};
}

Vector3 Camera::WorldToScreen(Vector3 world) const { return ViewportToScreen(WorldToViewport(world)); }
Vector3 Camera::ScreenToWorld(Vector3 screen) const { return ViewportToWorld(ScreenToViewport(screen)); }

Ray Camera::ScreenRay(Vector2 pixel) const {
  Vector3 start = ScreenToWorld({pixel, near_plane});
  // Rays of an orthographic camera are parallel. For a perspective one, two points under the same
  // pixel, one unit of depth apart, give the direction.
  Vector3 direction = orthographic ? object().Forward() : Normalized(ScreenToWorld({pixel, near_plane + 1}) - start);
  return {start, direction};
}

Matrix4 Camera::View() const {
  return glm::translate(glm::mat4_cast(glm::inverse(object().Rotation())), -object().Position());
}

Matrix4 Camera::Projection() const {
  if (!orthographic) return glm::perspectiveLH_NO(field_of_view / kDegrees, Aspect(), near_plane, far_plane);
  // The distance doesn't matter in this branch, so 0 will do.
  Vector2 half = HalfExtent(0);
  return glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, near_plane, far_plane);
}

Matrix4 Camera::ToPixels() const {
  Rect pixels = PixelRect();
  // Scales by half the size and moves to the centre: for 800 pixels from 0 on, -1 becomes 0 and 1
  // becomes 800. Depth stays as it is. After a perspective projection the result must still be
  // divided by its w.
  Matrix4 from_unit(1);  // from -1..1
  from_unit[0][0] = pixels.width / 2;
  from_unit[1][1] = pixels.height / 2;
  from_unit[3] = Vector4(pixels.Center(), 0, 1);
  return from_unit * Projection() * View();
}

void Camera::CopyFrom(const Camera& other) {
  // Copies what Describe lists as fields, so a new setting must be described there to be taken
  // over. Fields without a copy function are passed over.
  for (const Field& field : Type::Of<Camera>().Fields()) {
    if (field.copy) field.copy(static_cast<const Object*>(&other), static_cast<Object*>(this));
  }
}

void Camera::Describe(TypeOf<Camera>& type) {
  type.ForScripts("Engine")
      .Field<&Camera::orthographic>()
      .Field("halfHeight", &Camera::half_height)
      .Field("fieldOfView", &Camera::field_of_view)
      .Field("nearPlane", &Camera::near_plane)
      .Field("farPlane", &Camera::far_plane)
      .Field<&Camera::depth>()
      .Field("cullingMask", &Camera::culling_mask)
      .Field<&Camera::clear>()
      .Field<&Camera::background>()
      .Field<&Camera::viewport>()
      .Field<&Camera::target>()
      .Field<&Camera::hdr>()
      .Field("smoothEdges", &Camera::smooth_edges)
      .Field("occlusionCulling", &Camera::occlusion_culling)
      .Field("depthTextures", &Camera::depth_textures)
      .Computed("aspect", &Camera::Aspect)
      .Method<&Camera::Render>()
      .Method<&Camera::CopyFrom>()
      .Method<&Camera::WorldToScreen>()
      .Method<&Camera::ScreenToWorld>()
      .Method<&Camera::WorldToViewport>()
      .Method<&Camera::ViewportToWorld>()
      .Static<&Camera::Main>();
}

}  // namespace engine
