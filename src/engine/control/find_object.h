#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/scene_object.h"

namespace engine {

/// Thrown when a command names something that isn't there. The message says what is near.
class NotFound : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// The object that a person means by a path like "UI_Login/Button_Ok" or "List/Item[2]", the second of that name. Its
/// first part may stand anywhere. An active object goes before inactive ones.
SceneObject* FindObject(std::string_view path);
SceneObject& GetObject(std::string_view path);  // throws NotFound

}  // namespace engine
