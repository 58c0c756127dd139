#pragma once

#include "engine/ui/layout/layout_rule.h"

namespace engine {

/// Children in cells of one size, from the upper left.
class GridLayout : public LayoutGroup {
 public:
  enum class Lines { Fit, Columns, Rows };  // as many as the width has room for, or a fixed number

  Vector2 CellSize() const { return cell_size_; }
  Vector2 Spacing() const { return spacing_; }
  Lines GetLines() const { return lines_; }
  int Count() const { return count_; }          // of the columns or rows that are fixed
  bool ByColumn() const { return by_column_; }  // fills one column after the other
  void SetCellSize(Vector2 size) { Change(cell_size_, size); }
  void SetSpacing(Vector2 spacing) { Change(spacing_, spacing); }
  void SetLines(Lines lines) { Change(lines_, lines); }
  void SetCount(int count) { Change(count_, std::max(count, 1)); }
  void SetByColumn(bool by_column) { Change(by_column_, by_column); }

  Wish WishFor(Axis axis) const override;

  static void Describe(TypeOf<GridLayout>& type);

 private:
  void PlaceChildren(Axis axis) override;
  int Columns(int children) const;
  static int Needed(int children, int lines) { return (children + lines - 1) / lines; }
  float Length(Axis axis, int cells) const;

  Vector2 cell_size_{100, 100}, spacing_{0, 0};
  Lines lines_ = Lines::Fit;
  int count_ = 2;
  bool by_column_ = false;
};

}  // namespace engine
