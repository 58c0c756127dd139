/*
 * Lets a person look into the running scene and change it by text: load a scene, print the tree,
 * read or set fields and call methods. Objects are found by path with GetObject, and members
 * through the type descriptions, where FindOwner picks the object itself or one of its components.
 * Field values go out through TextOf, which masks hidden input and writes objects as paths. Values
 * come in through Words::AsValue, with FindNamed at hand to turn a text into an object.
 */
#include <map>

#include "engine/asset/resources.h"
#include "engine/base/nearest.h"
#include "engine/control/commands.h"
#include "engine/control/find_object.h"
#include "engine/object/scenes.h"
#include "engine/scene/scene_files.h"
#include "engine/type/named_objects.h"
#include "engine/ui/controls/input_field.h"

namespace engine {

using Answer = RoutineOf<std::string>;

/// A field's value for people. What the screen hides stays hidden, for answers end up in reports.
static std::string TextOf(const Object& object, const std::string& field) {
  auto* input = dynamic_cast<const InputField*>(&object);
  // The comparison relies on the order of Content: Password and whatever has a higher value are
  // masked, so a new kind has to be put on the right side of it.
  if (input && field == "text" && input->GetContent() >= InputField::Content::Password) return "\"***\"";
  Value value = GetField(object, field);
  if (auto* scene_object = dynamic_cast<SceneObject*>(value.IfObject())) return scene_object->Path();
  if (auto* component = dynamic_cast<Component*>(value.IfObject())) return component->object().Path();
  return value.ToText();
}

/// Where an object is wanted, a text names one: "List/Item[2]", or an asset like "ui/window".
static Value FindNamed(const std::string& name, const Type& wanted) {
  // Shared objects come from Resources. Any other wanted type is sought in the scene, where a
  // missing object throws NotFound.
  if (wanted.Is(Type::Of<SharedObject>())) return The<Resources>().Find(name, wanted);
  return &GetObject(name);
}

// ---- The tree

/// What a component shows of itself to a person: a text, whether it is on, how far it is.
static std::string StateOf(const Component& component) {
  std::string state;
  // The values go through TextOf and not straight through GetField, so a password stays masked in
  // the tree too.
  for (std::string name : {"text", "isOn", "value"}) {
    if (component.GetType().FindField(name)) state += " " + name + "=" + TextOf(component, name);
  }
  auto* control = dynamic_cast<const Control*>(&component);
  return control && !control->IsInteractable() ? state + " (locked)" : state;
}

static int CountBelow(const SceneObject& object) {
  int count = 0;
  // The object itself doesn't count: one child with two children of its own makes 3.
  for (const SceneObject* child : object.Children()) count += 1 + CountBelow(*child);
  return count;
}

static void PrintAll(const std::vector<SceneObject*>& siblings, const std::string& indent, std::string& text);

static void Print(const SceneObject& object, const std::string& name, const std::string& indent, std::string& text) {
  text += indent + (object.IsActiveSelf() ? "" : "- ") + name;
  std::string separator = ": ";
  for (const Component* component : object.Components()) {
    text += std::exchange(separator, ", ") + component->GetType().Name() + (component->IsEnabled() ? "" : " (off)");
    text += StateOf(*component);
  }
}

/// Objects that are switched off are marked with "-", and what is below them is only counted.
static void PrintAll(const std::vector<SceneObject*>& siblings, const std::string& indent, std::string& text) {
  std::map<std::string, int> seen;
  for (const SceneObject* object : siblings) {
    // The numbers are those that paths understand: among siblings of one name the second gets
    // "[2]", and inactive ones count as well. The first stays without a number, and its plain name
    // fits all of them.
    int number = ++seen[object->name];
    Print(*object, object->name + (number > 1 ? "[" + std::to_string(number) + "]" : ""), indent, text);
    int below = object->IsActiveSelf() ? 0 : CountBelow(*object);
    text += below ? "  (" + std::to_string(below) + " below)\n" : "\n";
    if (object->IsActiveSelf()) PrintAll(object->Children(), indent + "  ", text);
  }
}

static Answer ShowTree(Words words) {
  std::string text;
  if (words.Count() == 0) {
    PrintAll(The<Scenes>().Roots(), "", text);
  } else {
    const SceneObject& object = GetObject(words[0]);
    Print(object, object.Path(), "", text);
    text += '\n';
    // The children are listed even if the object itself is switched off, because it was asked for
    // by name.
    PrintAll(object.Children(), "  ", text);
  }
  if (text.ends_with('\n')) text.pop_back();
  co_return text;
}

// ---- Fields and methods, by the names that the classes describe

struct Owner {
  Object* object;
  std::string member;
};

/// Who has the member: the object itself, or the first of its components. "Text.color" only looks at that class.
template <class List>
static Owner FindOwner(SceneObject& object, const std::string& path, const char* kind, const List& list) {
  size_t dot = path.find('.');
  std::string wanted_type = dot == path.npos ? "" : path.substr(0, dot);
  std::string member = dot == path.npos ? path : path.substr(dot + 1);

  std::vector<Object*> candidates{&object};
  for (Component* component : object.Components()) candidates.push_back(component);
  std::vector<std::string> known;
  for (Object* candidate : candidates) {
    const Type& type = candidate->GetType();
    if (!wanted_type.empty() && type.Name() != wanted_type) continue;
    const std::vector<std::string> names = NamesOf(type, list);
    // Of two components of the same class only the first can be reached, even when the path names
    // the class.
    if (std::ranges::count(names, member)) return {candidate, member};
    // Only names from the classes looked at are collected, so "Text.colr" gets its suggestions
    // from Text alone.
    known.insert(known.end(), names.begin(), names.end());
  }
  throw NotFound('"' + object.Path() + "\" has no " + kind + " \"" + path + '"' + Nearest(member, known));
}

/// Events are objects, but nobody's: parts of their component, with nothing to see.
static bool IsEvent(const Value& value) {
  // An empty reference gives no object and so isn't taken for an event; ShowFields still lists it.
  const Object* object = value.IfObject();
  return object && !dynamic_cast<const SceneObject*>(object) && !dynamic_cast<const Component*>(object) &&
         !dynamic_cast<const SharedObject*>(object);
}

static Answer ShowFields(Words words) {
  SceneObject& object = GetObject(words[0]);
  std::vector<const Object*> all{&object};
  for (const Component* component : object.Components()) all.push_back(component);
  std::string text = object.Path();
  for (const Object* one : all) {
    text += "\n" + one->GetType().Name();
    for (const std::string& name : NamesOf(one->GetType(), &Type::Fields)) {
      if (!IsEvent(GetField(*one, name))) text += "\n  " + name + " = " + TextOf(*one, name);
    }
  }
  co_return text;
}

static Answer GetOne(Words words) {
  Owner owner = FindOwner(GetObject(words[0]), words[1], "field", &Type::Fields);
  co_return TextOf(*owner.object, owner.member);
}

static Answer SetOne(Words words) {
  Owner owner = FindOwner(GetObject(words[0]), words[1], "field", &Type::Fields);
  // Nothing below mentions names, but it has to live while the value is converted, so that a text
  // can stand for an object through FindNamed.
  NamedObjects names(FindNamed);
  try {
    SetField(*owner.object, owner.member, words.AsValue(2));
  } catch (const BadValue&) {
    // AsValue reads 12 as a number, which a text field refuses, so the word is tried again as it
    // was written. A value that was a text already would only fail the same way, so its error goes
    // on to the caller.
    if (words.AsValue(2).IsText()) throw;
    SetField(*owner.object, owner.member, words[2]);  // a text of digits
  }
  co_return "";
}

static Answer CallOne(Words words) {
  Owner owner = FindOwner(GetObject(words[0]), words[1], "method", &Type::Methods);
  NamedObjects names(FindNamed);
  std::vector<Value> arguments;
  // There is no second try as in SetOne: digits meant as a text have to be quoted, like "12".
  for (size_t i = 2; i < words.Count(); ++i) arguments.push_back(words.AsValue(i));
  Value result = CallMethod(*owner.object, owner.member, arguments);
  co_return result.IsNone() ? "" : result.ToText();
}

static Answer LoadScene(Words words) {
  auto load = The<SceneFiles>().LoadLater(words[0]);
  co_await *load;
  // Whether the load gave a scene is only known after the wait.
  if (!load->scene()) throw NotFound("there is no scene \"" + words[0] + "\" that can be loaded");
  co_return "";
}

void AddObjectCommands(Commands& commands) {
  commands.Add("scene", "<name>", "loads a scene in the place of what is there", LoadScene);
  commands.Add("tree", "[object]", "shows what there is, with texts and states; \"-\" is switched off", ShowTree);
  commands.Add("show", "<object>", "shows everything about an object", ShowFields);
  commands.Add("get", "<object> <field>", "shows one field: text, or Image.color", GetOne);
  commands.Add("set", "<object> <field> <value>", "sets it: 12, true, none, [1,0,0,1], \"some text\"", SetOne);
  commands.Add("call", "<object> <method> [values]...", "calls a method, and shows what it gives", CallOne);
}

}  // namespace engine
