/*
 * Builds a tree of scene objects from JSON in steps. The constructor surveys the file; Continue
 * then loads the templates, makes all objects with their components in one step, and sets the
 * fields of one component per call. Take hands over the roots once Continue has returned false.
 * The parts still to do point into roots_json_, which therefore stays unchanged until the end.
 * Mistakes gather in fields_ and are thrown together by Take.
 */
#include "engine/asset/object_reader.h"

#include <algorithm>
#include <map>
#include <optional>
#include <ranges>

#include "engine/asset/template.h"
#include "engine/base/nearest.h"
#include "engine/data/json.h"
#include "engine/object/layers.h"

namespace engine {

namespace {

int ReadLayer(const Value& value) {
  const std::string* name = value.If<std::string>();
  std::optional<int> layer = name ? The<Layers>().Find(*name) : value.As<int>();
  // Holds for names and numbers alike: a layer is valid from 0 to kCount - 1.
  if (layer && *layer >= 0 && *layer < Layers::kCount) return *layer;
  std::vector<std::string> names;
  for (int i = 0; i < Layers::kCount; ++i) {
    if (!The<Layers>().NameOf(i).empty()) names.push_back(The<Layers>().NameOf(i));
  }
  throw BadValue("there is no layer " + value.ToText() + (name ? Nearest(*name, names) : ""));
}

/// What a file can say of an object itself, besides its children. Everything else is a component.
const std::map<std::string, void (*)(SceneObject&, const Value&)> kProperties = {
    {"name", [](SceneObject& object, const Value& value) { object.name = value.As<std::string>(); }},
    {"tag", [](SceneObject& object, const Value& value) { object.tag = value.As<std::string>(); }},
    {"layer", [](SceneObject& object, const Value& value) { object.layer = ReadLayer(value); }},
    {"active", [](SceneObject& object, const Value& value) { object.SetActive(value.As<bool>()); }},
    {"position", [](SceneObject& object, const Value& value) { object.SetLocalPosition(value.As<Vector3>()); }},
    {"rotation", [](SceneObject& object, const Value& value) { object.SetLocalEuler(value.As<Vector3>()); }},
    {"scale", [](SceneObject& object, const Value& value) { object.SetLocalScale(value.As<Vector3>()); }},
};

/// Everything that may stand in an object.
std::vector<std::string> KnownMembers() {
  std::vector<std::string> names{"children", "template"};
  for (const auto& [name, set] : kProperties) names.push_back(name);
  for (const Type* type : Type::Registered()) {
    if (type->CanMake()) names.push_back(type->Name());
  }
  return names;
}

/// The first of these components that is of the class, taken out of the list, or a new one.
Component& TakeOrAdd(std::vector<Component*>& existing, const Type& type, SceneObject& object) {
  // Compares the exact class, so a derived one doesn't match. Taking it out of the list lets the
  // next entry find the next one: with two such components in the template and three in the file,
  // two are changed and the third is added.
  auto found = std::ranges::find(existing, &type, [](Component* component) { return &component->GetType(); });
  if (found == existing.end()) return object.Add(type);
  Component& component = **found;
  existing.erase(found);
  return component;
}

std::string NameIn(const Json& json, const std::string& otherwise) {
  auto name = json.find("name");
  return name != json.end() && name->is_string() ? name->get<std::string>() : otherwise;
}

/// An object without a layer of its own is on that of its parent.
void InheritLayers(SceneObject& object) {
  for (SceneObject* child : object.Children()) {
    // Goes from the top down, so a layer passes through several levels: below a root on 5, a child
    // and a grandchild on 0 both end up on 5. A 0 written in the file counts as none.
    if (child->layer == 0) child->layer = object.layer;
    InheritLayers(*child);
  }
}

/// "LoginPanel/Window/Title", as a reference from the top of the file would say it.
std::string PathOf(const SceneObject* object) { return object ? PathOf(object->Parent()) + "/" + object->name : ""; }

}  // namespace

ObjectReader::ObjectReader(const AssetFile& file)
    : name_(file.name), find_asset_(file.find), fields_(file), roots_json_(std::make_unique<Json>(Json::array())) {
  Json json = ParseJson(file.bytes);
  if (json.is_array())
    *roots_json_ = std::move(json);
  else
    roots_json_->push_back(std::move(json));
  for (const Json& root : *roots_json_) Survey(root);
}

// Stands here because deleting roots_json_ needs the whole type Json.
ObjectReader::~ObjectReader() = default;

/// Finds the templates that the objects are copies of, and how much there is to do.
void ObjectReader::Survey(const Json& json) {
  for (const auto& [key, value] : json.items()) {
    if (key == "children") {
      for (const Json& child : value) Survey(child);
    } else if (key == "template") {
      templates_.push_back(value.is_string() ? value.get<std::string>() : "");
      ++steps_;
    } else if (!kProperties.contains(key)) {
      // Each entry of a list becomes a part of its own. An object with a name, a template, one
      // single component and a list of two gives 1 + 1 + 2 steps, and the 1 that steps_ starts
      // with is for MakeObjects: 5 in all.
      steps_ += value.is_array() ? static_cast<int>(value.size()) : 1;
    }
  }
}

void ObjectReader::MakeObjects() {
  has_objects_ = true;
  for (const Json& root : *roots_json_) {
    // A root without a name takes that of the file.
    roots_.push_back(Make(root, NameIn(root, name_), nullptr));
    ReadObject(root, *roots_.back());
  }
}

std::unique_ptr<SceneObject> ObjectReader::Make(const Json& json, const std::string& name, const SceneObject* parent) {
  auto object = std::make_unique<SceneObject>(name);
  if (auto original = json.find("template"); original != json.end()) {
    // If this fails, the plain object made above remains, so that its components and children are
    // still read and their mistakes are found in the same go.
    fields_.Try(PathOf(parent) + "/" + name + ", template", [&] {
      auto found = find_asset_(ToValue(*original).As<std::string>(), Type::Of<Template>());
      object = CopyOf(static_cast<Template&>(*found).object());
    });
  }
  return object;
}

void ObjectReader::ReadObject(const Json& json, SceneObject& object) {
  if (!json.is_object()) return fields_.Try(PathOf(&object), [] { throw BadValue("it isn't written as {...}"); });
  std::vector<Component*> existing = object.Components();  // those of the template that it is a copy of
  for (const auto& [key, value] : json.items()) {
    // Each member has its own Try, so a mistake in one doesn't keep the others from being read.
    fields_.Try(PathOf(&object) + ", " + key, [&, &key = key, &value = value] {
      if (auto property = kProperties.find(key); property != kProperties.end())
        property->second(object, ToValue(value));
      else if (key == "children")
        ReadChildren(value, object);
      else if (key != "template")
        ReadComponents(key, value, object, existing);
    });
  }
}

void ObjectReader::ReadComponents(const std::string& class_name, const Json& json, SceneObject& object,
                                  std::vector<Component*>& existing) {
  const Type* type = Type::Find(class_name);
  if (!type || !type->CanMake()) throw BadValue("there is no such component" + Nearest(class_name, KnownMembers()));
  // The component is made now, but its fields wait in parts_ until all objects exist. So a field
  // can refer to an object that comes later in the file.
  auto read = [&](const Json& fields) { parts_.push_back({&TakeOrAdd(existing, *type, object), &fields}); };
  if (json.is_array())
    std::ranges::for_each(json, read);
  else
    read(json);
}

void ObjectReader::ReadChildren(const Json& list, SceneObject& parent) {
  if (!list.is_array()) throw BadValue("they aren't written as [...]");
  // A copy of the list, which new children don't enter. Two entries called "Row" make two objects
  // if the template has none of that name; if it has one, they change it.
  std::vector<SceneObject*> existing = parent.Children();  // those of the template that it is a copy of
  for (const Json& json : list) {
    std::string name = NameIn(json, "");
    auto same = std::ranges::find(existing, name, &SceneObject::name);
    // An entry with a template of its own makes a new object even where one of that name exists.
    bool is_new = same == existing.end() || json.contains("template");
    // A new object is placed below its parent before it is read, so that PathOf gives its full
    // path in mistakes.
    ReadObject(json, is_new ? SceneObject::Place(Make(json, name, &parent), &parent) : **same);
  }
}

/// Loads the first of the templates. Returns false once that is done.
bool ObjectReader::ContinueTemplate() {
  try {
    // The first call for a template only begins it, and later ones go on with it until it is
    // whole.
    if (template_) return template_->Continue();
    const Template::InPieces in_pieces;
    template_ = std::static_pointer_cast<Template>(find_asset_(templates_.front(), Type::Of<Template>()));
    return true;
  } catch (const std::exception&) {  // is a mistake of the object that wants it, and found again there
    template_ = nullptr;
    return false;
  }
}

bool ObjectReader::Continue() {
  if (pictures_) return false;
  if (!templates_.empty()) {
    // A template may take many calls but counts as one step, so done_ stays as it is until the
    // template is finished or has failed.
    if (ContinueTemplate()) return true;
    // The move leaves template_ null, which makes the next call begin the next template.
    if (template_) loaded_.push_back(std::move(template_));
    templates_.pop_front();
  } else if (!has_objects_) {
    MakeObjects();
  } else if (!parts_.empty()) {
    SetFields(parts_.front());
    parts_.pop_front();
  }
  ++done_;
  // The call that does the last step still returns true; the one after it sees pictures_ and
  // returns false.
  if (has_objects_ && parts_.empty()) pictures_.emplace();
  return true;
}

void ObjectReader::SetFields(const Part& part) {
  SceneObject& object = part.component->object();
  auto find = [&](const std::string& path, const Type& wanted) { return FindObject(object, path, wanted); };
  // The pointer loses its type on the way through void*, so it has to be one to Object, as in
  // detail::ReadFields. The address of the Component might differ.
  fields_.Read(*part.fields, part.component->GetType(), static_cast<Object*>(part.component), PathOf(&object) + ", ",
               find);
}

// steps_ is at least 1, so this never divides by zero.
float ObjectReader::Progress() const { return std::min(static_cast<float>(done_) / static_cast<float>(steps_), 1.0f); }

/// Paths are those of a file system: "Window/Title" lies below the object that says it, "../Title" beside it, and
/// "/LoginPanel/Window/Title" begins with a root object.
Value ObjectReader::FindObject(SceneObject& from, const std::string& path, const Type& wanted) const {
  // Holds all objects that fit the path so far, since siblings may share a name. Whether there is
  // just one is decided only at the end.
  std::vector<SceneObject*> found{path.starts_with('/') ? nullptr : &from};  // nullptr is above the roots
  for (auto part : std::views::split(path, '/')) {
    std::string_view name(part.begin(), part.end());
    std::vector<SceneObject*> next;
    for (SceneObject* at : found) {
      // The part before a leading slash is empty and so keeps the nullptr that the search starts
      // with. Doubled slashes change nothing either.
      if (name.empty() || name == ".") {
        next.push_back(at);
      } else if (name == "..") {
        SceneObject* parent = at ? at->Parent() : nullptr;
        // Twins have the same parent, which would look like several objects if it were added
        // twice. The parent of a root is nullptr, so "../Other" leads from one root to another.
        if (std::ranges::count(next, parent) == 0) next.push_back(parent);  // that of several twins
      } else if (at) {
        std::ranges::copy_if(at->Children(), std::back_inserter(next),
                             [&](auto* child) { return child->name == name; });
      } else {
        for (const auto& root : roots_) {
          if (root->name == name) next.push_back(root.get());
        }
      }
    }
    found = std::move(next);
  }
  if (found.empty() || !found.front()) throw BadValue("there is no object \"" + path + '"');
  if (found.size() > 1) throw BadValue("several objects are called \"" + path + '"');
  // The object itself is returned even where a component is wanted; this only makes sure that it
  // has one.
  if (wanted.Is(Type::Of<Component>()) && !found.front()->Get(wanted)) {
    throw BadValue('"' + path + "\" has no " + wanted.Name());
  }
  return found.front();
}

std::vector<std::unique_ptr<SceneObject>> ObjectReader::Take() {
  // Throws before anything is handed over. Since the roots are moved out, this works only once.
  fields_.Finish();
  for (const auto& root : roots_) InheritLayers(*root);
  return std::move(roots_);
}

}  // namespace engine
