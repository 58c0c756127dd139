/*
 * Answers the "describe" command with a listing of one class: its fields, methods, static members,
 * constructor and constants, followed by those of its bases up to but without Object. Building a
 * Description does all the work, and Text only hands out the result. While members are written,
 * the enumerations they mention are collected on the side, so that their constants can be listed
 * at the end. A name that Type::Find doesn't know ends in NotFound, with help from the names of
 * the registered classes.
 */
#include "engine/base/nearest.h"
#include "engine/control/commands.h"
#include "engine/control/find_object.h"
#include "engine/type/type_of.h"

namespace engine {

namespace {

/// A class as authors see it, with what it has from its bases. Templates set its fields, and scripts use all of it.
class Description {
 public:
  explicit Description(const Type& type) {
    if (!type.IsForScripts()) text_ = "Only templates know it by its name.\n";
    for (const Type* base = &type; base && base != &Type::Of<Object>(); base = base->Base()) Add(*base);
    for (const auto& [name, names] : enumerations_) {
      text_ += std::string(name) + ":";
      for (const auto& [constant, value] : names().Constants()) text_ += " " + constant;
      text_ += '\n';
    }
    text_.pop_back();
  }

  const std::string& Text() const { return text_; }

 private:
  std::string NameOf(const Kind& kind) {
    // Writing a member's kind also remembers its enumeration, so all members have to be added
    // before the enumerations are listed. The map goes by name, so one that five fields use
    // appears once. Its keys are views and don't keep the name alive.
    if (kind.names) enumerations_[kind.name] = kind.names;
    return std::string(kind.name);
  }

  void Add(const Type& type) {
    const std::string name = type.Module().empty() ? type.Name() : type.Module() + "." + type.Name();
    text_ += name + '\n';
    for (const Field& field : type.Fields()) AddField(field, "");
    for (const Method& method : type.Methods()) AddMethod(method, "");
    for (const Field& field : type.StaticFields()) AddField(field, name + ".");
    for (const Method& method : type.StaticMethods()) AddMethod(method, name + ".");
    AddMethod(type.Constructor(), name + ".");
    for (const auto& [constant, value] : type.Constants()) {
      text_ += "  " + name + "." + constant + " = " + value.ToText() + '\n';
    }
  }

  void AddField(const Field& field, const std::string& before) {
    text_ += "  " + before + field.name + ": " + NameOf(*field.kind) + (field.set ? "" : ", can only be read") + '\n';
  }

  void AddMethod(const Method& method, const std::string& before) {
    for (const Overload& overload : method.overloads) {
      std::string parameters = overload.parameters == Overload::kAnyNumber ? "..." : "";
      for (size_t i = 0; parameters != "..." && i < overload.parameters; ++i) {
        // kinds[0] is the result and the parameters start at kinds[1]: an overload with two
        // parameters reads kinds[1] and kinds[2] here.
        parameters += (i ? ", " : "") + NameOf(overload.kinds[i + 1]);
      }
      const std::string result = NameOf(overload.kinds[0]);
      text_ += "  " + before + method.name + "(" + parameters + ")" + (result.empty() ? "" : ": " + result) + '\n';
    }
  }

  std::string text_;
  std::map<std::string_view, const Type& (*)()> enumerations_;  // that were mentioned
};

}  // namespace

static RoutineOf<std::string> DescribeClass(Words words) {
  const Type* type = Type::Find(words[0]);
  if (type) co_return Description(*type).Text();
  std::vector<std::string> names;
  for (const Type* known : Type::Registered()) names.push_back(known->Name());
  throw NotFound("there is no class \"" + words[0] + '"' + Nearest(words[0], names));
}

void AddDescribeCommand(Commands& commands) {
  commands.Add("describe", "<class>", "lists the fields and methods of a class, for templates and scripts",
               DescribeClass);
}

}  // namespace engine
