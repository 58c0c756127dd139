#pragma once

#include "engine/object/component.h"
#include "engine/type/type_of.h"

namespace pelm {

/// The nodes of an adventure map that belong to the part on its object, by their numbers.
class NodeRange : public engine::Component {
 public:
  int first = 0, last = 0;

  static void Describe(engine::TypeOf<NodeRange>& type) {
    type.ForScripts().Field<&NodeRange::first>().Field<&NodeRange::last>();
  }
};

}  // namespace pelm
