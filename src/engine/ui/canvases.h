#pragma once

#include <vector>

#include "engine/base/service.h"
#include "engine/input/pointers.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
class SceneObject;

/// A graphic with what decides how it is seen.
struct Shown {
  Graphic* graphic = nullptr;
  Canvas* canvas = nullptr;            // the outermost one above: its eye and scale apply
  const CanvasGroup* group = nullptr;  // the nearest one at or above, if any: its total alpha applies
  const Mask* mask = nullptr;          // the nearest one above, if any
};

/// What all canvases show together. The pointers are for now: they end when an object does.
class Canvases : public Raycaster {
 public:
  Canvases();

  /// Everything that is shown, in the order of drawing. Gathered anew only after a change.
  const std::vector<Shown>& BackToFront();
  /// What catches pointers there. Masks, groups and hit filters have had their say.
  void FindHits(Vector2 pixel, std::vector<PointerHit>& hits) override;

  /// Fits all to the screen as it is now.
  void Fit();

  // Told by the components that are part of it.
  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Change() { is_stale_ = true; }

 private:
  /// What the order depends on besides the tree.
  struct Settings {
    const Camera* eye;
    float eye_depth;
    int order;
    bool own_order;
    bool operator==(const Settings&) const = default;
  };
  /// What is sorted as one: a canvas without the layers on it that have an order of their own.
  struct Layer {
    Canvas* outermost;
    int order;
    std::vector<Shown> shown;
  };

  std::vector<Settings> CurrentSettings() const;
  void Gather(SceneObject& object, size_t layer, Shown around);

  std::vector<Canvas*> active_;  // in the order of switching on
  std::vector<Settings> gathered_with_;
  std::vector<Layer> layers_;
  std::vector<Shown> shown_;
  bool is_stale_ = true;
};

}  // namespace engine
