#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// Somebody from the harbour, by their build and their clothes.
struct Person {
  std::string name;
  float height = 1, girth = 1;  // of the body; heads are all alike
  Color skin, hair, coat, trim, trousers, boots;
  enum class Style { Girl, Smith } style = Style::Girl;
};

Figure MakePerson(const Person& person);

}  // namespace figures
