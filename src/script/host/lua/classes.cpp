/*
 * Shows described C++ types to Lua as class tables, and C++ objects as userdata handles. The first
 * push of an object has MadeOf build its class, bases first; the handle then goes into a Box that
 * is filed by instance id, so that later pushes find the same userdata. Members become C closures
 * whose upvalue points to a Member record. Call, Get and Set read that record, let Self check the
 * object, convert the Lua values and push the result. They work inside Guarded because they report
 * errors by throwing C++ exceptions.
 */
#include "script/host/lua/classes.h"

#include <new>
#include <set>

#include "engine/type/conversion_error.h"
#include "script/host/lua/stack.h"

namespace pelm::lua {

using engine::BadValue;
using engine::Type;
using engine::Value;

// ---- Handles

namespace {

constexpr char kMark = 0;

// Lives inside a Lua userdata. Lua frees the memory but knows nothing of the handle's destructor,
// which Collect runs. The mark is the address of kMark; the value there doesn't matter.
struct Box {
  const char* mark;  // tells it from the objects of other libraries
  Value::Handle handle;
  const Type* type;
};

}  // namespace

Classes::Classes(lua_State* lua) {
  lua_newtable(lua);
  // This metatable with __mode "v" makes the values weak: an entry doesn't keep its userdata from
  // being collected, and vanishes with it.
  lua_newtable(lua);
  lua_pushliteral(lua, "v");
  lua_setfield(lua, -2, "__mode");
  lua_setmetatable(lua, -2);
  handles_ = luaL_ref(lua, LUA_REGISTRYINDEX);
  lua_register(lua, "IsNone", IsNone);
}

void Classes::PushObject(lua_State* lua, const Value::Handle& handle) {
  const engine::Object* object = handle.object.Get();
  if (!object) return lua_pushnil(lua);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, handles_);
  lua_rawgeti(lua, -1, object->InstanceId());
  if (lua_isnil(lua, -1)) {
    lua_pop(lua, 1);
    const Type& type = object->GetType();
    const int meta = MadeOf(lua, type).meta;
    // Filled before it gets its metatable, so Collect can't meet a Box without contents. Filing it
    // by instance id below is what keeps the handles of one object equal in Lua.
    new (lua_newuserdata(lua, sizeof(Box))) Box{&kMark, handle, &type};
    lua_rawgeti(lua, LUA_REGISTRYINDEX, meta);
    lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1);
    lua_rawseti(lua, -3, object->InstanceId());
  }
  lua_remove(lua, -2);
}

// The size is compared before the mark is read, so a smaller userdata of another library isn't
// read past its end. Light userdata has length 0 and is refused as well.
static Box* BoxAt(lua_State* lua, int index) {
  Box* box = static_cast<Box*>(lua_touserdata(lua, index));
  return box && lua_objlen(lua, index) == sizeof(Box) && box->mark == &kMark ? box : nullptr;
}

const Value::Handle* Classes::ObjectAt(lua_State* lua, int index) {
  const Box* box = BoxAt(lua, index);
  return box ? &box->handle : nullptr;
}

int Classes::Collect(lua_State* lua) {
  // What the object held may call on as it goes, so the handle is out of the way first.
  if (Box* box = BoxAt(lua, 1)) {
    Runtime::Entered entered(lua);
    // From here on BoxAt refuses this userdata, so neither a script that still reaches it nor a
    // second Collect touches the ended handle.
    box->mark = nullptr;
    box->~Box();
  }
  return 0;
}

/// Classes may say it themselves.
int Classes::ToText(lua_State* lua) {
  return Guarded(lua, [=] {
    const Value value = Read(lua, 1);
    engine::Object* object = value.IfObject();
    const engine::Method* own = object ? object->GetType().FindMethod("ToString") : nullptr;
    const std::string text = own ? own->Call(object, {}).As<std::string>() : value.ToText();
    return lua_pushlstring(lua, text.data(), text.size()), 1;
  });
}

/// IsNone(value): nil, or the handle of an object that is gone.
int Classes::IsNone(lua_State* lua) {
  const Value::Handle* handle = ObjectAt(lua, 1);
  lua_pushboolean(lua, handle ? !handle->object : lua_isnoneornil(lua, 1));
  return 1;
}

// ---- Members

struct Classes::Arguments {
  static constexpr int kMost = 16;

  Arguments() {}
  Arguments(lua_State* lua, int first) : Arguments() {  // so that the others end if one can't be read
    const int last = lua_gettop(lua);
    // With first = 2, a top of 17 gives 16 arguments and passes; a top of 18 is refused.
    if (last - first >= kMost) throw BadValue("too many arguments");
    // The end moves on after a Value is built, so if Read throws, the destructor ends just the
    // finished ones.
    for (int index = first; index <= last; ++index, ++end) new (end) Value(Read(lua, index));
  }
  ~Arguments() {
    for (Value* value = room; value != end; ++value) value->~Value();
  }
  std::span<const Value> All() const { return {room, end}; }

