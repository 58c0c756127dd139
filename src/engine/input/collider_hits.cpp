/*
 * Turns a pixel into a ray for each active camera that shows it on the screen, and appends what
 * the rays meet as hits that aren't interface.
 */
#include "engine/input/collider_hits.h"

#include <algorithm>

#include "engine/physics/collider_2d.h"
#include "engine/physics/physics.h"

namespace engine {

void AddColliderHits(Vector2 pixel, std::vector<PointerHit>& hits) {
  std::vector<Camera*> cameras = Camera::AllActive();
  std::erase_if(cameras, [&](Camera* camera) { return camera->target || !camera->PixelRect().Contains(pixel); });
  std::ranges::stable_sort(cameras, std::greater(), &Camera::depth);
  for (Camera* camera : cameras) {
    Ray ray = camera->ScreenRay(pixel);
    std::vector<RayHit> met = The<Physics>().RaycastAll(ray, camera->far_plane, camera->culling_mask);
    std::ranges::copy(Collider2D::RaycastAll(ray, camera->culling_mask), std::back_inserter(met));
    // Stable, so at equal distance a hit in space stays ahead of one in the plane, which was
    // appended after it.
    std::ranges::stable_sort(met, std::less(), &RayHit::distance);
    for (const RayHit& hit : met) hits.push_back({hit.object, camera, false});
  }
}

}  // namespace engine
