/*
 * Sorts pictures by the number after the first underscore of their names; those without a number
 * there are left out.
 */
#include "update/panel/loading_images.h"

#include "engine/base/number_text.h"

namespace pelm {

LoadingImageOrder OrderLoadingImages(const std::vector<std::string>& names) {
  LoadingImageOrder order;
  for (size_t i = 0; i < names.size(); ++i) {
    const auto number = engine::ParseInteger(names[i].substr(names[i].find('_') + 1));  // npos + 1 is the whole name
    if (!number) continue;
    // "a_3", "a_0", "a_1", "a_2" give first 1 and round 2, 0, 3.
    if (*number <= 0)
      order.first = i;
    else
      order.round.insert(*number == 1 ? order.round.begin() : order.round.end(), i);
  }
  return order;
}

}  // namespace pelm
