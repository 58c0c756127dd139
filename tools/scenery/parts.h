#pragma once

#include <string>
#include <vector>

#include "tools/scenery/builder.h"

namespace scenery {

/// A thing that scenes are built of: what one sees, and what is in the way.
struct Part {
  std::string name;
  Sculpture shape{{}};      // what the sun shines on
  Sculpture glow{{}};       // what shines by itself: windows, lamps
  Vector3 size{0, 0, 0};    // of the box that nobody walks through; 0: there is none
  bool stays = true;        // nobody takes it away, so its shadow can be painted on the ground
  bool adds_light = false;  // its glow, to what is behind it
};

std::vector<Part> MakeHouses();
std::vector<Part> MakePlants();
std::vector<Part> MakeQuay();       // boats, lamps, and what stands about in a harbour
std::vector<Part> MakeFurniture();  // and the rooms for it
std::vector<Part> MakeProps();      // what people throw and pick up
std::vector<Part> MakeDistance();   // the sky, the sea, and the hills on the other shore

}  // namespace scenery
