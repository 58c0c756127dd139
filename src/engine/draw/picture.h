#pragma once

#include <memory>
#include <vector>

#include "engine/draw/item.h"
#include "engine/draw/regions.h"

namespace engine {

/// All that is to be seen in one image, in the order of drawing. It says what is there, and leaves it to others to make
/// pixels of that.
class Picture {
 public:
  void Add(Item item);  // left out if it can't be seen
  void Add(std::shared_ptr<const Item> item) { items_.push_back(std::move(item)); }
  void Add(const std::vector<std::shared_ptr<const Item>>& items);

  const std::vector<std::shared_ptr<const Item>>& Items() const { return items_; }

  /// The parts of the target that don't look the same in both. It costs little if both share what they have in common.
  Regions DifferenceTo(const Picture& other) const;
  bool operator==(const Picture& other) const;

 private:
  std::vector<std::shared_ptr<const Item>> items_;
};

}  // namespace engine
