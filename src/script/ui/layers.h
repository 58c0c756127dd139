#pragma once

namespace pelm {

/// The layers of the interface. Templates know them by name: "UI", "UI2" with other light for its figures, and
/// "Bubble3DUI" for what stands over heads in the scene.
inline constexpr int kUILayer = 5, kSecondUILayer = 8, kBubbleLayer = 9;

}  // namespace pelm
