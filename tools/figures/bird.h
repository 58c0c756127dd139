#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// A sea bird that walks upright. This one is a puffin.
struct Bird {
  std::string name;
  float size = 1;  // a puffin is 45 centimetres high
  Color back{0.17f, 0.19f, 0.26f}, front{0.98f, 0.96f, 0.92f}, head = back, wing_tip = back;
  Color beak{0.42f, 0.52f, 0.64f}, band{0.96f, 0.76f, 0.3f}, beak_tip{0.95f, 0.45f, 0.22f}, feet = beak_tip;
  float beak_length = 1, beak_height = 1;
  bool is_grumpy = false;  // has brows
};

Figure MakeBird(const Bird& bird);

}  // namespace figures
