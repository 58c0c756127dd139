#pragma once

#include <optional>
#include <vector>

#include "ui/tween/u_tween.h"

namespace engine {
class Graphic;
}

namespace pelm {

/// The graphics that a tween changes: those of an object, and of what is below it if they are wanted. They are looked
/// for once; what is hidden then, or comes later, stays as it is.
class TweenedGraphics {
 public:
  using Graphics = std::vector<engine::Ref<engine::Graphic>>;
  const Graphics& Of(const engine::SceneObject& object, bool with_children);

 private:
  std::optional<Graphics> graphics_;
};

/// Curves that go beyond the end stop there.
class uTweenColor : public TweenKind<uTweenColor, engine::Color> {
 public:
  engine::Ref<engine::SceneObject> target;  // without one, its own object
  bool includeChildren = false;
  void SetValue(engine::Color color) override;
  static void Describe(engine::TypeOf<uTweenColor>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;
  TweenedGraphics graphics_;
};

/// Fades its object: by the CanvasGroup, if it has one, from the moment on in which the tween has started.
class uTweenAlpha : public TweenKind<uTweenAlpha, float> {
 public:
  bool includeChildren = false;
  void SetValue(float alpha) override;
  static void Describe(engine::TypeOf<uTweenAlpha>& type);

 private:
  void OnStart() override;
  bool has_group_ = false;
  TweenedGraphics graphics_;
};

/// Changes nothing: scripts read its value, and hear of each change by onUpdate.
class uTweenFloat : public TweenKind<uTweenFloat, float> {
 public:
  static void Describe(engine::TypeOf<uTweenFloat>& type) { DescribeKind(type); }
};

}  // namespace pelm
