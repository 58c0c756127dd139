#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/service.h"
#include "engine/input/pointers.h"
#include "engine/object/active_list.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
struct Item;
class Mask;
class SceneObject;
class Transform;

/// A graphic with what decides how it is seen.
struct Shown {
  Graphic* graphic = nullptr;          // null once it has gone
  Canvas* canvas = nullptr;            // the outermost one above: its view applies
  const CanvasGroup* group = nullptr;  // the nearest one at or above, if any: its total alpha applies
  const Mask* mask = nullptr;          // the nearest one above, if any
  int layer = 0;                       // its place among the layers
  float alpha = 1;                     // of the groups; 0 also where its camera doesn't see it

  // What is kept of it from one look to the next. Thousands may move in a frame, so all that decides whether one is
  // seen at all lies here.
  bool is_changed = false;  // since its items were made
  bool is_redrawn = true;   // since its bounds were asked for
  bool has_moved = true;    // since its box was measured
  bool has_material = false;
  const Transform* place = nullptr;                // the graphic's object
  std::optional<Rect> bounds;                      // see Graphic::Bounds
  Rect box;                                        // around its area, in pixels
  std::vector<std::shared_ptr<const Item>> items;  // what it is in the picture
};

/// What is sorted as one: a canvas without the layers on it that have an order of their own.
struct CanvasLayer {
  Canvas* canvas = nullptr;  // the outermost one
  int order = 0;
  std::vector<Shown> shown;  // in the order of drawing

  // Thousands may be there, of which a few are in sight, and fewer change.
  std::vector<Shown*> in_sight;                    // those that have items, in the order of drawing
  std::vector<std::shared_ptr<const Item>> items;  // of all these
  std::vector<Shown*> changed;                     // since they were put together
  bool is_new = true;                              // they never were
};

/// What all canvases show together. The pointers are for now: they end when an object does.
class Canvases : public Raycaster {
 public:
  Canvases();

  /// Everything that is shown, in the order of drawing. Gathered anew only after a change.
  std::vector<CanvasLayer>& BackToFront();
  /// Rises with every change of what is to be seen there.
  uint64_t Changes() const { return changes_; }
  /// What catches pointers there. Masks, groups and hit filters have had their say.
  void FindHits(Vector2 pixel, std::vector<PointerHit>& hits) override;

  /// Fits all to the screen as it is now.
  void Fit();

  // Told by the components that are part of it.
  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Change() { is_stale_ = true, ++changes_; }            // what is shown, or in which order
  void Change(Shown& shown);                                 // how one graphic looks, or where it stands
  void ChangeAll() { are_all_changed_ = true, ++changes_; }  // how any may look
  void ChangeAll(const Canvas& canvas);                      // the same for those of one canvas

 private:
  /// What the order depends on besides the tree.
  struct Settings {
    const Camera* eye;
    float eye_depth;
    int order;
    bool own_order;
    bool operator==(const Settings&) const = default;
  };

  std::vector<Settings> CurrentSettings() const;
  void GatherAll();
  void Gather(SceneObject& object, size_t layer, Shown around);
  void Gather(Graphic& graphic, CanvasLayer& layer, const Shown& around);
  void CompareLooks();
  std::vector<const Shown*> Under(Vector2 pixel);

  ActiveList<Canvas> active_;
  std::vector<Settings> gathered_with_;
  std::vector<CanvasLayer> layers_;
  bool is_stale_ = true, are_all_changed_ = false;
  uint64_t changes_ = 0, seen_changes_ = 0;

  // A pointer that rests asks for the same place again and again.
  std::vector<const Shown*> under_;
  Vector2 under_pixel_{0, 0};
  uint64_t under_changes_ = ~0ull;
};

}  // namespace engine
