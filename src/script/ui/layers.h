#pragma once

namespace pelm {

/// The layers of the interface. Templates know them by name: "UI", "Bubble3DUI".
inline constexpr int kUILayer = 5, kBubbleLayer = 8;

}  // namespace pelm
