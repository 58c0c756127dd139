#pragma once

#include "engine/ui/layout/layout_rule.h"

namespace engine {

/// Children in a line, in the order of the tree. They keep their sizes unless it is told to size them.
class LineLayout : public LayoutGroup {
 public:
  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing) { Change(spacing_, spacing); }
  /// Gives children the size that they wish for.
  bool SizesWidth() const { return sizes_[kHorizontal]; }
  bool SizesHeight() const { return sizes_[kVertical]; }
  void SetSizesWidth(bool sizes) { Change(sizes_[kHorizontal], sizes); }
  void SetSizesHeight(bool sizes) { Change(sizes_[kVertical], sizes); }
  /// Spreads them over room that is left, also those that don't wish for any.
  bool FillsWidth() const { return fills_[kHorizontal]; }
  bool FillsHeight() const { return fills_[kVertical]; }
  void SetFillsWidth(bool fills) { Change(fills_[kHorizontal], fills); }
  void SetFillsHeight(bool fills) { Change(fills_[kVertical], fills); }

  Wish WishFor(Axis axis) const override;

  static void Describe(TypeOf<LineLayout>& type);

 protected:
  explicit LineLayout(Axis direction) : direction_(direction) {}

 private:
  struct Item {
    Area* child;
    Wish wish;
  };

  void PlaceChildren(Axis axis) override;
  void PlaceAlong(Axis axis) const;
  void PlaceAcross(Axis axis) const;
  std::vector<Item> Items(Axis axis) const;
  Wish Total(const std::vector<Item>& items, Axis axis) const;

  const Axis direction_;
  float spacing_ = 0;
  bool sizes_[2] = {false, false}, fills_[2] = {false, false};
};

/// From left to right.
class HorizontalLayout : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(kHorizontal) {}
  static void Describe(TypeOf<HorizontalLayout>& type);
};

/// From top to bottom.
class VerticalLayout : public LineLayout {
 public:
  VerticalLayout() : LineLayout(kVertical) {}
  static void Describe(TypeOf<VerticalLayout>& type);
};

}  // namespace engine
