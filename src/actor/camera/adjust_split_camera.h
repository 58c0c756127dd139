#pragma once

#include "engine/object/component.h"

namespace pelm {

/// Fits its camera, once, to a screen of another shape than it was made for: where that is narrower it sees more above
/// and below, and on a wider one it draws only in the middle.
class AdjustSplitCamera : public engine::Component {
 public:
  float DefaultWidth = 1334, DefaultHeight = 750;  // of the screen that it was made for

  static void Describe(engine::TypeOf<AdjustSplitCamera>& type);

 private:
  void OnCreate() override;
  bool m_IsAdjusted = false;
};

}  // namespace pelm
