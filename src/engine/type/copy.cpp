/*
 * Copies described fields, those of the base class first, and links originals to their copies
 * through twin_, so that references inside a copied tree can be led to the copies. Repoint reaches
 * only pairs added before it.
 */
#include "engine/type/copy.h"

#include "engine/type/type.h"

namespace engine {

Twins::~Twins() {
  // The originals must still live here, as their links are cleared.
  for (auto [original, copy] : pairs_) original->twin_ = nullptr;
}

void Twins::Add(const Object& original, Object& copy) {
  original.twin_ = &copy;
  pairs_.emplace_back(&original, &copy);
}

void Twins::Repoint() {
  for (auto [original, copy] : pairs_) detail::RepointFields(copy->GetType(), copy);
}

void CopyFields(const Type& type, const Object& from, Object& to) {
  if (type.Base()) CopyFields(*type.Base(), from, to);
  for (const Field& field : type.Fields()) {
    if (field.copy) field.copy(&from, &to);
  }
}

void detail::RepointFields(const Type& type, void* record) {
  if (type.Base()) RepointFields(*type.Base(), record);
  for (const Field& field : type.Fields()) {
    if (field.repoint) field.repoint(record);
  }
}

}  // namespace engine
