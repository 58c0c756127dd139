#include "engine/type/object.h"

#include <string>
#include <vector>

#include "engine/type/ref.h"

namespace engine {

static int32_t next_instance_id = 1;

Object::Object() : instance_id_(next_instance_id++) {}

Object::~Object() {
  if (life_) life_->alive = false;
  detail::Life::Release(life_);
}

void Object::EndLife() {
  if (!life_) life_ = detail::Life::Make();
  life_->alive = false;
}

detail::Life* Object::SharedLife() const {
  if (!life_) life_ = detail::Life::Make();
  ++life_->holders;
  return life_;
}

// Never destroyed: Refs in static variables outlive this file's.
static auto& free_lives = *new std::vector<detail::Life*>;

// They lie close together in memory, because every use of a Ref looks at one.
detail::Life* detail::Life::Make() {
  if (free_lives.empty()) {
    constexpr size_t kBlock = 1024;
    auto* block = new Life[kBlock];
    for (size_t i = kBlock; i > 0; --i) free_lives.push_back(&block[i - 1]);
  }
  Life* life = free_lives.back();
  free_lives.pop_back();
  *life = {};
  return life;
}

void detail::Life::Free(Life* life) { free_lives.push_back(life); }

void detail::ThrowNoObject(const char* wanted) {
  // The compiler's name of the calling function ends in "[with T = engine::SceneObject]".
  std::string name = wanted;
  if (size_t at = name.find("T = "); at != std::string::npos) name = name.substr(at + 4, name.size() - at - 5);
  throw NoObject("no " + name + " here: it was never set, or it is gone");
}

}  // namespace engine
