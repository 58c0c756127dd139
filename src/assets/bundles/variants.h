#pragma once

#include <array>
#include <string>
#include <vector>

namespace pelm {

/// The bundle that is meant by a name. Some come in several variants, "menu.ormun3d.en" and "menu.ormun3d.cn"; of these
/// the first one fits that is active, by the order of the active ones. If none is, the first of all serves.
struct VariantChoice {
  std::string bundle;
  bool is_fitting = true;
};
VariantChoice ChooseVariant(const std::string& name, const std::vector<std::string>& bundles_with_variant,
                            const std::array<std::string, 4>& active);

}  // namespace pelm
