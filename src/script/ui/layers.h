#pragma once

namespace pelm {

/// Layers that the client's own code and its templates share. Templates know them by name: "UI", "Bubble3DUI".
inline constexpr int kUILayer = 5, kBubbleLayer = 8;

void NameLayers();

}  // namespace pelm
