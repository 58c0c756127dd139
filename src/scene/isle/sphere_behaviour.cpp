/*
 * Sends its object along a curve through random points at a fixed speed and logs the speed
 * measured from its real positions.
 */
#include "scene/isle/sphere_behaviour.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::The;

static engine::Vector3 RandomPoint() {
  const auto draw = [] { return static_cast<float>(The<engine::Random>().Whole(-50, 50)); };
  const float x = draw(), y = draw(), z = draw();
  return {x, y, z};
}

void SphereBehaviour::OnStart() {
  std::vector<engine::Vector3> points;
  for (int i = 0; i < 10; ++i) points.push_back(RandomPoint());
  way_.emplace(std::move(points));
  // Adds points while the object flies: at speed 15 it covers 24 units between two of them.
  CallEvery(1.6f, 1.6f, [this] { way_->AddVector(RandomPoint()); });
}

void SphereBehaviour::Update() {
  constexpr float kSpeed = 15;
  const float seconds = The<engine::Clock>().FrameTime();
  // Without time passed there is no speed to divide out.
  if (seconds <= 0) return;
  object().SetPosition(way_->UpdateCurveAtSpeed(seconds, kSpeed));
  // The first value counts from the origin, where last_ starts.
  const float speed = glm::distance(object().Position(), last_) / seconds;
  last_ = object().Position();
  The<engine::Log>().Info(engine::Format("speed is  {0}", speed));
}

}  // namespace pelm