  union {
    Value room[kMost];  // only those before the end exist
  };
  Value* end = room;
};

void* Classes::Self(lua_State* lua, const Member& member) {
  // Call also takes this null as the sign that the arguments start at place 1.
  if (!member.type) return nullptr;
  const Box* box = BoxAt(lua, 1);
  if (!box) throw BadValue(member.name + " needs an object to be called on: write object:Name(...)");
  engine::Object* object = box->handle.object.Get();
  if (!object) throw BadValue(member.name + " was called on an object that is gone");
  if (box->type != member.type && !box->type->Is(*member.type)) {
    throw BadValue(member.name + " was called on a " + box->type->Name());
  }
  return object;
}

static bool Takes(const engine::Overload& overload, size_t arguments) {
  return overload.parameters == arguments || overload.parameters == engine::Overload::kAnyNumber;
}

/// Why none of a method's forms took the arguments: as the one says that got furthest.
static std::string Reason(const engine::Method& method, void* self, std::span<const Value> arguments) {
  const engine::LenientConversions lenient;
  std::string reason;
  std::set<size_t> counts;
  size_t furthest = 0;
  for (const engine::Overload& overload : method.overloads) {
    counts.insert(overload.parameters);
    Value unused;
    // Calls the form again to learn why it fails; the place and message of the failure are read
    // before the next form can overwrite them. A later form replaces the reason if it failed at a
    // later argument, so ties keep the first.
    if (overload.parameters != arguments.size() || overload.call(self, arguments, unused)) continue;
    if (!reason.empty() && engine::ConversionError::Argument() <= furthest) continue;
    furthest = engine::ConversionError::Argument();
    reason = ": " + engine::ConversionError::Message();
  }
  if (!reason.empty()) return reason;
  std::string wanted;
  // The set sorts the counts and drops repeats: System.DateTime.New with 4 arguments gives "it
  // takes 3 or 6, not 4".
  for (size_t count : counts) wanted += (wanted.empty() ? "" : " or ") + std::to_string(count);
  return ": it takes " + wanted + ", not " + std::to_string(arguments.size());
}

/// Calls the first form of a method that takes the arguments. Exact kinds go before what can be made to fit.
static const engine::Overload* CallFitting(const engine::Method& method, void* self, std::span<const Value> arguments,
                                           Value& result) {
  // The whole list is tried strictly before it is tried loosely, so a later form that fits exactly
  // beats an earlier one that needs a conversion.
  for (bool is_loose : {false, true}) {
    const engine::LenientConversions kinds(is_loose);
    for (const engine::Overload& overload : method.overloads) {
      if (Takes(overload, arguments.size()) && overload.call(self, arguments, result)) return &overload;
    }
  }
  return nullptr;
}

int Classes::Call(lua_State* lua) {
  return Guarded(lua, [=] {
    const auto& member = *static_cast<const Member*>(lua_touserdata(lua, lua_upvalueindex(1)));
    void* self = Self(lua, member);
    Arguments arguments(lua, self ? 2 : 1);
    Value result;
    const engine::Overload* called = CallFitting(*member.method, self, arguments.All(), result);
    if (!called)
      throw BadValue("invalid arguments to method: " + member.name + Reason(*member.method, self, arguments.All()));
    if (!called->gives_several) return Push(lua, result), 1;
    // The list is spread over the stack, so the script gets several results and not one table.
    for (const Value& one : *result.IfList()) Push(lua, one);
    return static_cast<int>(result.IfList()->size());
  });
}

int Classes::Get(lua_State* lua) {
  return Guarded(lua, [=] {
    const auto& member = *static_cast<const Member*>(lua_touserdata(lua, lua_upvalueindex(1)));
    return Push(lua, member.field->get(Self(lua, member))), 1;
  });
}

int Classes::Set(lua_State* lua) {
  return Guarded(lua, [=] {
    const auto& member = *static_cast<const Member*>(lua_touserdata(lua, lua_upvalueindex(1)));
    // The value is at place 2, for static fields too. A tuple may come as bare numbers: an object
    // and x, y, z make a top of 4, and ReadNumbers starts at 2.
    const bool is_numbers = lua_gettop(lua) > 2;  // of a tuple
    const Value value = is_numbers ? Tuples::ReadNumbers(lua, 2, member.tuple) : Read(lua, 2);
    void* self = Self(lua, member);
    if (member.field->set(self, value)) return 0;
    // The second try may convert, and its message is the one the script sees.
    const engine::LenientConversions lenient;
    if (!member.field->set(self, value)) throw BadValue(member.name + ": " + engine::ConversionError::Message());
    return 0;
  });
}

// ---- Class tables

