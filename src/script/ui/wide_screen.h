#pragma once

namespace engine {
class Area;
}

namespace pelm {

/// On a screen that is more than twice as wide as it is high, a panel stays in the middle. Those of its parts that have
/// an AutoAdjustAllScreen reach the edges all the same.
void KeepToTheMiddle(engine::Area& panel, int screen_width, int screen_height);

}  // namespace pelm
