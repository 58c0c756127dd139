/*
 * Keeps the graphics of all active canvases in layers from back to front and finds those under a
 * pointer. BackToFront walks the tree again only when it is stale or the canvases' settings
 * differ, and then compares the looks that nobody reports. Each gathering builds new entries and
 * takes over the state of the former ones, so unchanged graphics keep their items. The counter
 * changes_ tells FindHits whether its last result still holds.
 */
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
  active_.Join(canvas);
  Change();
}

void Canvases::Remove(Canvas& canvas) {
  active_.Leave(canvas);
  Change();
}

void Canvases::Fit() {
  for (Canvas* canvas : active_.All()) canvas->Fit();
}

// ---- What changed

void Canvases::Change(Shown& shown) {
  // The flag also says that the entry is already in the list, so it is queued once.
  if (!shown.is_changed) layers_[shown.layer].changed.push_back(&shown);
  shown.is_changed = shown.has_moved = true;
  ++changes_;
}

void Canvases::ChangeAll(const Canvas& canvas) {
  for (CanvasLayer& layer : layers_) {
    // No stop at the first match, since layers with an order of their own belong to the same
    // canvas.
    if (layer.canvas != &canvas) continue;
    for (Shown& shown : layer.shown) Change(shown);
  }
}

/// What groups, layers and materials make of it. They don't say whom they concern.
void Canvases::CompareLooks() {
  for (CanvasLayer& layer : layers_) {
    const uint32_t seen_layers = layer.canvas->GetView().layers;
    for (Shown& shown : layer.shown) {
      // The bit of the object's layer: layer 3 is seen with a mask of 8, as 8 >> 3 & 1 is 1.
      bool is_seen = seen_layers >> shown.graphic->object().layer & 1;
      // What the camera doesn't see stays in the list with an alpha of 0.
      float alpha = !is_seen ? 0 : shown.group ? shown.group->TotalAlpha() : 1;
      bool has_material{shown.graphic->material};
      // One with a material counts as changed at every comparison, and so does one that has just
      // lost it.
      bool may_differ = are_all_changed_ || alpha != shown.alpha || has_material || shown.has_material;
      if (may_differ) Change(shown);
      shown.alpha = alpha;
      shown.has_material = has_material;
    }
  }
}

// ---- What is shown

std::vector<Canvases::Settings> Canvases::CurrentSettings() const {
  // Canvas fields such as the order are plain and report nothing, so they are read each time and
  // compared with those of the last gathering.
  std::vector<Settings> all;
  all.reserve(active_.All().size());
  for (Canvas* canvas : active_.All()) {
    const Camera* eye = canvas->Eye();
    all.push_back({eye, eye ? eye->depth : 0, canvas->order, canvas->own_order});
  }
  return all;
}

std::vector<CanvasLayer>& Canvases::BackToFront() {
  std::vector<Settings> settings = CurrentSettings();
  bool is_new = is_stale_ || settings != gathered_with_;
  if (is_new) {
    // Cleared first, so that a change reported during the gathering leads to another one.
    is_stale_ = false;
    gathered_with_ = std::move(settings);
    GatherAll();
    ++changes_;
  }
  if (is_new || are_all_changed_ || seen_changes_ != seen_changes) {
    CompareLooks();
    seen_changes_ = seen_changes;
    // Cleared last, because CompareLooks reads it.
    are_all_changed_ = false;
  }
  return layers_;
}

void Canvases::GatherAll() {
  // Must outlive the gathering: the graphics still point to these entries, and Gather moves their
  // items out.
  std::vector<CanvasLayer> former = std::exchange(layers_, {});
  for (Canvas* canvas : active_.All()) {
    const Area* area = Area::Of(canvas->object());  // null, or without it, where that has gone meanwhile
    if (!area || area->parts.canvas != canvas || &canvas->Outermost() != canvas) continue;
    layers_.push_back({canvas, canvas->order});
    Gather(canvas->object(), layers_.size() - 1, {.canvas = canvas});
  }
  // What cameras show lies behind what the screen itself shows.
  std::ranges::stable_sort(layers_, {}, [](const CanvasLayer& layer) {
    // A canvas with a camera of depth 0 and order 5 gives (false, 0, 5), one on the screen with
    // order 0 gives (true, 0, 0) and comes later, in front. Equal ones stay as gathered.
    const Camera* eye = layer.canvas->Eye();
    return std::tuple(!eye, eye ? eye->depth : 0, layer.order);
  });
  for (CanvasLayer& layer : former) {
    for (Shown& gone : layer.shown) {
      // Entries that were taken over have no graphic any more. The others are no longer shown and
      // must not keep a pointer into the old list.
      if (gone.graphic) gone.graphic->shown_ = nullptr;
    }
  }
  for (size_t i = 0; i < layers_.size(); ++i) {
    for (Shown& shown : layers_[i].shown) {
      // Only now, since growing lists move their entries and sorting changes the layer numbers.
      shown.graphic->shown_ = &shown;
      shown.layer = static_cast<int>(i);
      if (shown.is_changed) layers_[i].changed.push_back(&shown);
      if (!shown.items.empty()) layers_[i].in_sight.push_back(&shown);
    }
  }
}

