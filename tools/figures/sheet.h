#pragma once

#include <string>
#include <vector>

namespace figures {

/// Draws moments of a figure's clips into a PNG file, side by side, and one clip below the other.
void DrawSheet(const std::string& sample, const std::string& figure, const std::vector<std::string>& clips,
               const std::string& file, float yaw);

}  // namespace figures
