/*
 * Keeps a chain of name lookups: a new NamedObjects becomes the current one and restores the outer
 * one when it ends, so they must end in reverse order.
 */
#include "engine/type/named_objects.h"

#include <utility>


namespace engine {

static const NamedObjects::Find* current = nullptr;

NamedObjects::NamedObjects(Find find) : find_(std::move(find)), outer_(std::exchange(current, &find_)) {}

NamedObjects::~NamedObjects() { current = outer_; }

const NamedObjects::Find* NamedObjects::Current() { return current; }

}  // namespace engine
