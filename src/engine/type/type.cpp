/*
 * Finds the Type of an object or of a class name, and reads, writes and calls members by name
 * through it. The registry is filled from two sides: building a Type through Type::Of remembers it
 * by its C++ class, while Register adds it by name. GetField, SetField and CallMethod take the
 * object's Type, search it and then its bases, and hand the member the object's address.
 */
#include "engine/type/type.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/base/nearest.h"
#include "engine/type/type_of.h"

namespace engine {

namespace {

struct Registry {
  std::vector<const Type*> registered;
  std::map<std::string, const Type*, std::less<>> by_name;
  std::unordered_map<std::type_index, const Type*> by_class;  // also what was found for classes without a description
  std::vector<const Type*> described;
};

// Made on first use, so that static initializers in other files can already describe and register
// classes.
Registry& TheRegistry() {
  static Registry registry;
  return registry;
}

template <class Item>
const Item* FindNamed(const std::vector<Item>& items, std::string_view name) {
  auto found = std::ranges::find(items, name, &Item::name);
  return found == items.end() ? nullptr : &*found;
}

}  // namespace

const Type& Object::GetType() const {
  // The answer is kept, so the first call has to wait until the object is fully constructed: in a
  // base's constructor, typeid still names that base.
  if (!type_) type_ = &Type::OfObject(*this);
  return *type_;
}

void Type::Remember(std::type_index index, const Type& type) {
  TheRegistry().by_class[index] = &type;
  TheRegistry().described.push_back(&type);
}

const Type& Type::OfObject(const Object& object) {
  const Type*& known = TheRegistry().by_class[typeid(object)];
  if (!known) {
    // This may build Object's description and so insert into by_class while `known` refers into
    // it; an unordered_map keeps such references valid.
    known = &Type::Of<Object>();
    // Narrows down from Object: with A and then B, derived from A, an undescribed class under B
    // goes Object, A, B. If B comes first, A is refused afterwards, as A isn't a B.
    for (const Type* type : TheRegistry().described) {
      if (type->IsInstance(object) && type->Is(*known)) known = type;
    }
  }
  return *known;
}

// Repeating a type does nothing. Button of module UI takes "UI.Button" and, if free, "Button"; a
// global Button that comes later takes over "Button" only.
void Type::Register(const Type& type) {
  Registry& registry = TheRegistry();
  std::string full_name = type.module_.empty() ? type.name_ : type.module_ + "." + type.name_;
  const auto [known, is_new] = registry.by_name.emplace(full_name, &type);
  if (!is_new && known->second == &type) return;
  if (!is_new && known->second->module_ == type.module_) throw std::logic_error("two classes are named " + full_name);
  known->second = &type;  // it may have been another module's by its short name
  registry.registered.push_back(&type);
  registry.by_name.emplace(type.name_, &type);  // the short name is the first one's
}

const Type* Type::Find(std::string_view name) {
  auto found = TheRegistry().by_name.find(name);
  return found == TheRegistry().by_name.end() ? nullptr : found->second;
}

const std::vector<const Type*>& Type::Registered() { return TheRegistry().registered; }

bool Type::Is(const Type& other) const {
  for (const Type* type = this; type; type = type->base_) {
    if (type == &other) return true;
  }
  return false;
}

const Field* Type::FindField(std::string_view name) const {
  for (const Type* type = this; type; type = type->base_) {
    if (const Field* field = FindNamed(type->fields_, name)) return field;
  }
  return nullptr;
}

// The nearest class with the name wins with its own overloads; a base's under the same name aren't
// tried.
const Method* Type::FindMethod(std::string_view name) const {
  for (const Type* type = this; type; type = type->base_) {
    if (const Method* method = FindNamed(type->methods_, name)) return method;
  }
  return nullptr;
}

Value Method::Call(void* self, std::span<const Value> arguments) const {
  Value result;
  for (const Overload& overload : overloads) {
    if (overload.call(self, arguments, result)) return result;
  }
  std::string given;
  for (const Value& argument : arguments) given += (given.empty() ? "" : ", ") + std::string(argument.KindName());
  throw BadValue(name + " can't be called with (" + given + ")");
}

template <class Member>
static BadValue Missing(const Type& type, const char* kind, std::string_view name,
                        const std::vector<Member>& (Type::*members)() const) {
  return BadValue(type.Name() + " has no " + kind + " " + std::string(name) + Nearest(name, NamesOf(type, members)));
}

Value GetField(const Object& object, std::string_view name) {
  const Field* field = object.GetType().FindField(name);
  if (!field) throw Missing(object.GetType(), "field", name, &Type::Fields);
  // The getter casts the pointer back to Object first, so it needs the Object's address, not a
  // derived class's.
  return field->get(&object);
}

void SetField(Object& object, std::string_view name, const Value& value) {
  const Field* field = object.GetType().FindField(name);
  if (!field) throw Missing(object.GetType(), "field", name, &Type::Fields);
  if (!field->set) throw BadValue(object.GetType().Name() + "." + field->name + " can't be set");
  // A value that doesn't convert is refused before the setter runs, so the field stays as it was.
  if (!field->set(&object, value)) {
    throw BadValue(object.GetType().Name() + "." + field->name + ": " + ConversionError::Message());
  }
}

Value CallMethod(Object& object, std::string_view name, std::span<const Value> arguments) {
  // Static methods have a list of their own and aren't found here.
  const Method* method = object.GetType().FindMethod(name);
  if (!method) throw Missing(object.GetType(), "method", name, &Type::Methods);
  return method->Call(&object, arguments);
}

}  // namespace engine
