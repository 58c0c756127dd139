/*
 * Checks angle ranges, curves and Voronoi cells. Where the result can't be written down
 * beforehand, as for cells around random nodes, CheckCells tests what must hold for any such
 * diagram: it walks the ring of half-edges of each node and compares distances.
 */
#include "engine/base/random.h"
#include "render/geometry/angle_bounds.h"
#include "render/geometry/bezier_curve.h"
#include "render/geometry/catmull_rom_spline.h"
#include "render/geometry/voronoi_generator.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using engine::Vector3;

class Geometry : public tests::World {};

TEST_F(Geometry, AngleRangesMoveAsAWhole) {
  pelm::AngleBounds range(-10, 30);
  // The width of 40 is kept, so the upper end goes to 90 + 40 = 130; Extents is half the width.
  range.SetMin(90);
  EXPECT_EQ(range.Max(), 130);
  EXPECT_EQ(range.Extents(), 20);
}

TEST_F(Geometry, SplinesKeepTheirSpeedAndEndAtTheLastButOne) {
  int completed = 0;
  // Each stretch runs between the middle two of four points, so the last point only bends the
  // curve. Doubling the first point makes the curve start there.
  pelm::CatmullRomSpline spline({{0, 0, 0}, {0, 0, 0}, {10, 0, 0}, {10, 10, 0}, {0, 10, 0}}, [&] { ++completed; });
  Vector3 last = spline.UpdateCurveAtSpeed(0, 5);
  for (int i = 0; i < 100; ++i) {
    Vector3 next = spline.UpdateCurveAtSpeed(0.02f, 5);
    EXPECT_NEAR(glm::distance(last, next), 0.1f, 0.02f) << i;
    last = next;
  }
  // 500 steps of 0.1 are 50 units, far more than is left of the curve: further updates must stay
  // at its end and not report it again.
  for (int i = 0; i < 500; ++i) last = spline.UpdateCurveAtSpeed(0.02f, 5);
  EXPECT_EQ(last, Vector3(10, 10, 0));
  EXPECT_EQ(completed, 1);
  EXPECT_THROW(pelm::CatmullRomSpline({{0, 0, 0}}), std::invalid_argument);
}

TEST_F(Geometry, BezierCurvesAreMeasuredByTheirLength) {
  auto& curve = Make("curve").Add<pelm::BezierCurve>();
  curve.object().SetPosition({0, 100, 0});
  curve.AddPointAt({0, 0, 0}, true);
  curve.AddPointAt({1, 0, 0}, true);
  curve.AddPointAt({10, 0, 0}, true)._direction = {0, 0, 2};
  EXPECT_EQ(curve.lastPt()->object().name, "Point_02");
  // Half of the length 10 is x = 5; halfway by the number of segments would be the point at 1.
  EXPECT_TRUE(engine::Near(curve.GetPointAt(0.5f).position, Vector3(5, 100, 0)));
  // x = 5.5 lies midway between the points at 1 and 10, and the direction midway between zero and
  // 2.
  EXPECT_TRUE(engine::Near(curve.GetPointAt(0.55f).direction, Vector3(0, 0, 1)));
  curve.Item(1)->SetHandle1({0, -2, 0});
  EXPECT_LT(curve.GetPointAt(0.05f).position.y, 100);  // pulled down before the point and up behind it
  EXPECT_GT(curve.GetPointAt(0.5f).position.y, 100);
  pelm::BezierCurve copy_of_none;
  EXPECT_THROW(copy_of_none.GetPointAt(0.5f), engine::NoObject);
}

/// Every cell must be a closed ring whose corners are as near to its node as to the next one, and to none nearer.
void CheckCells(const std::vector<std::shared_ptr<pelm::VectorNode>>& nodes) {
  for (const auto& node : nodes) {
    ASSERT_TRUE(node->halfEdge);
    const pelm::HalfEdge* edge = node->halfEdge;
    int sides = 0;
    do {
      const pelm::VertexEvent corner = edge->GetTarget(), start = edge->Twin->GetTarget();
      const double own = std::hypot(corner.X - node->x, corner.Y - node->y);
      for (const auto& other : nodes) {
        EXPECT_GE(std::hypot(corner.X - other->x, corner.Y - other->y), own * (1 - 1e-4) - 1e-3);
      }
      // Where four cells meet in one spot, an edge without length could be left between two equal
      // corners.
      EXPECT_NE(std::hypot(corner.X - start.X, corner.Y - start.Y), 0);
      const pelm::VertexEvent next = edge->Next->Twin->GetTarget();
      EXPECT_NEAR(next.X, corner.X, 0.01);
      EXPECT_NEAR(next.Y, corner.Y, 0.01);
      edge = edge->Next;
      // A ring that doesn't lead back to its first edge would otherwise loop for ever.
      ASSERT_LT(++sides, 100);
    } while (edge != node->halfEdge);
    EXPECT_GE(sides, 3);
  }
}

TEST_F(Geometry, VoronoiCellsAreClosedAndBelongToTheirNodes) {
  std::vector<std::shared_ptr<pelm::VectorNode>> grid;  // where four cells meet everywhere
  for (int i = 0; i < 16; ++i) grid.push_back(std::make_shared<pelm::VectorNode>(i % 4, i / 4));
  pelm::VoronoiGenerator generator(grid);
  generator.CreateDiagram();
  CheckCells(grid);

  for (int round = 0; round < 20; ++round) {
    for (const auto& node : grid) {
      node->SetPosition({The<engine::Random>().Real(-50, 50), The<engine::Random>().Real(-50, 50)});
    }
    generator.Rebuild();
    CheckCells(grid);
  }
}

}  // namespace
