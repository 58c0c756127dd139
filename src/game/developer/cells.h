#pragma once

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "render/geometry/catmull_rom_spline.h"
#include "render/geometry/voronoi_generator.h"

namespace pelm {

/// For developers: shows the cells of points in a plane, by the lines between them.
class Cells : public engine::Behaviour {
 protected:
  void Divide(std::vector<std::shared_ptr<VectorNode>> points);
  void Draw();  // once a frame

  std::unique_ptr<VoronoiGenerator> generator_;
};

/// Points that stay where they are, with a cube at each.
class TestScript : public Cells {
 public:
  int max = 0;  // how many

  static void Describe(engine::TypeOf<TestScript>& type);

 private:
  void OnStart() override;
  void Update() override { Draw(); }
};

/// Points that fly along curves of their own.
class TestScript2 : public Cells {
 public:
  std::vector<engine::Ref<engine::SceneObject>> movingObjects;

  static void Describe(engine::TypeOf<TestScript2>& type);

 private:
  void OnStart() override;
  void Update() override;

  std::vector<CatmullRomSpline> ways_;
};

}  // namespace pelm
