/*
 * Draws the borders of Voronoi cells as thin quads in a mesh that is built anew for every drawing.
 * Divide makes the generator and has to come before Draw, which walks the half-edges around each
 * node. TestScript divides once and draws the same diagram each frame; TestScript2 moves its nodes
 * along splines and rebuilds the diagram after drawing it.
 */
#include "game/developer/cells.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/renderer.h"

namespace pelm {

using engine::The;
using engine::Vector2;
using engine::Vector3;
using NodePtr = std::shared_ptr<VectorNode>;

void Cells::Divide(std::vector<NodePtr> points) {
  generator_ = std::make_unique<VoronoiGenerator>(std::move(points));
  generator_->CreateDiagram();
}

static void AddLine(engine::Mesh& mesh, Vector2 from, Vector2 to) {
  constexpr float kWidth = 0.25f;
  const Vector2 along = to - from;
  // A line without length has no direction, and normalizing a zero vector would put NaN into the
  // mesh.
  if (along == Vector2(0, 0)) return;
  // At right angles to the line, half its width long: 0.125 to either side makes 0.25.
  const Vector3 side = Vector3(glm::normalize(Vector2(-along.y, along.x)) * kWidth / 2.0f, 0);
  const Vector3 a(from, 0), b(to, 0);
  mesh.AddQuad({a - side, a + side, b + side, b - side}, -engine::kForward);
}

void Cells::Draw() {
  const auto mesh = std::make_shared<engine::Mesh>();
  for (const NodePtr& node : generator_->GetNodes()) {
    const HalfEdge* edge = node->halfEdge;
    if (!edge) continue;
    do {
      // A half-edge knows its target only; where it starts is the target of its twin. Without a
      // twin there is no line to draw.
      if (edge->Twin) {
        const VertexEvent &from = edge->Twin->GetTarget(), &to = edge->GetTarget();
        AddLine(*mesh, {from.X, from.Y}, {to.X, to.Y});
      }
      // A closed cell leads back to its first edge, an open one ends in null.
      edge = edge->Next;
    } while (edge && edge != node->halfEdge);
  }
  mesh->colors.assign(mesh->vertices.size(), {0, 1, 1, 1});
  object().GetOrAdd<engine::MeshRenderer>().mesh = mesh;
}

// ---- Points that stay.

void TestScript::OnStart() {
  constexpr float kEdge = 45.5f;
  auto& random = The<engine::Random>();
  std::vector<NodePtr> points{std::make_shared<VectorNode>(12, 58), std::make_shared<VectorNode>(46, 55)};
  // The two fixed points count too: a max of 5 adds three, a max of 2 or less none. Without the
  // cast a negative max would turn into a huge unsigned number.
  while (static_cast<int>(points.size()) < max)
    points.push_back(std::make_shared<VectorNode>(random.Real(-kEdge, kEdge), random.Real(-kEdge, kEdge)));
  for (const NodePtr& point : points) {
    engine::SceneObject& cube = object().AddChild("Cube");
    cube.SetPosition({point->x, point->y, 0});
    cube.Add<engine::MeshRenderer>().mesh = engine::Mesh::Cube();
  }
  // Comes last, since the cubes above still read the points that are moved away here.
  Divide(std::move(points));
}

void TestScript::Describe(engine::TypeOf<TestScript>& type) { type.Field<&TestScript::max>(); }

// ---- Points that fly.

void TestScript2::OnStart() {
  constexpr int kCorners = 10;
  auto& random = The<engine::Random>();
  std::vector<NodePtr> points;
  for (const auto& moving : movingObjects) {
    const Vector3 place = moving->Position();
    points.push_back(std::make_shared<VectorNode>(place.x, place.y));
    std::vector<Vector3> way;
    for (int i = 0; i < kCorners; ++i) way.emplace_back(random.Whole(-50, 50), random.Whole(-50, 50), 0);
    // One way for each object, in the same order as the points. Update uses one index for object,
    // way and node.
    ways_.emplace_back(std::move(way));
  }
  Divide(std::move(points));
}

void TestScript2::Update() {
  constexpr float kSpeed = 5;
  const float seconds = The<engine::Clock>().FrameTime();
  for (size_t i = 0; i < ways_.size(); ++i) {
    // An object that is gone leaves its node where it was, so the indices of the others still fit.
    if (!movingObjects[i]) continue;
    const Vector3 place = ways_[i].UpdateCurveAtSpeed(seconds, kSpeed);
    movingObjects[i]->SetPosition(place);
    generator_->GetNodes()[i]->SetPosition(Vector2(place));
  }
  // Shows the diagram of the last build; the positions set above enter the one that Rebuild makes
  // for the next frame.
  Draw();
  generator_->Rebuild();
}

void TestScript2::Describe(engine::TypeOf<TestScript2>& type) { type.Field<&TestScript2::movingObjects>(); }

}  // namespace pelm
