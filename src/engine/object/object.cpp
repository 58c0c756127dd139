/*
 * Numbers objects and keeps the Life record by which others can tell whether an object is still
 * alive. The record is made when first needed and is separate from the object, so it can outlast
 * it.
 */
#include "engine/object/object.h"

#include <string>
#include <vector>

#include "engine/object/ref.h"

namespace engine {

static int32_t next_instance_id = 1;

Object::Object() : instance_id_(next_instance_id++) {}

Object::~Object() {
  if (life_) life_->alive = false;
  detail::Life::Release(life_);
}

void Object::EndLife() {
  // Made even if nobody has asked for it yet, so that whoever calls SharedLife later finds the
  // object ended.
  if (!life_) life_ = new detail::Life;
  life_->alive = false;
}

detail::Life* Object::SharedLife() const {
  if (!life_) life_ = new detail::Life;
  ++life_->holders;
  return life_;
}

static auto& free_lives = *new std::vector<void*>;  // never destroyed: Refs in static variables outlive this file's

void* detail::Life::operator new(size_t size) {
  if (free_lives.empty()) {
    constexpr size_t kBlock = 1024;
    char* block = static_cast<char*>(::operator new(kBlock * size));
    // Pushed from last to first, so that pop_back hands the block out in rising order.
    for (size_t i = kBlock; i > 0; --i) free_lives.push_back(block + (i - 1) * size);
  }
  void* life = free_lives.back();
  free_lives.pop_back();
  return life;
}

void detail::Life::operator delete(void* life) { free_lives.push_back(life); }

void detail::ThrowNoObject(const char* wanted) {
  // The compiler's name of the calling function ends in "[with T = engine::SceneObject]".
  std::string name = wanted;
  // Skips the 4 characters of "T = " and drops the closing bracket: "T = Cat]" has 8, so 8 - 0 - 5
  // = 3 remain, "Cat".
  if (size_t at = name.find("T = "); at != std::string::npos) name = name.substr(at + 4, name.size() - at - 5);
  throw NoObject("no " + name + " here: it was never set, or it is gone");
}

}  // namespace engine
