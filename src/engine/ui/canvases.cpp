#include "engine/ui/canvases.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/graphics/mask.h"

namespace engine {

Canvases::Canvases() { The<Pointers>().Add(*this); }

void Canvases::Add(Canvas& canvas) {
  active_.push_back(&canvas);
  Change();
}

void Canvases::Remove(Canvas& canvas) {
  std::erase(active_, &canvas);
  Change();
}

void Canvases::Fit() {
  for (Canvas* canvas : active_) canvas->Fit();
}

std::vector<Canvases::Settings> Canvases::CurrentSettings() const {
  std::vector<Settings> all;
  all.reserve(active_.size());
  for (Canvas* canvas : active_) {
    const Camera* eye = canvas->Eye();
    all.push_back({eye, eye ? eye->depth : 0, canvas->order, canvas->own_order});
  }
  return all;
}

const std::vector<Shown>& Canvases::BackToFront() {
  std::vector<Settings> settings = CurrentSettings();
  if (!is_stale_ && settings == gathered_with_) return shown_;
  is_stale_ = false;
  gathered_with_ = std::move(settings);

  layers_.clear();
  for (Canvas* canvas : active_) {
    if (&canvas->Outermost() != canvas) continue;
    layers_.push_back({canvas, canvas->order});
    Gather(canvas->object(), layers_.size() - 1, {.canvas = canvas});
  }
  // What cameras show lies behind what the screen itself shows.
  std::ranges::stable_sort(layers_, {}, [](const Layer& layer) {
    const Camera* eye = layer.outermost->Eye();
    return std::tuple(!eye, eye ? eye->depth : 0, layer.order);
  });
  shown_.clear();
  for (const Layer& layer : layers_) shown_.insert(shown_.end(), layer.shown.begin(), layer.shown.end());
  return shown_;
}

void Canvases::Gather(SceneObject& object, size_t layer, Shown around) {
  if (!object.IsActive()) return;
  if (const Area* area = Area::Of(object)) {
    const auto& [canvas, group, mask, graphic, element, rules] = area->parts;
    if (canvas && !canvas->IsActive()) return;
    if (canvas && canvas != around.canvas && canvas->own_order) {
      around.mask = nullptr;  // what is lifted out of the order isn't cut either: the list of a drop-down
      layer = layers_.size();
      layers_.push_back({around.canvas, canvas->order});
    }
    if (group) {
      group->outer_ = around.group;
      around.group = group;
    }
    if (graphic && (!mask || mask->ShowsGraphic())) {
      around.graphic = graphic;
      layers_[layer].shown.push_back(around);
    }
    if (mask) {
      mask->outer_ = around.mask;
      around.mask = mask;
    }
  }
  for (int i = 0; i < object.ChildCount(); ++i) Gather(object.Child(i), layer, around);
}

static bool PassesFilters(const SceneObject* object, Vector2 pixel, const Camera* eye) {
  for (; object; object = object->Parent()) {
    for (HitFilter* filter : object->All<HitFilter>()) {
      bool is_hit = true;  // also if the filter fails
      Guard("A hit filter", [&] { is_hit = filter->IsHit(pixel, eye); });
      if (!is_hit) return false;
    }
    const Area* area = Area::Of(*object);
    if (area && area->parts.canvas && area->parts.canvas->own_order) break;
  }
  return true;
}

void Canvases::FindHits(Vector2 pixel, std::vector<PointerHit>& hits) {
  const std::vector<Shown>& shown = BackToFront();
  for (auto place = shown.rbegin(); place != shown.rend(); ++place) {
    const Graphic& graphic = *place->graphic;
    if (!graphic.catches_pointer || (place->group && !place->group->TotallyBlocksPointer())) continue;
    Camera* eye = place->canvas->Eye();
    if (eye && (!eye->IsActive() || eye->target || !(eye->culling_mask >> graphic.object().layer & 1))) continue;
    if (graphic.area().Contains(pixel, eye) && PassesFilters(&graphic.object(), pixel, eye)) {
      hits.push_back({graphic.object(), eye});
    }
  }
}

}  // namespace engine