void Classes::AddFunction(lua_State* lua, const char* part, const std::string& name, lua_CFunction function,
                          Member member) {
  // Expects the table of parts on top of the stack and leaves it there.
  lua_getfield(lua, -1, part);
  lua_pushlstring(lua, name.data(), name.size());
  // The closure keeps a bare pointer, which stays valid because a deque doesn't move its elements
  // when it grows at the end. A vector would.
  lua_pushlightuserdata(lua, &members_.emplace_back(std::move(member)));
  lua_pushcclosure(lua, function, 1);
  lua_rawset(lua, -3);
  lua_pop(lua, 1);
}

static bool IsEnumeration(const Type& type) {
  return !type.Base() && !type.Constants().empty() && type.Fields().empty() && type.Methods().empty() &&
         type.StaticMethods().empty();
}

/// An enumeration's values are numbers already.
static int GiveBack(lua_State* lua) {
  lua_settop(lua, 1);
  return 1;
}

void Classes::AddMembers(lua_State* lua, const Type& type, const std::string& prefix) {
  for (const char* part : {"methods", "get", "set", "staticGet", "staticSet", "tuples"}) {
    lua_newtable(lua);
    lua_setfield(lua, -2, part);
  }
  for (const engine::Method& method : type.Methods()) {
    AddFunction(lua, "methods", method.name, Call, {prefix + method.name, &type, &method, nullptr});
  }
  for (const engine::Method& method : type.StaticMethods()) {
    // The null type marks it as static: Self then asks for no object. Static and other methods
    // share a table, so of two with one name the one added later stays.
    AddFunction(lua, "methods", method.name, Call, {prefix + method.name, nullptr, &method, nullptr});
  }
  if (!type.Constructor().overloads.empty()) {
    AddFunction(lua, "methods", "New", Call, {prefix + "New", nullptr, &type.Constructor(), nullptr});
  }
  for (const engine::Field& field : type.Fields()) {
    AddFunction(lua, "get", field.name, Get, {prefix + field.name, &type, nullptr, &field});
    if (!field.set) continue;
    const int tuple = Tuples::KindNamed(field.kind->name);
    AddFunction(lua, "set", field.name, Set, {prefix + field.name, &type, nullptr, &field, tuple});
    if (tuple == Tuples::kNone) continue;
    lua_getfield(lua, -1, "tuples");
    Push(lua, std::string(field.kind->name));
    lua_setfield(lua, -2, field.name.c_str());
    lua_pop(lua, 1);
  }
  for (const engine::Field& field : type.StaticFields()) {
    AddFunction(lua, "staticGet", field.name, Get, {prefix + field.name, nullptr, nullptr, &field});
    if (field.set) AddFunction(lua, "staticSet", field.name, Set, {prefix + field.name, nullptr, nullptr, &field});
  }
  lua_getfield(lua, -1, "methods");
  for (const auto& [name, constant] : type.Constants()) {
    Push(lua, constant);
    lua_setfield(lua, -2, name.c_str());
  }
  if (IsEnumeration(type)) {
    lua_pushcfunction(lua, GiveBack);
    lua_setfield(lua, -2, "IntToEnum");
  }
  lua_pop(lua, 1);
}

const Classes::Made& Classes::MadeOf(lua_State* lua, const Type& type) {
  if (auto known = made_.find(&type); known != made_.end()) return known->second;

  // Bases come first because MakeClass is given what it returned for the base. The pointer stays
  // good while more classes are added: an unordered_map doesn't move its elements.
  const Made* base = type.Base() ? &MadeOf(lua, *type.Base()) : nullptr;
  const std::string name = type.Module().empty() ? type.Name() : type.Module() + "." + type.Name();
  lua_checkstack(lua, LUA_MINSTACK);
  const StackEnd end(lua);
  Runtime& runtime = Runtime::Of(lua);
  // From here the stack builds up the call: function, full name, parts, and the base's whole
  // result or nil.
  runtime.PushHost(lua, "MakeClass");
  lua_pushlstring(lua, name.data(), name.size());
  lua_newtable(lua);
  AddMembers(lua, type, name + ".");
  lua_pushcfunction(lua, Collect);
  lua_setfield(lua, -2, "collect");
  lua_pushcfunction(lua, ToText);
  lua_setfield(lua, -2, "toText");
  if (base)
    lua_rawgeti(lua, LUA_REGISTRYINDEX, base->all);
  else
    lua_pushnil(lua);
  runtime.Call(3, 1);

  Made made;
  // luaL_ref pops what it stores, so once meta and class are taken the result itself is back on
  // top, and the last reference keeps it whole for derived classes.
  lua_getfield(lua, -1, "meta");
  made.meta = luaL_ref(lua, LUA_REGISTRYINDEX);
  lua_getfield(lua, -1, "class");
  made.table = luaL_ref(lua, LUA_REGISTRYINDEX);
  made.all = luaL_ref(lua, LUA_REGISTRYINDEX);
  return made_.emplace(&type, made).first->second;
}

void Classes::PushClass(lua_State* lua, const Type& type) {
  lua_rawgeti(lua, LUA_REGISTRYINDEX, MadeOf(lua, type).table);
}

}  // namespace pelm::lua
