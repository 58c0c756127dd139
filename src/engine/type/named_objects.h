#pragma once

#include <functional>
#include <string>

namespace engine {

class Type;
class Value;

/// While one lives, a text stands for the object of that name wherever a reference is wanted. Files refer to objects
/// so.
class NamedObjects {
 public:
  /// An empty name leaves the reference empty. Throws if the name is wrong.
  using Find = std::function<Value(const std::string& name, const Type& wanted)>;

  explicit NamedObjects(Find find);
  ~NamedObjects();
  NamedObjects(const NamedObjects&) = delete;
  NamedObjects& operator=(const NamedObjects&) = delete;

  static const Find* Current();  // of the latest one, if any lives

 private:
  Find find_;
  const Find* outer_;
};

}  // namespace engine