/// `around` is changed where something above is another than before.
void Canvases::Gather(SceneObject& object, size_t layer, Shown around) {
  // `around` is a copy, so what an object sets in it reaches its children but not its siblings.
  if (!object.IsActive()) return;
  if (const Area* area = Area::Of(object)) {
    const auto& [canvas, group, mask, graphic, element, rules] = area->parts;
    // A switched-off canvas hides all below it.
    if (canvas && !canvas->IsActive()) return;
    if (canvas && canvas != around.canvas && canvas->own_order) {
      around.mask = nullptr;  // what is lifted out of the order isn't cut either: the list of a drop-down
      // An index rather than a reference, as push_back may move the layers. The new layer keeps
      // the outermost canvas, whose view it uses.
      layer = layers_.size();
      layers_.push_back({around.canvas, canvas->order});
    }
    if (group) {
      // Stores the new outer group and notices in one step whether it was another.
      around.is_changed |= std::exchange(group->outer_, around.group) != around.group;
      around.group = group;
    }
    // Comes after the group and before the mask: a group fades its own graphic, but a mask doesn't
    // cut its own.
    if (graphic && (!mask || mask->ShowsGraphic())) Gather(*graphic, layers_[layer], around);
    if (mask) {
      around.is_changed |= std::exchange(mask->outer_, around.mask) != around.mask;
      around.mask = mask;
    }
  }
  // Children follow their parent, and so lie in front of it in the same layer.
  for (int i = 0; i < object.ChildCount(); ++i) Gather(object.Child(i), layer, around);
}

void Canvases::Gather(Graphic& graphic, CanvasLayer& layer, const Shown& around) {
  Shown& shown = layer.shown.emplace_back(around);
  shown.graphic = &graphic;
  shown.place = &graphic.object();
  Shown* former = graphic.shown_;
  if (!former) {
    shown.is_changed = true;
    return;
  }
  // A change that is still pending is carried over. Another group isn't compared here, since
  // CompareLooks sees its alpha.
  shown.is_changed |= former->is_changed || former->canvas != shown.canvas || former->mask != shown.mask;
  shown.has_moved = former->has_moved || shown.is_changed;
  shown.is_redrawn = former->is_redrawn;
  shown.bounds = former->bounds;
  shown.box = former->box;
  shown.alpha = former->alpha;
  shown.has_material = former->has_material;
  shown.items = std::move(former->items);
  // Marks the former entry as taken over, for the clean-up in GatherAll.
  former->graphic = nullptr;
}

// ---- What lies under a pointer

static bool PassesFilters(const SceneObject* object, Vector2 pixel, const Camera* eye) {
  for (; object; object = object->Parent()) {
    for (HitFilter* filter : object->All<HitFilter>()) {
      bool is_hit = true;  // also if the filter fails
      Guard("A hit filter", [&] { is_hit = filter->IsHit(pixel, eye); });
      if (!is_hit) return false;
    }
    const Area* area = Area::Of(*object);
    // Asked after the filters of this object. What is lifted into its own order escapes the
    // filters further up, as it does the masks.
    if (area && area->parts.canvas && area->parts.canvas->own_order) break;
  }
  return true;
}

/// A little more than what it covers, or everything where that can't be told.
static Rect BoxOf(const Shown& shown) {
  Vector2 low(INFINITY), high(-INFINITY);
  for (Vector3 corner : shown.graphic->area().Corners()) {
    Vector4 pixel = shown.canvas->GetView().to_pixels * Vector4(corner, 1);
    // A corner behind the camera has no usable pixel, so the box takes in everything and the exact
    // test decides. Written this way it also catches NaN.
    if (!(pixel.w > 0)) return {-1e9f, -1e9f, 2e9f, 2e9f};
    low = glm::min(low, Vector2(pixel) / pixel.w);
    high = glm::max(high, Vector2(pixel) / pixel.w);
  }
  // One pixel more on each side: from 10 to 20 becomes a start of 9 and a width of 12.
  return {low.x - 1, low.y - 1, high.x - low.x + 2, high.y - low.y + 2};
}

std::vector<const Shown*> Canvases::Under(Vector2 pixel) {
  std::vector<const Shown*> under;
  // Backwards, so the frontmost comes first in the result.
  for (auto layer = layers_.rbegin(); layer != layers_.rend(); ++layer) {
    for (auto shown = layer->shown.rbegin(); shown != layer->shown.rend(); ++shown) {
      // The box is worked out only when asked for after a move. It rules out most misses before
      // the ray test.
      if (std::exchange(shown->has_moved, false)) shown->box = BoxOf(*shown);
      if (shown->box.Contains(pixel) && shown->graphic->area().Contains(pixel, shown->canvas->Eye())) {
        under.push_back(&*shown);
      }
    }
  }
  return under;
}

void Canvases::FindHits(Vector2 pixel, std::vector<PointerHit>& hits) {
  Fit();
  BackToFront();
  // The pointers in under_ lead into layers_. A new gathering raises changes_, so they are found
  // again before use.
  if (under_changes_ != changes_ || under_pixel_ != pixel) {
    under_ = Under(pixel);
    under_pixel_ = pixel;
    under_changes_ = changes_;
  }
  std::vector<PointerHit> catching;
  for (const Shown* shown : under_) {
    const Graphic& graphic = *shown->graphic;
    if (!graphic.catches_pointer || (shown->group && !shown->group->TotallyBlocksPointer())) continue;
    Camera* eye = shown->canvas->Eye();
    // Skips what the camera doesn't draw and cameras that have a target. Without a camera none of
    // this applies.
    if (eye && (!eye->IsActive() || eye->target || !(eye->culling_mask >> graphic.object().layer & 1))) continue;
    catching.push_back({graphic.object(), eye});
  }
  for (PointerHit& hit : catching) {  // a filter may change everything, so that what is shown is another then
    // The object may have gone through an earlier filter, hence the test before its own filters
    // are asked.
    if (hit.object && PassesFilters(hit.object.Get(), pixel, hit.camera.Get())) hits.push_back(std::move(hit));
  }
}

}  // namespace engine
