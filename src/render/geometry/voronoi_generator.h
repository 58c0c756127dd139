#pragma once

#include <memory>
#include <vector>

#include "engine/math/math.h"

namespace pelm {

/// A corner between cells.
struct VertexEvent {
  float X = 0, Y = 0;
};

/// A side of a cell, walked with the cell to the left.
struct HalfEdge {
  HalfEdge* Twin = nullptr;  // the same side of the neighbour
  HalfEdge* Next = nullptr;  // round the cell, back to the first in the end
  VertexEvent target;
  const VertexEvent& GetTarget() const { return target; }
};

/// A point with a cell: all that is nearer to it than to any other.
struct VectorNode {
  VectorNode(float x, float y) : x(x), y(y) {}
  float x, y;
  engine::Vector2 position() const { return {x, y}; }
  void SetPosition(engine::Vector2 position) { x = position.x, y = position.y; }

  HalfEdge* halfEdge = nullptr;  // the first of its cell; null if another node is at the same place
};

/// Divides the plane among points. Cells at the border end far outside of the points.
class VoronoiGenerator {
 public:
  explicit VoronoiGenerator(std::vector<std::shared_ptr<VectorNode>> nodes) : nodes_(std::move(nodes)) {}

  void CreateDiagram();
  void Rebuild() { CreateDiagram(); }  // after nodes have moved
  const std::vector<std::shared_ptr<VectorNode>>& GetNodes() const { return nodes_; }

 private:
  std::vector<std::shared_ptr<VectorNode>> nodes_;
  std::vector<std::unique_ptr<HalfEdge>> edges_;
};

}  // namespace pelm
