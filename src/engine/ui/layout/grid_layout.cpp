/*
 * Works out how many columns a grid has, what size it wishes for and where each child's cell lies,
 * one axis per call. WishFor and PlaceChildren both take their children from Laid and the split
 * from Columns. In the Fit case Columns reads the width that the area has by then, so the
 * horizontal pass must be done before heights are asked for.
 */
#include "engine/ui/layout/grid_layout.h"

#include <cmath>

#include "engine/type/type_of.h"

namespace engine {

// There is one gap fewer than there are cells: 3 cells of 100 with a spacing of 10 give 3 * 110 -
// 10 = 320. No cells give 0.
float GridLayout::Length(Axis axis, int cells) const {
  return static_cast<float>(cells) * (cell_size_[axis] + spacing_[axis]) - (cells > 0 ? spacing_[axis] : 0);
}

// The result is at least 1, even without children, because the callers divide by it.
int GridLayout::Columns(int children) const {
  if (lines_ == Lines::Columns) return count_;
  if (lines_ == Lines::Rows) return std::max(Needed(children, count_), 1);
  float step = cell_size_.x + spacing_.x;
  // The last column needs no gap after it, so one spacing is added: 320 of room gives 330.001 /
  // 110, which is 3 columns. The small extra keeps rounding from losing a column that just fits.
  float fitting = (area().Width() - PaddingOn(kHorizontal) + spacing_.x + 0.001f) / step;
  // With no positive step every child goes into a single row.
  if (!(step > 0) || std::isnan(fitting)) return std::max(children, 1);
  return static_cast<int>(std::clamp(fitting, 1.0f, 1e6f));
}

Wish GridLayout::WishFor(Axis axis) const {
  int children = static_cast<int>(Laid().size());
  int columns = Columns(children), fewest = columns;
  if (lines_ == Lines::Fit) {  // its width is still to be found, so it wishes for a square
    fewest = std::min(children, 1);
    // Ten children wish for 4 columns, the root of 10 rounded up.
    if (axis == kHorizontal) columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children))));
  }
  if (axis == kHorizontal) return {Length(axis, fewest) + PaddingOn(axis), Length(axis, columns) + PaddingOn(axis)};
  float height = Length(axis, Needed(children, columns)) + PaddingOn(axis);
  return {height, height};
}

void GridLayout::PlaceChildren(Axis axis) {
  std::vector<Area*> children = Laid();
  int count = static_cast<int>(children.size());
  if (count == 0) return;
  int columns = Columns(count), rows = lines_ == Lines::Rows ? count_ : Needed(count, columns);
  // Counts the cells that are really taken, so that alignment ignores empty ones: 4 children
  // filling 3 fixed columns by column make 2 rows and take 2 columns.
  int used = axis == kHorizontal ? (by_column_ ? Needed(count, rows) : std::min(columns, count))
                                 : (by_column_ ? std::min(rows, count) : Needed(count, columns));
  float start = StartOf(axis, Length(axis, used));
  for (int i = 0; i < count; ++i) {
    int column = by_column_ ? i / rows : i % columns;
    int row = by_column_ ? i % rows : i / columns;
    int cell = axis == kHorizontal ? column : row;
    Place(*children[i], axis, start + static_cast<float>(cell) * (cell_size_[axis] + spacing_[axis]), cell_size_[axis]);
  }
}

void GridLayout::Describe(TypeOf<GridLayout>& type) {
  type.ForScripts("Engine.UI")
      .Base<LayoutGroup>()
      .Property("cellSize", &GridLayout::CellSize, &GridLayout::SetCellSize)
      .Property("spacing", &GridLayout::Spacing, &GridLayout::SetSpacing)
      .Property("lines", &GridLayout::GetLines, &GridLayout::SetLines)
      .Property("count", &GridLayout::Count, &GridLayout::SetCount)
      .Property("byColumn", &GridLayout::ByColumn, &GridLayout::SetByColumn);
}

}  // namespace engine
