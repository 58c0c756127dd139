#include "assets/bundles/variants.h"

#include "config/client/app_const.h"
#include "engine/base/text.h"

namespace pelm {

VariantChoice ChooseVariant(const std::string& name, const std::vector<std::string>& bundles_with_variant,
                            const std::array<std::string, 4>& active) {
  const std::string lower = engine::Lower(name);
  const std::string base = (name.ends_with(AppConst::ExtName) ? lower : lower.substr(0, lower.rfind('.'))) + '.';

  std::vector<std::string> candidates;
  for (const std::string& bundle : bundles_with_variant) {
    if (bundle.starts_with(base) && bundle.rfind('.') == base.size() - 1) candidates.push_back(bundle);
  }
  for (const std::string& variant : active) {
    for (const std::string& candidate : candidates) {
      if (!variant.empty() && candidate.substr(base.size()) == variant) return {candidate};
    }
  }
  if (candidates.empty()) return {lower};
  return {candidates.front(), false};
}

}  // namespace pelm
