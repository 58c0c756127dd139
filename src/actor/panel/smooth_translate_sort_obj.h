#pragma once

#include "engine/object/component.h"

namespace pelm {

/// Lays the active children of a panel's object out in one row.
class SmoothTranslateSortObj : public engine::Component {
 public:
  void SmoothTranslateSort(bool immediate);  // otherwise they slide there

  static void Describe(engine::TypeOf<SmoothTranslateSortObj>& type);

 private:
  float m_cardOffset = -640;  // where the first card lies
  float m_cardWidth = 148;    // from one card to the next
};

}  // namespace pelm
