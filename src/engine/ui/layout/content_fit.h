#pragma once

#include "engine/ui/layout/layout_rule.h"

namespace engine {

/// Makes its object as large as the content wishes to be: a label as its text, a list as its items.
class ContentFit : public LayoutRule {
 public:
  bool Width() const { return fits_[kHorizontal]; }
  bool Height() const { return fits_[kVertical]; }
  void SetWidth(bool fits) { Change(fits_[kHorizontal], fits); }
  void SetHeight(bool fits) { Change(fits_[kVertical], fits); }

  static void Describe(TypeOf<ContentFit>& type);

 private:
  void SizeArea(Axis axis) override;

  bool fits_[2] = {false, false};
};

}  // namespace engine
