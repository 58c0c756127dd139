#include "engine/object/object.h"

#include <string>

#include "engine/object/ref.h"

namespace engine {

static int32_t next_instance_id = 1;

Object::Object() : instance_id_(next_instance_id++) {}

Object::~Object() {
  if (life_) life_->alive = false;
  detail::Life::Release(life_);
}

void Object::EndLife() {
  if (!life_) life_ = new detail::Life;
  life_->alive = false;
}

detail::Life* Object::SharedLife() const {
  if (!life_) life_ = new detail::Life;
  ++life_->holders;
  return life_;
}

void detail::ThrowNoObject(const char* wanted) {
  // The compiler's name of the calling function ends in "[with T = engine::SceneObject]".
  std::string name = wanted;
  if (size_t at = name.find("T = "); at != std::string::npos) name = name.substr(at + 4, name.size() - at - 5);
  throw NoObject("no " + name + " here: it was never set, or it is gone");
}

}  // namespace engine
