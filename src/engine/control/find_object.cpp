/*
 * Finds scene objects by a path of names. A Search splits the path and tries to follow it from the
 * roots, then from the children of each object in turn. The first active match ends the search;
 * until then the first inactive one is kept as second best. Alongside, it notes how far the path
 * could be followed, and GetObject builds its message from that.
 */
#include "engine/control/find_object.h"

#include <algorithm>
#include <charconv>

#include "engine/base/nearest.h"
#include "engine/object/scenes.h"

namespace engine {

namespace {

/// One part of a path: a name, perhaps with a number for one of several.
struct Step {
  explicit Step(std::string_view text) : name(text) {
    size_t bracket = text.rfind('[');
    if (!text.ends_with(']') || bracket == text.npos) return;
    const char* end = text.data() + text.size() - 1;
    int parsed = 0;
    // For "Item[2]" end points at the closing bracket, so number becomes 2 and name "Item". With
    // "Item[]", "Item[0]" or a number too large for an int, parsed stays below 1 and the whole
    // text remains the name.
    if (std::from_chars(text.data() + bracket + 1, end, parsed).ptr != end || parsed < 1) return;
    number = parsed;
    name = text.substr(0, bracket);
  }

  std::vector<SceneObject*> Among(const std::vector<SceneObject*>& siblings) const {
    std::vector<SceneObject*> found;
    std::ranges::copy_if(siblings, std::back_inserter(found), [&](auto* object) { return object->name == name; });
    if (!number) return found;
    if (number > std::ssize(found)) return {};
    return {found[number - 1]};
  }

  std::string_view name;
  int number = 0;  // 0: any
};

// Empty parts are skipped, so "/List//Item/" gives "List" and "Item". The parts are views into the
// path, whose text has to outlive them.
std::vector<std::string_view> Split(std::string_view path) {
  std::vector<std::string_view> parts;
  for (size_t slash; (slash = path.find('/')) != path.npos; path.remove_prefix(slash + 1)) {
    if (slash > 0) parts.push_back(path.substr(0, slash));
  }
  if (!path.empty()) parts.push_back(path);
  return parts;
}

struct Search {
  explicit Search(std::string_view path) : parts(Split(path)) {
    if (parts.empty()) throw NotFound("an object has to be named");
  }

  std::vector<std::string_view> parts;
  SceneObject* found = nullptr;
  SceneObject* last = nullptr;  // where the path got lost, and after how many parts
  size_t reached = 0;

  /// Returns true when there is nothing better to be found.
  bool Follow(const std::vector<SceneObject*>& siblings, size_t part) {
    for (SceneObject* object : Step(parts[part]).Among(siblings)) {
      // Only a deeper match replaces last, so the message speaks of the first object that got
      // furthest.
      if (part + 1 > reached) {
        reached = part + 1;
        last = object;
      }
      if (part + 1 < parts.size()) {
        if (Follow(object->Children(), part + 1)) return true;
      } else {
        if (!found || object->IsActive()) found = object;
        if (object->IsActive()) return true;
      }
    }
    return false;
  }
  bool Anywhere(const std::vector<SceneObject*>& siblings) {
    return Follow(siblings, 0) ||
           std::ranges::any_of(siblings, [&](SceneObject* object) { return Anywhere(object->Children()); });
  }
};

void CollectNames(const std::vector<SceneObject*>& objects, std::vector<std::string>& names) {
  for (SceneObject* object : objects) {
    names.push_back(object->name);
    CollectNames(object->Children(), names);
  }
}

}  // namespace

SceneObject* FindObject(std::string_view path) {
  Search search(path);
  search.Anywhere(The<Scenes>().Roots());
  return search.found;
}

SceneObject& GetObject(std::string_view path) {
  Search search(path);
  search.Anywhere(The<Scenes>().Roots());
  if (search.found) return *search.found;

  // Without a result, reached is less than the number of parts, because matching the last part
  // sets found. So this index is in range.
  std::string missing(search.parts[search.reached]);
  std::vector<std::string> names;
  if (search.last) {
    for (SceneObject* child : search.last->Children()) names.push_back(child->name);
  } else {
    CollectNames(The<Scenes>().Roots(), names);
  }
  std::string where = search.last ? " below \"" + search.last->Path() + '"' : "";
  throw NotFound("there is no \"" + missing + '"' + where + Nearest(missing, names));
}

}  // namespace engine
