#pragma once

#include <deque>

#include "engine/render/renderer.h"

namespace engine {

/// A ribbon that follows its object and fades.
class TrailRenderer : public Renderer {
 public:
  float time = 0.5f;  // seconds until a place is forgotten
  float width = 0.2f;
  engine::Color color;

  void Clear() { places_.clear(); }

  Appearance SeenFrom(const Camera& camera) override;
  const Material& DefaultMaterial() const override;

  static void Describe(TypeOf<TrailRenderer>& type);

 private:
  struct Place {
    Vector3 position;
    double time;
  };
  std::deque<Place> places_;  // as it was seen, the latest last
};

}  // namespace engine
